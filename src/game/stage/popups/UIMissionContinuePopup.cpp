/*
 * Sells more moves or time for diamonds or an advertisement, or lets the player give up. OpenPopup
 * stores the number of continues first, since the price, the discount and the offer of an
 * advertisement depend on it. Both ways to go on end in SendContiueMsg, which closes the popup
 * only once the message is sent. Both ways to leave pass through GiveUp, which may ask first.
 * While active, the popup also follows the count of advertisements.
 */
#include "game/stage/popups/UIMissionContinuePopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Widget.h"
#include "game/ads/AdManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/LimitedEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/stage/EventWarnings.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/commands/StageContinue.h"
#include "game/stage/popups/UIMissionGoals.h"
#include "game/stage/screen/UIRemainTunAndScore.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

constexpr int kMoreMovesSound = 22502;

/// The event that makes the first continue cheaper; null if none runs.
const EventMasterData* Discount(int continueCount) {
    // A count of 0 looks for the event; from 1 on there is no discount.
    return continueCount < 1 ? CachingManager::Instance()->GetEventMasterData(LimitedEvent::CONTINUE) : nullptr;
}

/// In diamonds, after so many continues. None when no more is sold.
std::optional<int> ContinuePrice(int continueCount) {
    const ContentsConfiguration& rules = Settings();
    // Comes before the tests of list and limit, so while the event runs the first continue has a
    // price whatever these say.
    if (const EventMasterData* discount = Discount(continueCount)) return discount->param2;
    if (rules.continueCost.empty() || continueCount >= rules.continueLimit) return std::nullopt;
    // Past the end of the list the last price holds. With costs of 10, 20 and 30 and a limit of 5,
    // counts 0 to 4 give 10, 20, 30, 30 and 30.
    return rules.continueCost[std::min(static_cast<size_t>(continueCount), rules.continueCost.size() - 1)];
}

int CountOnBoard(int blockId) {
    const PuzzleBoard* board = PuzzleStageManager::Instance()->CurrentPhaseBoard();
    // Without a board the count is 0, and RemainingGoals then leaves the goal out.
    return board ? board->Spawners().GetProliferationBlockCount(blockId) : 0;
}

} // namespace

DESCRIBE(UIMissionContinuePopup) {
    FIELD(mBtnYes);
    FIELD(mObjAd);
    FIELD(mPriceLabel);
    FIELD(mDiscount);
    FIELD(mEventPersentLabel);
    FIELD(mMoveCountLabel);
    FIELD(mMoveCountArray);
    FIELD(mMission);
    OPERATION(OnClickOkeyEvent);
    OPERATION(OnClickContinueAd);
    OPERATION(OnStageRestart);
}

void UIMissionContinuePopup::OpenPopup(int continueCount, const std::vector<CollectBlockGoal*>& goals,
                                       const GameState& state) {
    mContinueCount = continueCount;
    // A count of 0 means a new try, which clears the flag so that the notice can come again. Later
    // continues keep it as it is.
    mHasToldOfWeek &= continueCount > 0;
    SetPriceGroup();
    SetExtraLimit();
    SetMissionGroup(goals, state);
    ShowContinueGoldAndAdvertising();
}

void UIMissionContinuePopup::SetPriceGroup() {
    mPrice = ContinuePrice(mContinueCount);
    mBtnYes->SetActive(mPrice.has_value());
    if (mPrice) SetText(mPriceLabel, UIUtils::GetCountComma(*mPrice));
    const EventMasterData* discount = Discount(mContinueCount);
    mDiscount->SetActive(discount != nullptr);
    if (discount) SetText(mEventPersentLabel, FilledText(TextId::Discount, discount->param1));
}

void UIMissionContinuePopup::OnActivated() {
    LossPopup::OnActivated();
    UIEvent::AddEvent<EventFreeContinueAdCount, &Self::ShowContinueGoldAndAdvertising>(*this);
}

void UIMissionContinuePopup::OnDeactivated() {
    // Takes back what OnActivated added. A count that changes while the popup is away is read
    // afresh by the next OpenPopup.
    UIEvent::RemoveEvent<EventFreeContinueAdCount, &Self::ShowContinueGoldAndAdvertising>(*this);
    LossPopup::OnDeactivated();
}

/// A stage of the challenge that outlasts its week wins no trophies, and nobody should pay for them.
void UIMissionContinuePopup::Update() {
    const bool isChallenge = PuzzleStageManager::Instance()->LastStageType == StageModeType::Challenge;
    const bool isOver = isChallenge && CachingManager::Instance()->ChallengeState() != WeekState::GoesOn;
    // The exchange stands last, so the flag is set only when the dialog is about to open; a week
    // that goes on or a closed popup leaves it alone.
    if (!isOver || IsClose() || std::exchange(mHasToldOfWeek, true)) return;
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::ChallengeOver, TextId::NoMoreTrophies);
}

void UIMissionContinuePopup::ShowContinueGoldAndAdvertising() {
    constexpr float kBesideTheAd = -158;
    constexpr float kWidth = 236;
    constexpr float kWidthAlone = 344;
    const bool hasViews = AdManager::Instance()->GetRemainCount(AdApiType::STAGE_CONTINUE) > 0;
    // Needs all three: no continue so far, a limit above 0, and views left. The diamond button
    // then moves aside to -158 and narrows from 344 to 236.
    const bool isOffered = mContinueCount < 1 && Settings().continueLimit > 0 && hasViews;
    mObjAd->SetActive(isOffered);
    mBtnYes->SetPosition({isOffered ? kBesideTheAd : 0, mBtnYes->Position().y});
    mBtnYes->Get<Widget>().SetWidth(isOffered ? kWidth : kWidthAlone);
}

void UIMissionContinuePopup::SetExtraLimit() {
    const RowRef<StageTableBase> stage = PuzzleStageManager::Instance()->CurrentStage();
    const LimitType type = stage ? stage->limitType : LimitType::Moves;
    const int extra = type == LimitType::Time ? Settings().continueExtraTime : Settings().continueExtraTurn;
    SetText(mMoveCountLabel, "+" + std::to_string(extra));
    // The value of the enum is the index, so mMoveCountArray has to keep the order of LimitType.
    ShowOnly(mMoveCountArray, static_cast<int>(type));
}

void UIMissionContinuePopup::SetMissionGroup(const std::vector<CollectBlockGoal*>& goals, const GameState& state) {
    const GoalCounts remaining = RemainingGoals(goals, state, CountOnBoard);
    mMission->Object().SetActive(!remaining.empty());
    mMission->SetInfo(remaining);
}

void UIMissionContinuePopup::OnClickOkeyEvent() {
    // Without a price a tap does nothing. With too few diamonds the check shows its dialog and
    // this popup stays open.
    if (mPrice && UIUtils::GoodsCheck(GoodsType::Diamond, *mPrice, WhenLacking::ShowDialog)) SendContiueMsg(*mPrice);
}

void UIMissionContinuePopup::OnClickContinueAd() {
    // The popup may be gone or closed by the time the advertisement ends, so the callback holds a
    // Ref and tests both. A view is sent as a continue at price 0.
    AdManager::Instance()->ShowRewardedAd(AdApiType::STAGE_CONTINUE, [self = Ref(*this)] {
        if (self && !self->IsClose()) self->SendContiueMsg(0);
    });
}

void UIMissionContinuePopup::SendContiueMsg(int price) {
    // If the message is not sent, the popup stays open without a sound and the player can choose
    // again.
    if (!Send(StageContinueMsg{PuzzleStageManager::Instance()->LastSelectedStage, price})) return;
    SoundManager::PlaySound(kMoreMovesSound);
    if (auto* screen = UIWindowStageScreen::Instance()) screen->Dial().Receive(*mMoveCountLabel);
    ClosePopup();
}

void UIMissionContinuePopup::OnGoHome() {
    GiveUp(AfterLoss::Home);
}

void UIMissionContinuePopup::OnStageRestart() {
    // Retries while the count is below the number of listed prices: with three prices, counts 0 to
    // 2 retry and 3 leads home.
    GiveUp(mContinueCount < std::ssize(Settings().continueCost) ? AfterLoss::Retry : AfterLoss::Home);
}

void UIMissionContinuePopup::GiveUp(AfterLoss afterLoss) {
    // The answer can come later than this call, so the popup is held by a Ref and may be gone by
    // then.
    const auto giveUp = [self = Ref(*this), afterLoss] {
        if (self) self->OpenFailResultPopup(afterLoss);
    };
    // False means that nothing was asked, so the popup gives up at once; otherwise the callback is
    // left to the warning.
    if (!WarnBeforeLeaving(giveUp)) giveUp();
}

} // namespace game
