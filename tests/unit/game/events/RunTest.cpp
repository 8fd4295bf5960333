/*
 * Clears stages and collects the goals they reach, first by message and then by tapping the popup.
 * Every goal taken lengthens a list in the progress record, which is what keeps it from being paid
 * again.
 */
#include "game/events/run/Run.h"
#include "game/events/run/UIEventRunPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "support/EventTest.h"

namespace game {
namespace {

using RunTest = EventTest;

TEST_F(RunTest, GoalsArePaidOnceEachAsTheirStagesAreReached) {
    const EventApiData& progress = StartEvent(LimitedEvent::RUN);
    const EventMasterData& master = *Save().GetEventMasterData(LimitedEvent::RUN);
    EXPECT_FALSE(IsShowEventAlarm(master));
    EXPECT_FALSE(Send(EventRunMsg{RunGoals()[0]})) << "stage 20 is not cleared";

    // Reaches the goals at stage 20 and the one after it, but not the third at 50.
    ClearStages(40);
    EXPECT_TRUE(IsShowEventAlarm(master));
    const int64_t gold = Save().GetGoldCount();
    const int64_t hammers = Save().GetItemCount(1011);
    auto& popup = OpenPopup<UIEventRunPopup>(LimitedEvent::RUN);
    for (const int goalsTaken : {1, 2}) {
        Tap(popup, "take");
        TickFor(1.5f);
        // The list is always one longer than the number of goals taken here: 2 after the first and
        // 3 after the second.
        EXPECT_EQ(progress.data[1].size(), 1U + goalsTaken);
        // Closes what the reward has opened, so the next tap reaches the popup's button, which by
        // then stands for the next goal.
        PressBack();
        Settle();
    }
    EXPECT_EQ(std::tuple(Save().GetGoldCount(), Save().GetItemCount(1011)), std::tuple(gold + 200, hammers + 1));
    EXPECT_TRUE(PartOf(popup, "ahead").IsActive()) << "the third goal is stage 50";
    EXPECT_FALSE(Send(EventRunMsg{RunGoals()[0]}));
    EXPECT_FALSE(IsShowEventAlarm(master));
}

} // namespace
} // namespace game
