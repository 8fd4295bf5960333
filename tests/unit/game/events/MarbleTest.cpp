/*
 * Exercises the marble board on two levels. WalkFrom is called directly on small hand-made boards,
 * while the fixture's tests start the event and drive it by popup taps or EventMarbleMsg.
 * StartEvent hands out a reference to the live progress record, so a test can put the marble on a
 * chosen cell and read the outcome from the same record. What a throw brings must be in the save
 * before any animation is over.
 */
#include "game/events/marble/Marble.h"
#include "game/events/EventMilestones.h"
#include "game/events/marble/MarbleWalk.h"
#include "game/events/marble/UIEventMarblePopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace MarbleProgress;
using enum MarbleBoardCellType;

TEST(MarbleWalkTest, ArrowsLeadOnAndOnlyTheWayForwardsCountsLaps) {
    RowList<EventMarbleBoard> board;
    for (const auto& [type, parameter] : {std::pair{START, 0}, {NORMAL, 0}, {BACK, -3}, {NORMAL, 0}, {FORWARD, 2}})
        board.push_back(MakeRow<EventMarbleBoard>(EventMarbleBoard{.cellType = type, .parameter = parameter}));
    struct Case {
        int position, thrown;
        std::vector<int> legs;
        int rests, laps;
    };
    // The board has five cells, counted from 0. From 3 a throw of 1 lands on 4, whose arrow adds
    // 2: 6 wraps to 1 and makes a lap. From 1 a throw of 1 lands on 2, goes back 3 over the start
    // to 4, then forward 2 to 1, still with one lap.
    for (const Case& each : {Case{0, 1, {1}, 1, 0},
                             {3, 3, {3}, 1, 1},
                             {3, 1, {1, 2}, 1, 1},        // The arrow leads over the start.
                             {1, 1, {1, -3, 2}, 1, 1}}) { // Back over the start takes no lap away.
        const MarbleWalk walk = WalkFrom(board, each.position, each.thrown);
        EXPECT_EQ(std::tuple(walk.legs, walk.position, walk.laps), std::tuple(each.legs, each.rests, each.laps))
            << each.position << " + " << each.thrown;
    }

    // Cell 0 sends the marble to 1 and cell 1 sends it back to 0, so following arrows without a
    // limit would never return.
    board = {MakeRow<EventMarbleBoard>(EventMarbleBoard{.cellType = FORWARD, .parameter = 1}),
             MakeRow<EventMarbleBoard>(EventMarbleBoard{.cellType = BACK, .parameter = -1})};
    EXPECT_LE(WalkFrom(board, 0, 1).legs.size(), 3) << "arrows that point at each other end somewhere";
}

class MarbleTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::MARBLE);
};

TEST_F(MarbleTest, AThrowIsSettledBeforeTheDieRollsAndLumiEndsWhereTheSaveSays) {
    auto& popup = OpenPopup<UIEventMarblePopup>(LimitedEvent::MARBLE);
    Tap(popup, "roll");
    TickFor(0.2f);
    EXPECT_TRUE(UIUtils::GetClickLock());
    // The throw is already counted while the lock still holds back taps.
    EXPECT_EQ(kThrows.Of(mProgress), 1);
    const int position = MarblePosition(MarbleBoard(), mProgress);
    EXPECT_NE(position, 0);

    TickFor(8);
    EXPECT_FALSE(UIUtils::GetClickLock());
    const float lumi = PartOf(popup, "lumi").WorldPosition().x;
    // Positions count from 0 and the cells' names from 1, so position 3 is cell_4.
    EXPECT_FLOAT_EQ(lumi, PartOf(popup, fmt::format("cell_{}", position + 1)).WorldPosition().x);
}

TEST_F(MarbleTest, ACellThatHoldsADieGivesItAndWithoutOneNobodyThrows) {
    kCell.Set(mProgress, 1006);
    EXPECT_TRUE(Send(EventMarbleMsg{1}));
    // The event starts with one die: the throw spends it and cell 1007 gives one back. The second
    // throw spends that one, so the third is refused and must pay no gold.
    EXPECT_EQ(std::tuple(kCell.Of(mProgress), kDiceLeft.Of(mProgress)), std::tuple(1007, 1));

    const int64_t gold = Save().GetGoldCount();
    EXPECT_TRUE(Send(EventMarbleMsg{1}));
    EXPECT_EQ(Save().GetGoldCount(), gold + 50);
    EXPECT_FALSE(Send(EventMarbleMsg{1}));
    EXPECT_EQ(std::tuple(Save().GetGoldCount(), kDiceLeft.Of(mProgress)), std::tuple(gold + 50, 0));
}

TEST_F(MarbleTest, AThrowOutlivesACrash) {
    const int64_t gold = Save().GetGoldCount();
    // Copied before the restart, because the record has to be looked up again in the reloaded save
    // rather than through mProgress.
    const int64_t event = mProgress.eventId;
    EXPECT_TRUE(Send(EventMarbleMsg{1}));
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), gold + 50);
    ASSERT_TRUE(Save().GetEventData(event));
    EXPECT_EQ(kDiceLeft.Of(*Save().GetEventData(event)), 0);
}

TEST_F(MarbleTest, LapsAreRewardedOnce) {
    // Two steps from here finish the first lap, which is counted in last. The reward is refused
    // before that, and the alarm lasts only until it is taken.
    kCell.Set(mProgress, 1016);
    EXPECT_FALSE(Send(EventMarbleRewardMsg{kMarbleRewards.Rewards()[0]}));
    EXPECT_TRUE(Send(EventMarbleMsg{2}));
    EXPECT_EQ(mProgress.last, 1);
    EXPECT_TRUE(IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::MARBLE)));
    EXPECT_TRUE(Send(EventMarbleRewardMsg{kMarbleRewards.Rewards()[0]}));
    EXPECT_FALSE(Send(EventMarbleRewardMsg{kMarbleRewards.Rewards()[0]}));
    EXPECT_FALSE(IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::MARBLE)));
}

} // namespace
} // namespace game
