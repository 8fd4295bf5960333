/*
 * Claims batteries for finished missions and the rewards of a gauge that fills over the whole
 * event. A battery can be had again each day, while a gauge reward is paid once and stays paid
 * when the day changes. Both are noted in the progress record, and a claim that can't be noted
 * there is refused.
 */
#include "game/events/wake/Wake.h"
#include "game/events/EventMilestones.h"
#include "game/events/wake/UIEventWakePopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace WakeProgress;

class WakeTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::WAKE);

    // Draws a random prize for each claim, so a refusal has to come from the mission or the event.
    static bool TakeBattery(int16_t mission) {
        return Send(EventWakeMsg{mission, GameTableManager::Instance()->GetRandomGacha(kWakeGacha)});
    }
};

TEST_F(WakeTest, ABatteryPaysOnceADayWhenItsMissionHasChargedIt) {
    WakeMissions::Instance()->all = {
        {.id = 1, .grade = 3}, {.id = 2, .grade = 2}, {.id = 3, .grade = 3, .isComplete = true}};
    EXPECT_TRUE(TakeBattery(1));
    // 1 has been paid today, 2 has a lower grade, 3 differs from 1 only in isComplete, and 4 isn't
    // in the list.
    for (const int16_t mission : {1, 2, 3, 4}) EXPECT_FALSE(TakeBattery(mission)) << mission;
    Skip(kDay);
    EXPECT_TRUE(TakeBattery(1));
    // Seven days after the start, so even the mission that paid yesterday is refused.
    Skip(6 * kDay);
    EXPECT_FALSE(TakeBattery(1)) << "the event is over";
}

TEST_F(WakeTest, TheGaugePaysEachRewardOnceForTheWholeEvent) {
    const auto rewards = kWakeRewards.Rewards();
    // last holds the gauge's level. Set to exactly the first requirement, it reaches that reward
    // but not the second.
    mProgress.last = rewards[0]->requireCount;
    auto& popup = OpenPopup<UIEventWakePopup>(LimitedEvent::WAKE);
    const int64_t owned = Save().GetItemCount(rewards[0]->rewardId);
    for (int tap = 0; tap < 2; ++tap) {
        Tap(popup, "reward_1/reward/take");
        TickFor(4);
    }
    EXPECT_EQ(Save().GetItemCount(rewards[0]->rewardId), owned + rewards[0]->rewardCount);
    Skip(kDay);
    EXPECT_FALSE(Send(EventWakeRewardMsg{rewards[0]}));
    EXPECT_FALSE(Send(EventWakeRewardMsg{rewards[1]})) << "not reached";
}

TEST_F(WakeTest, ARecordThatHasLostItsListsPaysOnlyWhatItCanNote) {
    const auto reward = kWakeRewards.Rewards()[0];
    mProgress.last = reward->requireCount;
    // Cuts off the lists in which a paid reward would be noted. Paying anyway would let each tap
    // pay again, so both claims fail and the item count stays.
    mProgress.data.resize(1);
    const int64_t owned = Save().GetItemCount(reward->rewardId);
    for (int tap = 0; tap < 2; ++tap) EXPECT_FALSE(Send(EventWakeRewardMsg{reward}));
    EXPECT_EQ(Save().GetItemCount(reward->rewardId), owned);

    // The refresh restores the missing lists and keeps the gauge, so the same reward can now be
    // paid, once.
    Save().ExpireDataRefresh();
    EXPECT_TRUE(Send(EventWakeRewardMsg{reward})) << "its lists are back";
    EXPECT_FALSE(Send(EventWakeRewardMsg{reward}));
}

} // namespace
} // namespace game
