/*
 * Checks how the blocks counted for a day light lanterns, and how lanterns taken add up to further
 * rewards. Tests write the three block counts straight into data[2], then take lanterns by message
 * or by tapping the popup. The day's requirements come from the table row that last points to, so
 * a change of day changes what a claim must match.
 */
#include "game/events/nightshift/Nightshift.h"
#include "engine/motion/Animator.h"
#include "game/events/EventMilestones.h"
#include "game/events/nightshift/UIEventNightShiftPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace NightshiftProgress;

class NightshiftTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::NIGHTSHIFT);

    // Looked up afresh on every call, so after a day has passed the same call gives another row.
    RowRef<EventNightShiftQuestTable> Today() const {
        return TableStore::GetNullableData<EventNightShiftQuestTable>(mProgress.last);
    }
    bool Take(int lantern) const { return Send(EventNightShiftQuestRewardMsg{lantern, Today()}); }
};

TEST_F(NightshiftTest, ALanternIsTakenOnceByATapWhenItIsLit) {
    const std::vector<int>& need = Today()->require;
    // The first lantern is one block short, the second has exactly enough and the third has none.
    // Parts are named from 1 but messages count from 0, so lantern_2 is lantern 1.
    mProgress.data[2] = {need[0] - 1, need[1], 0};
    const int64_t gold = Save().GetGoldCount();
    auto& popup = OpenPopup<UIEventNightShiftPopup>(LimitedEvent::NIGHTSHIFT);
    Tap(popup, "lantern_2/card/take");
    TickFor(3);
    EXPECT_EQ(Save().GetGoldCount(), gold + 100);
    EXPECT_EQ(kQuestsDone.Of(mProgress), 1);
    EXPECT_TRUE(PartOf(popup, "lantern_2/card/done").IsActive());
    // -1 and 3 are out of range, 0 and 2 aren't lit, and 1 has just been taken.
    for (const int lantern : {-1, 0, 1, 2, 3}) EXPECT_FALSE(Take(lantern)) << lantern;
}

TEST_F(NightshiftTest, TheThirdLanternWakesBramOnceItsGiftIsOutOfTheWay) {
    mProgress.data[2] = {80, 80, 8};
    EXPECT_TRUE(Take(0));
    EXPECT_TRUE(Take(1));
    auto& popup = OpenPopup<UIEventNightShiftPopup>(LimitedEvent::NIGHTSHIFT);
    const auto& bram = PartOf(popup, "bram").Get<Animator>();
    Tap(popup, "lantern_3/card/take");
    // Halfway through the three seconds Bram must still be asleep, since the gift is shown first.
    TickFor(1.5f);
    EXPECT_TRUE(bram.IsIn("Asleep"));
    TickFor(1.5f);
    EXPECT_FALSE(bram.IsIn("Asleep"));
}

TEST_F(NightshiftTest, ADayBringsOtherBlocksAndYesterdaysLanternsAreGone) {
    mProgress.data[2] = {80, 80, 8};
    const RowRef<EventNightShiftQuestTable> yesterday = Today();
    Skip(kDay);
    EXPECT_NE(Today()->index, yesterday->index);
    // Filled again so that yesterday's claim fails for its old row and not for want of blocks;
    // today's claim for the same lantern then succeeds.
    mProgress.data[2] = {80, 80, 8};
    EXPECT_FALSE(Send(EventNightShiftQuestRewardMsg{0, yesterday}));
    EXPECT_TRUE(Take(0));
}

TEST_F(NightshiftTest, ManyLanternsAreRewardedOnce) {
    const RowRef<EventNightShiftTable> reward = kNightshiftRewards.Rewards()[0];
    // One lantern short of the reward, so the single lantern taken below tips the count.
    mProgress.data[0][1] = reward->requireCount - 1;
    EXPECT_FALSE(Send(EventNightShiftRewardMsg{reward}));
    mProgress.data[2] = {80, 0, 0};
    EXPECT_TRUE(Take(0));
    EXPECT_TRUE(IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::NIGHTSHIFT)));
    EXPECT_TRUE(Send(EventNightShiftRewardMsg{reward}));
    EXPECT_FALSE(Send(EventNightShiftRewardMsg{reward}));
    EXPECT_FALSE(IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::NIGHTSHIFT)));
}

} // namespace
} // namespace game
