/*
 * Runs the clock popup, with its gauge rewards and batteries. Both kinds of claim take the same
 * path: a command goes out first, and only if it is accepted does the clock ring, the prize show
 * and the popup refresh. A gauge reward is found by its index, while a battery is claimed by its
 * mission's id with a prize drawn at random.
 */
#include "game/events/wake/UIEventWakePopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/events/EventMilestones.h"
#include "game/events/wake/UIEventWakeRewardPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using namespace WakeProgress;

constexpr float kRingSeconds = 1;

} // namespace

DESCRIBE(UIEventWakePopup) {
    FIELD(mRewardItem);
    FIELD(mBatteryItem);
    FIELD(mClockAni);
    FIELD(mShorcutButton);
    FIELD(mShorcutLabel);
    OPERATION(OnRewardItemButton);
    OPERATION(OnSpecialMissionShortcutButton);
}

void UIEventWakePopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    mRewardItem->OnClaim = [this](int index) { OnRecieveGaugeReward(index); };
}

void UIEventWakePopup::Refresh() {
    mRewardItem->Show(kWakeRewards.Milestones(Progress()), Progress().last);
    mClockAni->SetBool("awake", IsAwake(Progress()));

    const std::vector<SpecialMissionEventData>& missions = WakeMissions::Instance()->all;
    size_t taken = 0;
    for (size_t place = 0; place < mBatteryItem.size(); ++place) {
        const bool isThere = place < missions.size();
        // A slot without a mission is not hidden: it shows NotYet, and its callback carries 0 for
        // an id.
        const ClaimState state = isThere ? BatteryState(missions[place], Progress()) : ClaimState::NotYet;
        if (state == ClaimState::Taken) ++taken;
        mBatteryItem[place]->ShowState(state);
        // The id is copied into the callback, so a later claim does not depend on the mission list
        // staying as it is now.
        mBatteryItem[place]->OnClaim = [this, id = isThere ? missions[place].id : int16_t{0}] { OnReceiveItem(id); };
    }
    // Compares with the slots, not the missions: with five slots and four missions, at most four
    // can be taken and the button stays usable.
    const bool isAllDone = taken >= mBatteryItem.size();
    mShorcutButton->SetInteractable(!isAllDone);
    if (isAllDone) mShorcutLabel->SetText(TextTables::GetText(TextId::AllDone));
}

// Takes plain numbers by value, so the routine needs no table row after its wait. The lock is held
// in its frame until the prize popup has been asked to open.
Routine UIEventWakePopup::StartClockAni(int itemId, int64_t count) {
    const TouchLock lock;
    mClockAni->Play("Ringing");
    co_await Seconds(kRingSeconds);

    UIEventRewardPopup::Open(itemId, count);
}

void UIEventWakePopup::OnRecieveGaugeReward(int index) {
    const RowRef<EventWakeTable> reward = kWakeRewards.Rewards()[index];
    if (!Send(EventWakeRewardMsg{reward})) return OnRefused();
    StartRoutine(StartClockAni(reward->rewardId, reward->rewardCount));
    Refresh();
}

// The prize is drawn before the command is sent, because the command carries it and checks its
// group. If there is no prize or the command refuses, nothing rings.
void UIEventWakePopup::OnReceiveItem(int16_t mission) {
    const RowRef<GachaTable> prize = GameTableManager::Instance()->GetRandomGacha(kWakeGacha);
    if (!prize || !Send(EventWakeMsg{mission, prize})) return OnRefused();
    StartRoutine(StartClockAni(prize->itemId, prize->count));
    Refresh();
}

void UIEventWakePopup::OnRewardItemButton() {
    UIManager::Instance()->OpenModalWindow<UIEventWakeRewardPopup>();
}

void UIEventWakePopup::OnSpecialMissionShortcutButton() {
    Close();
}

} // namespace game
