/*
 * Takes a settled try down one of four paths: the result window, the way home, the offer of a
 * retry, or the same stage at once. A win is tested first, so `afterLoss` matters only for a loss.
 * The calm music starts before either window is opened. If the UI manager returns null for a
 * window, `AbandonStage` takes over, so the player isn't left in a finished stage.
 */
#include "game/stage/StageEndWindows.h"

#include "game/account/SaveSync.h"
#include "game/assets/SoundManager.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/scenes/Messages.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/StageMusic.h"
#include "game/stage/challenge/UIWindowGameResultChallenge.h"
#include "game/stage/commands/StageLogs.h"
#include "game/stage/commands/StageStart.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/stage/ready/StageEntry.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

void OpenResult(const UIGameReultData& result) {
    // Comes before the upload request and the window, so both begin after the writes that it waits
    // for.
    CachingManager::Instance()->WaitForWrites();
    SoundManager::PlaySound(kCalmMusic);
    const bool isChallenge = result.mMode == StageModeType::Challenge;
    if (isChallenge) SaveSync::RequestUploadDeeds(); // Its week may end before the player is home.
    UIManager& windows = *UIManager::Instance();
    // The two windows are of different types, so each branch is compared with null to give both
    // the same type.
    const bool isOpen = isChallenge ? windows.OpenModalWindow<UIWindowGameResultChallenge>(result) != nullptr
                                    : windows.OpenModalWindow<UIWindowGameResultNormal>(result) != nullptr;
    if (isOpen) return;
    PuzzleStageManager::Instance()->AbandonStage("Its result window can't be opened.");
}

void OpenReStartPopup() {
    SoundManager::PlaySound(kCalmMusic);
    auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
    if (!ready) return PuzzleStageManager::Instance()->AbandonStage("The offer of a retry can't be opened.");
    ready->SetStageEnterEvent(Retry::No, EnterSameStage);
    ready->SetStageCancelEvent(GoHome);
}

/// Before the gate a try costs nothing, so nobody is asked.
void RestartAtOnce(const UIGameReultData& lost) {
    // No ready window opens on this path, so the start message is sent from here, before the fade,
    // with the lost try's mode and stage.
    Send(StageStartMsg{.mode = lost.mMode, .stageId = lost.mStageId});
    FadeIntoStage(EnterSameStage);
}

} // namespace

void StageEndUIShow(AfterLoss afterLoss, const UIGameReultData& result) {
    if (result.mResult == kStageWon) OpenResult(result);
    else if (afterLoss == AfterLoss::Home) GoHome();
    else if (UIUtils::IsNoticeLobbyOpen()) OpenReStartPopup();
    else RestartAtOnce(result);
    // Runs after each of the four paths, for wins and losses alike.
    ReportFirstTries("A733_Exp1Result", "A833_Exp2Result");
}

} // namespace game
