/*
 * Opens the daily-gift window under a moving clock and checks what the save holds while the window
 * is still playing. One test walks through eight days, restarting the save after an opening,
 * opening again and then skipping a day. The other follows the animation second by second and then
 * looks at other weeks.
 */
#include "game/events/attendance/Attendance.h"
#include "game/events/attendance/UIWindowAttendance.h"
#include "game/scenes/Messages.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

class AttendanceTest : public EventTest {
protected:
    static UIWindowAttendance& Open() { return *Windows().OpenModalWindow<UIWindowAttendance>(); }
    static bool IsTicked(const Component& window, int day) {
        return PartOf(window, fmt::format("day_{}/check", day)).IsActive();
    }
};

TEST_F(AttendanceTest, EachDayBringsTheNextGiftOnceEvenIfTheGameCrashesRightAfter) {
    constexpr std::pair<int, int> kGifts[] = {{10, 100}, {1001, 1}, {8, 2},  {1011, 1},
                                              {6, 3},    {2001, 1}, {6, 10}, {10, 100}};
    for (const auto& [item, count] : kGifts) {
        // Read again for each gift because items recur: item 6 comes as 3 and later as 10, and
        // item 10 comes on the first and the eighth day.
        const int64_t before = Save().GetItemCount(item);
        Open();
        // The test lets no time pass before this restart, so the opening itself must have saved
        // the gift.
        RestartSave();
        EXPECT_EQ(Save().GetItemCount(item), before + count) << item;
        Windows().FindUIWindow<UIWindowAttendance>(Inactive::Skip)->Close();
        Settle();

        Open().Close();
        EXPECT_FALSE(Send(AttendRewardMsg{static_cast<int16_t>(Save().GetLoginRewardIndex())}));
        EXPECT_EQ(Save().GetItemCount(item), before + count) << "a second opening on one day, item " << item;
        Settle();
        Skip(kDay);
    }
    EXPECT_EQ(Save().GetLoginRewardIndex(), 10008);
}

TEST_F(AttendanceTest, ThePresentBurstsBeforeTheGiftIsShownAndOtherWeeksAreATapAway) {
    // Eight gifts are taken, so a day later the window shows the second week with its second day
    // due.
    Save().SetLoginReward(10008);
    Skip(kDay);
    UIWindowAttendance& window = Open();
    const SceneObject& present = PartOf(window, "day_2/present");
    TickFor(0.5f);
    EXPECT_TRUE(UIUtils::GetClickLock());
    EXPECT_TRUE(present.IsActive());
    TickFor(0.3f);
    EXPECT_FALSE(present.IsActive());
    TickFor(0.7f);
    EXPECT_FALSE(UIUtils::GetClickLock());
    PressBack();
    Settle();
    EXPECT_FALSE(Windows().FindUIWindow<UIRewardSinglePopUp>(Inactive::Skip));
    EXPECT_EQ(std::tuple(IsTicked(window, 1), IsTicked(window, 2), IsTicked(window, 3)), std::tuple(true, true, false));
    Tap(window, "week_1");
    Settle();
    EXPECT_TRUE(IsTicked(window, 7));
    Tap(window, "week_3");
    Settle();
    EXPECT_FALSE(IsTicked(window, 1));
}

} // namespace
} // namespace game
