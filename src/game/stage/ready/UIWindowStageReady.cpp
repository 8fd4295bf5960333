/*
 * Prepares a try at the selected stage and takes the player into it. A tap on start runs through a
 * chain of questions, each of which may answer later through a callback: the streak, the account,
 * the level, the challenge's week, the hearts, and then the ads. Only `DirectStageStart` at its
 * end pays, after which `OnScreenDark` runs the enter callback. Callers set their callbacks after
 * opening, since `SetInfo` clears them. Steps that come back late test their reference to the
 * window and whether the player is still undecided.
 */
#include "game/stage/ready/UIWindowStageReady.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Toggle.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdRewards.h"
#include "game/analytics/LogManager.h"
#include "game/events/booster/Booster.h"
#include "game/frame/Collections.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/stage/EventWarnings.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/challenge/ChallengeWeek.h"
#include "game/stage/commands/StageStart.h"
#include "game/stage/popups/UIMissionGoals.h"
#include "game/stage/ready/StageEntry.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/ready/UIStageReadyItem.h"
#include "game/stage/ready/UIStageReady_GradeInfo.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/UIServices.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

void SendFunnelEvents() {
    // Comes after the checks but before the ads, so a start that goes no further is counted too. A
    // repeated tap gets here again, hence `SendOnce`.
    CachingManager& save = *CachingManager::Instance();
    const auto stagesBegun = save.GetCopyHeartData().exp;
    if (stagesBegun == 0) LogManager::SendOnce("A70_Exp0StartTab");
    if (stagesBegun == 1) LogManager::SendOnce("A80_Exp1StartTab");
    if (save.GetBestStageNormalNum() == 3) LogManager::SendOnce("A840_Stage3Start");
    if (save.GetBestStageNormalNum() == 5) LogManager::SendOnce("A841_Stage5Start");
}

} // namespace

DESCRIBE(UIWindowStageReady) {
    FIELD(mStageInfo);
    FIELD(mGradeInfo);
    FIELD(mReadyItems);
    FIELD(mPlayPassMedalGroup);
    FIELD(mPlayPassMedalCount);
    FIELD(mVerirodGroup);
    FIELD(mMinilPimGoalLabel);
    FIELD(mAdBooster);
    FIELD(mHeartADButton);
    FIELD(mStartAni);
    FIELD(mSpentHeart);
    OPERATION(OnStageStart);
    OPERATION(OnShowAdHeart);
    OPERATION(OnClose);
}

void UIWindowStageReady::SetInfo(const IUIInfoData& data) {
    // The same window can be opened again, so the decision and the callbacks of the last time are
    // cleared before anything is shown.
    mIsStageEnter = false;
    SetStageEnterEvent(Retry::No, {});
    SetStageCancelEvent({});
    SetChallengeExpireEvent({});

    const StageChoice stage = CachingManager::Instance()->GetLastSelectStage();
    // Reading the goals means loading level files, so that is done only when the stage differs
    // from the last one. All else is refreshed at each opening, as the save may have changed.
    if (stage.mode != mMode || stage.index != mStageIndex) {
        mMode = stage.mode;
        mStageIndex = static_cast<int16_t>(stage.index);
        mStageInfo->SetInfo(LoadStageGoals(mMode, mStageIndex));
    }
    // `SetStageEnterEvent` above has filled the head already, but with the stage of the last
    // opening.
    mGradeInfo->SetStageIndex(mMode, mStageIndex, mRetry);
    ShowHelpers();
    ShowNextResident();
    const int medals = GetMedalPreview(mMode, mStageIndex);
    mPlayPassMedalGroup->SetActive(medals > 0);
    SetText(mPlayPassMedalCount, "+" + std::to_string(medals));
    ShowAdBooster();
    ShowHeartButton();
    UIWindowCache::SetInfo(data);
}

void UIWindowStageReady::ShowHelpers() {
    using Usable = UIStageReadyItem::Usable;
    const Usable usable = UIUtils::IsNoticeLobbyOpen() ? Usable::Yes : Usable::No;
    const RowList<ItemTable> helpers = GameTableManager::Instance()->GetStartSkillItemInfos();
    for (size_t slot = 0; slot < mReadyItems.size(); ++slot) {
        // Slots without a helper are hidden, and helpers beyond the last slot are left out.
        mReadyItems[slot]->Object().SetActive(slot < helpers.size());
        if (slot < helpers.size()) mReadyItems[slot]->Set(*helpers[slot], usable);
    }
}

void UIWindowStageReady::ShowAdBooster() {
    const int gate = Settings().adBoostOpenStage;
    const bool isOffered = AdManager::Instance()->GetRemainCount(AdApiType::STAGE_BOOSTER) > 0 &&
                           CachingManager::Instance()->GetBestStageNormal() > gate;
    // A hidden toggle would still count, as `CheckHeartAndEnter` and `PayForTry` read its state.
    if (!isOffered) mAdBooster->SetOn(false);
    mAdBooster->Object().SetActive(isOffered);
}

// Hearts come back by themselves, and from the shop that opens above this window.
void UIWindowStageReady::Update() {
    // Not once the try has begun: paying the last heart would bring up the ad button during the
    // fade.
    if (IsUndecided()) ShowHeartButton();
}

void UIWindowStageReady::ShowHeartButton() {
    mHeartADButton->SetActive(!CachingManager::Instance()->IsStageStartAble() && UIUtils::IsNoticeLobbyOpen() &&
                              AdManager::Instance()->GetRemainCount(AdApiType::STAGE_HEART) > 0);
}

void UIWindowStageReady::OnShowAdHeart() {
    // The callback holds no reference to the window, so the reward is sent even if that has closed
    // during the ad.
    if (IsUndecided()) AdManager::Instance()->ShowRewardedAd(AdApiType::STAGE_HEART, [] { Send(AdStageHeartMsg{}); });
}

void UIWindowStageReady::ShowNextResident() {
    const int bestCleared = CachingManager::Instance()->GetBestClearStageNormal();
    const int stagesAhead = GameTableManager::Instance()->GetNextVerirodStage(mStageIndex, bestCleared);
    // A negative distance means that no such stage lies ahead. At stage 12 with a distance of 3,
    // stage 15 must bring a resident whom the tables know; a distance of 0 means this very stage,
    // and has a text of its own.
    mVerirodGroup->SetActive(mMode == StageModeType::Normal && mStageIndex > bestCleared && stagesAhead >= 0 &&
                             BringsResident(mStageIndex + stagesAhead));
    const TextId notice = stagesAhead == 0 ? TextId::NewResidentAhead : TextId::StagesToNewResident;
    SetText(mMinilPimGoalLabel, FilledText(notice, stagesAhead));
}

void UIWindowStageReady::SetStageEnterEvent(Retry retry, Callback callback) {
    mRetry = retry;
    mStageEnterCallBack = std::move(callback);
    // A retry changes the streak that is shown, so the head is filled again.
    mGradeInfo->SetStageIndex(mMode, mStageIndex, mRetry);
}

bool UIWindowStageReady::OnKeyEscapeExcute() {
    OnClose();
    return true;
}

void UIWindowStageReady::OnClose() {
    if (!IsUndecided()) return;
    // Taken out first, so it can run only once, and called after `Close`, so that what it opens or
    // closes doesn't meet this window.
    const Callback cancel = std::exchange(mCancelEvent, {});
    Close();
    if (cancel) cancel();
}

void UIWindowStageReady::OnStageStart() {
    if (!IsUndecided()) return;
    const auto onAnswer = [self = Ref(*this)](DialogButtonClickType click) {
        if (!self || click != DialogButtonClickType::Confirm) return;
        self->mResetBoosterEvent = true;
        self->CheckLogin();
    };
    // A yes from an earlier tap may have led to a start that stopped on the way, and must not end
    // the streak now.
    mResetBoosterEvent = false;
    // If the player has to be asked, `onAnswer` carries on after a yes, and any other answer
    // leaves the window as it was.
    if (!UIUtils::BoosterReplayCheck(mMode, mStageIndex, onAnswer)) CheckLogin();
}

void UIWindowStageReady::CheckLogin() {
    if (GameAccountManager::Instance()->TellOfOtherGame()) return;
    GameAccountManager::Instance()->RequestOfflineOut([self = Ref(*this)](bool mustLogIn) {
        // The way to the login doesn't need this window, so only the other branch tests the
        // reference.
        if (mustLogIn) SendLoginScene();
        else if (self) self->CheckHeartAndEnter();
    });
}

void UIWindowStageReady::CheckHeartAndEnter() {
    // The player may have closed the window or begun the try while an answer was pending, so that
    // is tested again. Nothing is paid in this method: each check may still stop the start.
    if (!IsUndecided() || !CheckLevel(mMode, mStageIndex)) return;
    if (!GoesWeekOn(&Self::CheckHeartAndEnter) || !CheckHeart()) return;
    SendFunnelEvents();
    if (!mAdBooster->IsOn()) return EnterAfterInterstitial();
    AdManager::Instance()->ShowRewardedAd(AdApiType::STAGE_BOOSTER, [self = Ref(*this)] {
        if (self) self->EnterAfterInterstitial();
    });
}

void UIWindowStageReady::EnterAfterInterstitial() {
    AdManager::Instance()->CheckShowInterstitial(AdManager::Place::BeforeStage, [self = Ref(*this)] {
        if (self) self->EnterAfterAds();
    });
}

/// The week may have ended during one.
void UIWindowStageReady::EnterAfterAds() {
    // A tap repeated from here resumes at this method, so the player doesn't sit through the ads
    // again.
    if (GoesWeekOn(&Self::EnterAfterAds)) DirectStageStart();
}

// True for all modes but the challenge, which asks `GoesChallengeOn`. `onClick` is the step to
// repeat, so each caller passes itself. When the week is over, the expiry callback is taken out
// before closing, and it runs last, after the cancel callback that `OnClose` may call.
bool UIWindowStageReady::GoesWeekOn(void (UIWindowStageReady::*onClick)()) {
    const auto onOver = [self = Ref(*this)] {
        if (!self) return;
        const Callback tell = std::exchange(self->mChallengeExpireCallBack, {});
        self->OnClose();
        if (tell) tell();
    };
    return mMode != StageModeType::Challenge || GoesChallengeOn(onOver, TapAgain(*this, onClick));
}

void UIWindowStageReady::DirectStageStart() {
    // Two taps can each have a chain of callbacks under way. The first to arrive sets the flag,
    // and the second stops here without paying again.
    if (!IsUndecided()) return;
    mIsStageEnter = true;
    mSpentHeart->SetActive(UIUtils::IsNoticeLobbyOpen() && !CachingManager::Instance()->IsUseHeartPeriod());
    PayForTry();
    mStartAni->Play("stage_button");
    FadeIntoStage([self = Ref(*this)] {
        if (self) self->OnScreenDark();
    });
}

void UIWindowStageReady::PayForTry() const {
    // Ends the streak only now, since backing out at an earlier step must leave it whole.
    if (mResetBoosterEvent) EndBoosterStreak();
    std::vector<int> ticked;
    for (const Link<UIStageReadyItem>& slot : mReadyItems) {
        // Two slots with the same helper use it once: 5, 5 and 7 become 5 and 7.
        if (const std::optional<int> item = slot->GetUseItemIndex()) AddIfNotContains(ticked, *item);
    }
    // Stored before the message goes out, so that the list is ready for whoever handles the start.
    PuzzleStageManager::Instance()->StageStartUseItemList = ticked;

    const bool isChallenge = mMode == StageModeType::Challenge;
    // Outside the challenge the week is sent as 0.
    const auto week = static_cast<int16_t>(isChallenge ? CachingManager::Instance()->GetChallengeWeek() : 0);
    const int16_t adBoosterOn = mAdBooster->IsOn() ? 1 : 0;
    if (mRetry == Retry::Yes) Send(StageRestartMsg{mMode, mStageIndex, week, adBoosterOn});
    else Send(StageStartMsg{mMode, mStageIndex, week, adBoosterOn});
}

void UIWindowStageReady::OnScreenDark() {
    // The callback swaps the stage while the screen is dark, and the window closes after it.
    // Without a callback, closing is all that happens.
    if (const Callback enter = std::exchange(mStageEnterCallBack, {})) enter();
    Close();
}

} // namespace game
