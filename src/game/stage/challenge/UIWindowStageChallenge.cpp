/*
 * Shows the weekly challenge from what the save already holds, and asks the server for newer data
 * when that is missing or too old. The handlers take nothing from an answer but its success and
 * code: the drawing methods read `Info()` afresh each time. Answers come later, so each handler
 * holds a `Ref` and does nothing once the window is gone or closed. `mShown` remembers which
 * ranking is listed, and the refresh button acts by it, while `mRankingDatas` holds the rows that
 * the list view asks for by index.
 */
#include "game/stage/challenge/UIWindowStageChallenge.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "game/account/SendLoginScene.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WhileBusy.h"
#include "game/net/requests/ChallengeRequests.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/stage/challenge/ChallengeRewards.h"
#include "game/stage/challenge/ChallengeWeek.h"
#include "game/stage/challenge/UIChallengeRewardPopUp.h"
#include "game/stage/challenge/UIScrollItemChallengeRanking.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/UIServices.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/widgets/UICustomLabel.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

const ChallengeData& Info() {
    return CachingManager::Instance()->GetLastChallengeInfo();
}

/// Until the ranking is so many seconds old.
int64_t SecondsToRefresh(int64_t age) {
    // The span ends at the change time plus the age: a ranking renewed at 1000 with an age of 60
    // runs out at 1060. The callers take a result above 0 as still young enough.
    return TimeManager::Instance()->SecondsLeft(Info().rankingChangeTime + age, age);
}

bool IsLoggedIn() {
    return LoginState::Current().loggedIn;
}

} // namespace

DESCRIBE(UIWindowStageChallenge) {
    FIELD(mStepLabel);
    FIELD(mRemainTime);
    FIELD(mRefrshRemainTime);
    FIELD(mRanking);
    FIELD(mTrophy);
    FIELD(mRewardGroup);
    FIELD(mStandardItem);
    FIELD(mRewardCount);
    FIELD(mListView);
    FIELD(mScrollNotShow);
    FIELD(mWhyEmpty);
    OPERATION(GameStartCallBack);
    OPERATION(OnRankingRefrshClick);
    OPERATION(OnMyRankingClick);
    OPERATION(OnRewardClick);
}

void UIWindowStageChallenge::OnCreated() {
    UIWindowCache::OnCreated();
    // The index goes unchecked into `mRankingDatas`. It stays in range because `SetScrollList`
    // replaces the rows and then gives their number to `Init`; whoever changes one must change the
    // other.
    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemChallengeRanking>().SetInfo(mRankingDatas[static_cast<size_t>(index)]);
    };
    UIEvent::AddEvent<EventLocalMode, &UIWindowStageChallenge::OnLocalMode>(*this);
}

void UIWindowStageChallenge::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    // Drops the callback of an earlier opening, so `SetChangeSceneEvent` has to be called after
    // `SetInfo`, or its callback is lost.
    mChangeStageSceneCallback = {};
    ShowClocks();
    ShowNewestRanking();
}

void UIWindowStageChallenge::ShowNewestRanking() {
    SetChallengeInfo();
    // A player with trophies but rank 0 is not in the held ranking yet, so that ranking counts as
    // stale however young it is.
    const bool lacksRank = Info().rank == 0 && CachingManager::Instance()->GetTrophyCount() > 0;
    const bool isFresh =
        !Info().ranking.empty() && SecondsToRefresh(Settings().specialRankingRefreshTime) > 0 && !lacksRank;
    if (!IsLoggedIn() || isFresh) return;
    // The handler doesn't look at whether the request succeeded. It has to draw after a failure
    // too, because `SetChallengeInfo` brings back the notice that is hidden below if the list is
    // still empty.
    const Sent sent = RequestChallengeLobby([self = Ref(*this)](const RSCallBackData<RSChallengeInfoBody>&) {
        if (self && !self->IsClose()) self->SetChallengeInfo();
    });
    // Only the answer tells whether it is empty.
    if (sent == Sent::Yes) mScrollNotShow->SetActive(false);
}

/// After a sleep it may be another week. A stage that is about to start tells so itself.
void UIWindowStageChallenge::OnLocalMode() {
    if (IsClose()) return;
    if (UIManager::Instance()->GetTopUI() == this) CachingManager::Instance()->ChallengeInfoExpireRefrsh();
    if (Info().ranking.empty()) ShowNewestRanking();
}

/// With its answer the server may have begun the next week.
void UIWindowStageChallenge::SetChallengeInfo(Ranking shown) {
    mStepLabel->SetText(FilledText(TextId::ChallengeStep, CachingManager::Instance()->GetChallengeStep()));
    SetRankingInfo();
    SetScrollList(shown);
}

void UIWindowStageChallenge::SetRankingInfo() {
    const int rank = Info().rank;
    mRanking->SetText(rank > 0 ? UIUtils::GetCountComma(rank) : "-");
    mTrophy->SetText(UIUtils::GetCountComma(CachingManager::Instance()->GetTrophyCount()));

    // The reward can be missing for two reasons: the player has no rank, or the table has none for
    // it. Both show entry 1 of the group and leave the sprite and the count untouched.
    const RowRef<ChallengeRankingRward> reward = rank > 0 ? GetRankingReward(rank) : nullptr;
    ShowOnly(mRewardGroup, reward ? 0 : 1);
    if (!reward) return;
    mStandardItem->SetSprite(TableStore::GetData<ItemTable>(reward->rewardId)->icon);
    mRewardCount->SetText(UIUtils::GetCountComma(reward->rewardCount));
}

void UIWindowStageChallenge::SetScrollList(Ranking ranking) {
    mShown = ranking;
    // This is a copy, so the listed rows stay as they are when the save's ranking is renewed,
    // until this method runs again.
    mRankingDatas = ranking == Ranking::Top100 ? Info().ranking : Info().myRanking;
    mListView->Object().SetActive(!mRankingDatas.empty());
    mScrollNotShow->SetActive(mRankingDatas.empty());
    // Without the server nobody knows who is in it.
    const TextId why = LoginState::Current().hasSession ? TextId::BeFirstInRanking : TextId::SignInForRanking;
    mWhyEmpty->SetStringKey(static_cast<int>(why));
    // An empty list must stop here, since `front()` below needs at least one row.
    if (mRankingDatas.empty()) return;
    mListView->Init(static_cast<int>(mRankingDatas.size()));
    // The player stands second, with one better above.
    const int focus = ranking == Ranking::Top100 ? 0 : Info().rank - mRankingDatas.front().rank - 1;
    // If the list starts at rank 41 and the player has rank 50, the focus is 50 - 41 - 1 = 8, the
    // row of rank 49. A player at the head of the list would give -1, which is raised to 0.
    mListView->SetFocusImmediate(std::max(0, focus), CountFrom::Start);
}

void UIWindowStageChallenge::Update() {
    // The texts are set again only when the clock shows another value, not in each frame.
    if (TimeManager::Now() != mShownAt) ShowClocks();
}

void UIWindowStageChallenge::ShowClocks() {
    mShownAt = TimeManager::Now();
    const int64_t left = CachingManager::Instance()->GetChallengeEndTime() - mShownAt;
    mRemainTime->SetText(left > 0 ? UIUtils::GetRemainTimeChallenge(left) : TextTables::GetText(TextId::Ended));
    const int64_t refreshed = Info().rankingChangeTime;
    // A change time of 0 means that no ranking has come yet. One that lies ahead of the clock
    // would give a negative age, so the text stays empty for both.
    const bool isKnown = refreshed != 0 && mShownAt >= refreshed;
    mRefrshRemainTime->SetText(isKnown ? UIUtils::GetTimeStringAuto(mShownAt - refreshed) : "");
}

void UIWindowStageChallenge::GameStartCallBack() {
    CachingManager& save = *CachingManager::Instance();
    const auto close = [self = Ref(*this)] {
        if (self) self->Close();
    };
    if (!GoesChallengeOn(close, TapAgain(*this, &Self::GameStartCallBack))) return;
    if (save.IsMaxChallengeStage()) {
        UIWindowToast::Open(TextId::ChallengeCompleted);
        return;
    }
    // The ready window is handed only callbacks, so the chosen stage is noted in the save before
    // it opens.
    save.SetLastSelectStage(StageModeType::Challenge, save.GetStageGrade());
    auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
    if (!ready) return;
    ready->SetStageEnterEvent(Retry::No, mChangeStageSceneCallback);
    ready->SetChallengeExpireEvent(close);
}

void UIWindowStageChallenge::OnRankingRefrshClick() {
    // This button has its own waiting time, apart from the one that decides about a request on
    // opening. While it runs, no request is sent: the player gets either the held top list or a
    // toast with the time left.
    if (const int64_t wait = SecondsToRefresh(Settings().specialRefreshTime); wait > 0) {
        // The way back from the player's place, for which the ranking has been renewed.
        if (mShown == Ranking::AroundPlayer) return SetScrollList(Ranking::Top100);
        UIWindowToast::Open(FilledText(TextId::ChallengeBeingCounted, UIUtils::GetTimeStringAuto(wait)));
        return;
    }
    if (CheckSession(TapAgain(*this, &Self::OnRankingRefrshClick))) RenewRanking(Ranking::Top100);
}

/// Others may have climbed past the player, who is found in the list by the rank.
void UIWindowStageChallenge::OnMyRankingClick() {
    if (CheckSession(TapAgain(*this, &Self::OnMyRankingClick))) RenewRanking(Ranking::AroundPlayer);
}

// Asks for the lobby data first, because the rank that decides the next step is read only after
// that answer. A player without a rank gets the top list even when the surroundings were wanted,
// and a failure leaves the window as it was.
void UIWindowStageChallenge::RenewRanking(Ranking shown) {
    const auto onAnswer = [self = Ref(*this), shown](const RSCallBackData<RSChallengeInfoBody>& answer) {
        if (!self || self->IsClose()) return;
        if (!answer.success) return UIUtils::ShowFailure(answer.code);
        if (shown == Ranking::AroundPlayer && Info().rank > 0) self->ShowAroundPlayer();
        else self->SetChallengeInfo();
    };
    WhileBusy(RequestChallengeLobby, onAnswer, kUntilItShows);
}

// The second request of the chain that `RenewRanking` begins. If it fails, the top list is drawn
// instead, so that the lobby data just received is still shown.
void UIWindowStageChallenge::ShowAroundPlayer() {
    const auto onAnswer = [self = Ref(*this)](const RSCallBackData<RSChallengeMyRankPacketBody>& answer) {
        if (!self || self->IsClose()) return;
        if (!answer.success) UIUtils::ShowFailure(answer.code);
        self->SetChallengeInfo(answer.success ? Ranking::AroundPlayer : Ranking::Top100);
    };
    WhileBusy(RequestChallengeMyRank, onAnswer, kUntilItShows);
}

void UIWindowStageChallenge::OnRewardClick() {
    if (auto* reward = UIManager::Instance()->OpenModalWindow<UIChallengeRewardPopUp>())
        reward->SetRankingIndex(Info().rank);
}

void UIWindowStageChallenge::Close() {
    // The check for an ended week has to come before the base class closes the window, and a
    // repeated `Close` skips it.
    if (!IsClose()) CachingManager::Instance()->ChallengeInfoExpireRefrsh();
    UIWindowCache::Close();
}

} // namespace game
