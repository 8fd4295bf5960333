/*
 * Shows the wheel with its prizes, the spins left and the milestone rewards, and turns the wheel
 * to a prize that is settled beforehand. OnButtonReceive draws the prize and sends the message,
 * and Spin starts only if that was accepted, so the animation has no say in the result. While it
 * runs, mIsSpinning blocks a second spin, disables the button and lets Update move the pointer.
 */
#include "game/events/roulette/UIEventRoulettePopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Button.h"
#include "game/assets/SoundManager.h"
#include "game/events/EventMilestones.h"
#include "game/events/roulette/UIEventRouletteTicketPopup.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using namespace RouletteProgress;

constexpr int kTurnSound = 2007;
constexpr int kTickSound = 27500;
// A tenth of a circle, so the wheel has room for ten slices.
constexpr float kSliceDegrees = 36;
// Whole turns end at the angle where they began, so they lengthen the spin without changing the
// slice it stops at.
constexpr float kWholeTurns = -4 * 360;
constexpr float kTurnSeconds = 3;
/// Fast at once, and then ever slower.
const Curve kSlowingDown = Curve::Define("WheelStops", "0:0:2.6 0.75:0.965 1:1:0");

} // namespace

DESCRIBE(UIEventRoulettePopup) {
    FIELD(mWheel);
    FIELD(mPointer);
    FIELD(mBoardItem);
    FIELD(mGauge);
    FIELD(mSpinButtonOn);
    FIELD(mSpinButtonOff);
    FIELD(mSpinButtonEmpty);
    FIELD(mChangeHeartBadge);
    FIELD(mTicketLabel);
    OPERATION(OnButtonReceive);
    OPERATION(OnButtonTicketPopup);
}

void UIEventRoulettePopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    mGauge->OnClaim = [this](int index) { Claim(EventRouletteRewardMsg{kRouletteRewards.Rewards()[index]}); };
}

void UIEventRoulettePopup::OnActivated() {
    UIEventBasePopup::OnActivated();
    // Starts from rest, whatever was left from the last time; with the flag still set,
    // OnButtonReceive would ignore each tap.
    mIsSpinning = false;
    mWheel->SetRotation(0);
}

void UIEventRoulettePopup::Refresh() {
    if (const RowList<GachaTable>* prizes = GameTableManager::Instance()->GetGachaGroup(kRouletteGacha))
        mPrizes = *prizes;
    // Place in the list and place on the wheel must agree, since Spin counts the slices from the
    // first prize's index.
    std::ranges::sort(mPrizes, {}, [](const RowRef<GachaTable>& prize) { return prize->index; });
    for (size_t slice = 0; slice < mBoardItem.size(); ++slice) {
        mBoardItem[slice]->Object().SetActive(slice < mPrizes.size());
        if (slice < mPrizes.size()) mBoardItem[slice]->Show(mPrizes[slice]->itemId, mPrizes[slice]->count);
    }
    ShowButtons();
    mGauge->Show(kRouletteRewards.Milestones(Progress()), kSpins.Of(Progress()));
}

void UIEventRoulettePopup::ShowButtons() {
    const int64_t spins = kSpinsLeft.Of(Progress());
    // Just one of the three buttons shows: on with a spin in hand, empty while tickets can still
    // be had, and off when neither is left.
    const bool isDayOver = spins <= 0 && !HasMoreTickets(RouletteTickets(), Progress());
    mTicketLabel->SetText(std::to_string(spins));
    mSpinButtonOn->Object().SetActive(spins > 0);
    mSpinButtonOn->SetInteractable(!mIsSpinning);
    mSpinButtonEmpty->SetActive(spins <= 0 && !isDayOver);
    mSpinButtonOff->SetActive(isDayOver);
    mChangeHeartBadge->SetActive(IsTicketReady(RouletteTickets(), Progress()));
}

void UIEventRoulettePopup::OnButtonReceive() {
    if (mIsSpinning || IsClose()) return;
    const RowRef<GachaTable> prize = GameTableManager::Instance()->GetRandomGacha(kRouletteGacha);
    // Without a prize nothing is sent, so no spin is spent.
    if (prize && Send(EventRouletteMsg{prize})) StartRoutine(Spin(prize));
    else OnRefused();
}

Routine UIEventRoulettePopup::Spin(RowRef<GachaTable> prize) {
    mIsSpinning = true;
    // A local of the coroutine lives through the co_await, so the lock holds until the routine
    // ends.
    const TouchLock lock;
    ShowButtons();
    SoundManager::PlaySound(kTurnSound);

    // Otherwise the turn would start where the last one stopped, and the same prize twice in a row
    // would hardly move the wheel.
    mWheel->SetRotation(0);
    // The indexes of the group have to be consecutive: with a first index of 101, prize 104 is
    // slice 3, and the wheel stops at -1440 + 3 * 36 = -1332 degrees.
    const float slice = static_cast<float>(prize->index - mPrizes.front()->index);
    co_await TweenRotate(*mWheel, kWholeTurns + slice * kSliceDegrees, kTurnSeconds).With(kSlowingDown);

    // Cleared before Refresh, which enables the button again by this flag.
    mIsSpinning = false;
    UIEvent::Invoke<EventGoodsChange>();
    UIEventRewardPopup::Open(prize->itemId, prize->count);
    Refresh();
}

/// The prizes stay upright, and the pointer flicks each bulb that passes it.
void UIEventRoulettePopup::Update() {
    UIEventBasePopup::Update();
    if (!mIsSpinning) return;
    for (const Link<RewardCell>& prize : mBoardItem) prize->Object().SetWorldRotation(0);
    // Rounds down and not toward zero, so that negative angles step evenly: -10 gives -1 and -40
    // gives -2.
    const int bulb = static_cast<int>(std::floor(mWheel->Rotation() / kSliceDegrees));
    // Stores the new number and compares the old one, so the tick comes once per change, even if
    // one frame passes several bulbs.
    if (std::exchange(mPassedBulb, bulb) == bulb) return;
    SoundManager::PlaySound(kTickSound);
    constexpr float kFlickDegrees = 14;
    constexpr float kFlickSeconds = 0.12f;
    mPointer->SetRotation(kFlickDegrees);
    TweenRotate(*mPointer, 0, kFlickSeconds).Exclusive();
}

void UIEventRoulettePopup::OnButtonTicketPopup() {
    if (SayIfOver(AfterEnd::Stay)) return;
    auto* tickets = UIManager::Instance()->OpenModalWindow<UIEventRouletteTicketPopup>();
    if (!tickets) return;
    // The ticket window may outlast this one, so the Ref is checked; the refresh then shows the
    // new number of spins.
    tickets->SetTicketCallBack([popup = Ref(*this)] {
        if (popup) popup->Refresh();
    });
}

} // namespace game
