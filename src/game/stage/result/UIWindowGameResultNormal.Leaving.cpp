#include "game/stage/result/UIWindowGameResultNormal.h"

#include "engine/render/ParticleSystem.h"
#include "engine/ui/Grid.h"
#include "game/account/GameAccountManager.h"
#include "game/frame/Motion.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/scenes/Messages.h"
#include "game/stage/challenge/ChallengeWeek.h"
#include "game/stage/commands/StageStart.h"
#include "game/stage/ready/StageEntry.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

/// A player who closes the ready window is back at the result, unless the week of the challenge has ended. Meanwhile
/// the news of a resident is away: the ready window has its own line there.
void OpenStageReady(StageModeType mode, int stageIndex, std::function<void()> enter, SceneObject& resident) {
    if (!CheckHeart()) return;
    CachingManager::Instance()->SetLastSelectStage(mode, stageIndex);
    auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
    if (!ready) return;
    ready->SetStageEnterEvent(Retry::No, std::move(enter));
    ready->SetChallengeExpireEvent(GoHome);
    if (!resident.IsActive()) return;
    resident.SetActive(false);
    ready->SetStageCancelEvent([resident = Ref(resident)] {
        if (resident) resident->SetActive(true);
    });
}

} // namespace

void UIWindowGameResultNormal::OnNext() {
    if (mIsStartingNext) return;
    const StageModeType mode = mResultData.mMode;
    if (mode == StageModeType::Challenge && !GoesChallengeOn(GoHome, TapAgain(*this, &Self::OnNext))) return;
    const int next = NextStage();
    if (UIUtils::IsNoticeLobbyOpen()) return OpenStageReady(mode, next, EnterNextStage, *mRewardPim);

    if (GameAccountManager::Instance()->TellOfOtherGame()) return;
    // The first stages follow each other at once, and cost nothing.
    CachingManager::Instance()->SetLastSelectStage(mode, next);
    mIsStartingNext = Send(StageStartMsg{mode, static_cast<int16_t>(next)});
    if (!mIsStartingNext) return;
    // The dark takes a moment to come, and the tap has counted.
    SceneObject& buttons = mButtonPosTable->Object();
    motion::Pop(buttons).In(Time::Real).Then([&buttons] { buttons.SetActive(false); });
    mNextSparks->Play();
    FadeIntoStage(EnterNextStage);
}

void UIWindowGameResultNormal::OnClickRetry() {
    OpenStageReady(mResultData.mMode, mResultData.mStageId, EnterSameStage, *mRewardPim);
}

void UIWindowGameResultNormal::OnHome() {
    GoHome();
}

} // namespace game
