/*
 * Shows the pot's prices, potions and missions, and plays the brewing of a prize. Refresh redraws
 * everything from the saved progress, so it has to follow a successful command. Potions come in
 * through TakeReagent, from the block button or after an advertisement. They go out through Ask,
 * which draws a prize, and Brew, which pays for it halfway through the animation.
 */
#include "game/events/magicpot/UIEventMagicpotPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AdManager.h"
#include "game/assets/SoundManager.h"
#include "game/events/magicpot/UIEventMagicpotGachaWindow.h"
#include "game/frame/Motion.h"
#include "game/frame/Ratio.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

using namespace MagicpotProgress;

constexpr int kPlopSound = 27750;
constexpr int kBoilSound = 27751;
constexpr int kBubbleSound = 27752;
constexpr float kFlaskFlies = 0.8f;
constexpr float kPotBoils = 1.1f;
constexpr float kBubbleRises = 0.9f;

std::string OutOf(int64_t done, int64_t need) {
    return fmt::format("{}/{}", done, need);
}

} // namespace

DESCRIBE(UIEventMagicpotPopup) {
    FIELD(mReagentCountLabel);
    FIELD(mGoldGachaPriceLabel);
    FIELD(mBoosterGachaPriceLabel);
    FIELD(mGoldGachaBadege);
    FIELD(mBoosterGachaBadge);
    FIELD(mBreakBlockCurStepLabels);
    FIELD(mBreaklBlockRatioLabels);
    FIELD(mBreakBlockRatioSliders);
    FIELD(mToggleBlockButton);
    FIELD(mAdRemainCountLabels);
    FIELD(mAdRatioLabels);
    FIELD(mAdRatioSliders);
    FIELD(mAdReagentCountLabels);
    FIELD(mToggleAdButton);
    FIELD(mPot);
    FIELD(mFlask);
    FIELD(mBubble);
    FIELD(mPrize);
    OPERATION(OnClickGoldGacha);
    OPERATION(OnClickBoosterGacha);
    OPERATION(OnClickGetByAd);
    OPERATION(OnClickDetail);
}

void UIEventMagicpotPopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    // The callback holds a bare pointer to this popup, so the button must not call it once the
    // popup is gone.
    mToggleBlockButton->OnClaim = [this] { TakeReagent(PotMission::Blocks); };
}

void UIEventMagicpotPopup::OnActivated() {
    UIEventBasePopup::OnActivated();
    // Flask and bubble are seen only while Brew runs, so the popup starts with both hidden.
    mFlask->SetActive(false);
    mBubble->SetActive(false);
}

void UIEventMagicpotPopup::Refresh() {
    const int64_t reagent = kReagent.Of(Progress());
    const int gold = MagicpotPrice(kPotOfGold);
    const int helpers = MagicpotPrice(kPotOfHelpers);
    mReagentCountLabel->SetText(UIUtils::GetCountComma(reagent));
    mGoldGachaPriceLabel->SetText(UIUtils::GetCountComma(gold));
    mBoosterGachaPriceLabel->SetText(UIUtils::GetCountComma(helpers));
    // Having exactly the price is enough, as it is in the command that takes the potions.
    mGoldGachaBadege->SetActive(reagent >= gold);
    mBoosterGachaBadge->SetActive(reagent >= helpers);
    ShowBlockMission();
    ShowAdMission();
}

void UIEventMagicpotPopup::ShowBlockMission() {
    const PotMissionState mission = GetPotMission(PotMission::Blocks, Progress());
    mBreakBlockCurStepLabels->SetText(FilledText(TextId::MagicPotStep, mission.step));
    mBreaklBlockRatioLabels->SetText(OutOf(mission.done, mission.need));
    mBreakBlockRatioSliders->SetValue(Ratio(mission.done, mission.need));
    mToggleBlockButton->ShowCount(Settings().eMagicpotCount);
    const ClaimState open = mission.isReady ? ClaimState::Ready : ClaimState::NotYet;
    // Complete wins over the other two states, so the button shows Taken once the last step is
    // claimed.
    mToggleBlockButton->ShowState(mission.isComplete ? ClaimState::Taken : open);
}

void UIEventMagicpotPopup::ShowAdMission() {
    const PotMissionState mission = GetPotMission(PotMission::Ads, Progress());
    // This can't fall below 0, because GetPotMission caps the advertisements seen at the number
    // needed.
    const int64_t left = mission.need - mission.done;
    mAdRemainCountLabels->SetText(FilledText(TextId::MagicPotAdsLeft, left));
    mAdRatioLabels->SetText(OutOf(mission.done, mission.need));
    mAdRatioSliders->SetValue(Ratio(mission.done, mission.need));
    mAdReagentCountLabels->SetText(UIUtils::GetCountForX(Settings().eMagicpotCount));
    // The order of the list matters: entry 0 is the button to watch, entry 1 the sign that all are
    // watched.
    ShowOnly(mToggleAdButton, mission.isComplete ? 1 : 0);
}

void UIEventMagicpotPopup::TakeReagent(PotMission mission) {
    // The command changes the progress before it returns, so the Refresh below already reads the
    // new potions and the next step.
    if (!Send(EventMagicPotAddMsg{EventId(), mission})) return OnRefused();
    motion::Swell(mReagentCountLabel->Object());
    Refresh();
}

/// The event counts its own advertisements, and the day of one may have begun anew.
void UIEventMagicpotPopup::OnClickGetByAd() {
    // All of this is checked before the advertisement starts, so that nobody watches one that the
    // mission can't reward.
    if (IsClose() || SayIfOver(AfterEnd::Stay) || !GetPotMission(PotMission::Ads, Progress()).isReady) return;
    AdManager::Instance()->SetRecord(AdApiType::EVENT_MAGICPOT, static_cast<int>(kAdsToday.Of(Progress())));
    // The popup may be gone when the advertisement ends, so it is held by a Ref that is tested
    // first. The event id is copied now, since it couldn't be asked of a popup that no longer
    // exists. Without the popup the potions are still claimed, just with nothing to redraw.
    AdManager::Instance()->ShowRewardedAd(AdApiType::EVENT_MAGICPOT, [popup = Ref(*this), eventId = EventId()] {
        if (popup) popup->TakeReagent(PotMission::Ads);
        else Send(EventMagicPotAddMsg{eventId, PotMission::Ads});
    });
}

void UIEventMagicpotPopup::Ask(int pot) {
    if (IsClose()) return;
    // This early check is for the message to the player. The command compares potions and price
    // again when Brew pays.
    if (kReagent.Of(Progress()) < MagicpotPrice(pot)) {
        UIWindowToast::Open(TextId::NotEnoughReagent);
        return;
    }
    // The prize is drawn before the animation, and this same row is later both paid for and shown.
    // If no row comes back, nothing starts and nothing is spent.
    if (const RowRef<GachaTable> prize = GameTableManager::Instance()->GetRandomGacha(pot))
        StartRoutine(Brew(pot, prize));
}

/// Until the prize can be seen nothing is paid, so a pot that is left alone costs nothing.
Routine UIEventMagicpotPopup::Brew(int pot, RowRef<GachaTable> prize) {
    // The lock lives as long as the routine, through every wait and the early return, so taps
    // can't start a second brew meanwhile.
    const TouchLock lock;
    // Read once, before the pot is squashed and shaken, so flask and bubble both aim at its
    // resting place.
    const Vec2 pots = mPot->Position();
    constexpr Vec2 kFromHand{-400, 340};
    constexpr Vec2 kSurface{0, 110};
    constexpr float kArc = 160;
    mFlask->SetPosition(pots + kFromHand);
    mFlask->SetRotation(0);
    mFlask->SetScale(1);
    mFlask->SetActive(true);
    // The turn isn't awaited. It lasts as long as the jump below, so waiting for the jump covers
    // both.
    TweenRotate(*mFlask, -400, kFlaskFlies);
    co_await TweenJump(*mFlask, pots + kSurface, kArc, kFlaskFlies);
    mFlask->SetActive(false);
    SoundManager::PlaySound(kPlopSound);
    constexpr float kSplash = 0.1f;
    motion::LandWith(*mPot, kSplash);

    SoundManager::PlaySound(kBoilSound);
    TweenShake(*mPot, {.seconds = kPotBoils, .strength = 9, .fadesOut = false});
    // The shake isn't awaited either; this wait of the same length keeps the payment until the
    // boiling is over.
    co_await Seconds(kPotBoils);

    // Here the potions are taken and the prize is granted. On a refusal the flask is already
    // hidden and the bubble not yet shown, so the routine can leave with nothing to tidy up.
    if (!Send(EventMagicPotMsg{EventId(), static_cast<int16_t>(pot), prize})) {
        OnRefused();
        co_return;
    }
    SoundManager::PlaySound(kBubbleSound);
    mPrize->Show(prize->itemId, prize->count);
    mBubble->SetPosition(pots + kSurface);
    mBubble->SetScale(0.2f);
    mBubble->SetActive(true);
    constexpr Vec2 kAbovePot{0, 330};
    // The bubble grows from 0.2 to 1.5 while it rises. Both take 0.9 seconds, and only the rise is
    // awaited.
    TweenScale(*mBubble, {1.5f, 1.5f}, kBubbleRises).With(Ease::QuadOut);
    co_await TweenMove(*mBubble, pots + kAbovePot, kBubbleRises).With(Ease::QuadOut);
    mBubble->SetActive(false);

    UIEventRewardPopup::Open(prize->itemId, prize->count, UIEventRewardPopup::kUntilTapped);
    // Brew leaves the labels alone until here, so the potion count falls only once the prize has
    // been shown.
    Refresh();
}

void UIEventMagicpotPopup::OnClickDetail() {
    UIManager::Instance()->OpenModalWindow<UIEventMagicpotGachaWindow>();
}

} // namespace game
