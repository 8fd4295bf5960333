/*
 * Drives the monthly pass by messages and through its window, and compares gold, medals and taken
 * rewards in the save. The fixture logs in, sets the server time and adds medals; the tests then
 * move the clock or restart the save to see what survives. Reward rows are numbered by month and
 * level, so 301 is the first level of March and 401 the first of April. Owning the item
 * `attendanceId` opens the paid side.
 */
#include "game/events/battlepass/BattlePass.h"

#include "engine/ui/ScrollView.h"
#include "game/events/battlepass/UIWindowBattlePass.h"
#include "game/frame/LoginState.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "support/EventTest.h"

namespace game {
namespace {

/// In March, with 17 medals: two levels are complete, and the third has one of its eight.
class BattlePassTest : public EventTest {
protected:
    BattlePassTest() {
        LogIn(true);
        TimeManager::Instance()->SetRealServerTime(Now());
        // Medals come after the login because without a session they are not added: the last test
        // adds 3 and still counts 17.
        Save().AddPlayPassTicketItem(17);
    }

    static void LogIn(bool isLoggedIn) {
        LoginState::Set({.loggedIn = isLoggedIn, .hasSession = isLoggedIn, .userKey = 7});
    }
    UIWindowBattlePass& Open() {
        auto& window = *Windows().OpenModalWindow<UIWindowBattlePass>();
        Settle();
        return window;
    }
    /// Closes what shows the reward, too.
    void Take(const Component& window, std::string_view part) {
        Tap(window, part);
        Settle();
        // With no reward on show, going back would reach the pass window itself, which the tests
        // go on using.
        if (!Windows().FindUIWindow<UIRewardSinglePopUp>(Inactive::Skip)) return;
        PressBack();
        Settle();
    }
};

TEST_F(BattlePassTest, ReachedLevelsPayOnceOnEachSideAndTheGoldenOneOnlyItsBuyer) {
    UIWindowBattlePass& window = Open();
    const int64_t gold = Save().GetGoldCount();
    EXPECT_TRUE(PlayPassBadgeCheck());
    EXPECT_TRUE(Shows("1/8"));
    Take(window, "0/front/free/take");
    EXPECT_EQ(Save().GetGoldCount(), gold + 100);
    Take(window, "0/front/free/take");
    EXPECT_EQ(Save().GetGoldCount(), gold + 100);

    EXPECT_FALSE(Send(PlayPassRewardMsg{301, PassTrack::Paid})) << "not bought";
    EXPECT_FALSE(Send(PlayPassRewardMsg{303, PassTrack::Free})) << "not reached";
    EXPECT_FALSE(Send(PlayPassRewardMsg{401, PassTrack::Free})) << "next month's";
    Save().AddItem(Settings().attendanceId, 1);
    EXPECT_TRUE(Send(PlayPassRewardMsg{301, PassTrack::Paid}));
    EXPECT_FALSE(Send(PlayPassRewardMsg{301, PassTrack::Paid}));
    // The free reward of level 301 gave 100 and the paid one gives 300, which makes 400 above the
    // start.
    EXPECT_EQ(Save().GetGoldCount(), gold + 400);
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), gold + 400);
    EXPECT_FALSE(Send(PlayPassRewardMsg{301, PassTrack::Paid})) << "after a crash";
}

TEST_F(BattlePassTest, TheListBeginsWhereNoRewardWaitsAbove) {
    const auto isOfMarch = [](const RowRef<PlayPassTable>& level) { return level->month == 3; };
    const auto last = static_cast<int>(std::ranges::count_if(TableStore::Rows<PlayPassTable>(), isOfMarch));
    // `first` is the row expected at the top. With 9 levels reached and 4 free rewards taken, that
    // is row 4. Once the pass is bought, untaken golden rewards count too, so {9, 9, 0} goes back
    // to row 0. With everything taken the list rests at row 7, and near its end it can't scroll
    // beyond `last - 4`.
    const struct {
        int reached, freeTaken, goldenTaken;
        bool isBought;
        int first;
    } cases[] = {{9, 0, 0, false, 0}, {9, 4, 0, false, 4},
                 {9, 8, 0, false, 7}, {9, 9, 0, false, 7},
                 {9, 9, 0, true, 0},  {9, 2, 3, true, 2},
                 {9, 9, 9, true, 7},  {1, 0, 0, false, 0},
                 {0, 0, 0, true, 0},  {last, last - 2, 0, false, last - 4}};
    // A count of 3 gives 301, 302 and 303, and 0 gives an empty list.
    const auto takenUpTo = [](int count) {
        std::vector<int> rows;
        for (int level = 1; level <= count; ++level) rows.push_back(300 + level);
        return rows;
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        PlayPassCache& pass = Save().GameCache().userCache.playPass;
        pass.free = takenUpTo(each.freeTaken);
        pass.paid = takenUpTo(each.goldenTaken);
        // The cases share one save, so this adds the difference to the wanted stock. `isBought`
        // counts as 0 or 1: going from bought to not bought adds -1.
        Save().AddItem(Settings().attendanceId, each.isBought - Save().GetItemCount(Settings().attendanceId));
        // The same for medals: from the fixture's 17, nine levels take 72 - 17 = 55 more.
        Save().AddPlayPassTicketItem(8 * each.reached -
                                     static_cast<int>(Save().GetItemCount(Settings().playpassTicket)));
        const UIListView& levels = PartOf(Open(), "levels").Get<UIListView>();
        // The scroll offset divided by the height of a row is the number of rows above the top;
        // rounding absorbs float error.
        EXPECT_EQ(std::lround(levels.GetScrollView()->Object().Position().y / levels.TotalItemSize().y), each.first);
        PressBack();
        Settle();
    }
}

TEST_F(BattlePassTest, AnOpenWindowGoesOnWithTheNewMonthWhichBeginsFromNothing) {
    const int64_t march = Now();
    Save().AddItem(Settings().attendanceId, 1);
    EXPECT_TRUE(Send(PlayPassRewardMsg{301, PassTrack::Free}));
    const UIWindowBattlePass& window = Open();
    // The window stays open over the change of month, so a tick has to notice it without a new
    // opening.
    Skip(31 * kDay);
    TickFor(0.1f);
    EXPECT_EQ(TextOf(window, "title"), "Season 4");
    EXPECT_TRUE(Shows("0/8"));
    EXPECT_FALSE(Save().HasPaidPass());
    EXPECT_TRUE(Save().GetPlayPassList(PassTrack::Free).empty());
    EXPECT_FALSE(PlayPassBadgeCheck());

    TimeManager::Instance()->SetRealServerTime(march); // The clock ran ahead.
    TickFor(0.1f);
    EXPECT_EQ(TextOf(window, "title"), "Season 3");
}

TEST_F(BattlePassTest, AGoldenPassThatWasBoughtTwiceLastsForTwoMonths) {
    Save().AddItem(Settings().attendanceId, 2); // A parent may agree after the child has asked again.
    // A season uses up one pass, so two cover March and April, and May finds none.
    for (const bool isGolden : {true, true, false}) {
        EXPECT_TRUE(Save().PlayPassSeasonRefrsh());
        EXPECT_EQ(Save().HasPaidPass(), isGolden);
        Skip(31 * kDay);
    }
}

TEST_F(BattlePassTest, AMonthThatAClockHasEndedTooEarlyGoesOn) {
    Save().AddItem(Settings().attendanceId, 1);
    EXPECT_TRUE(Send(PlayPassRewardMsg{301, PassTrack::Paid}));
    const int64_t march = Now();
    // The clock jumps 400 days ahead and then returns. The restart after each step makes the March
    // state come back from the save and not from memory.
    for (const int64_t time : {march + 400 * kDay, march}) {
        TimeManager::Instance()->SetRealServerTime(time);
        EXPECT_TRUE(Save().PlayPassSeasonRefrsh());
        EXPECT_EQ(Save().HasPaidPass(), time == march);
        RestartSave();
    }
    EXPECT_EQ(Save().GetItemCount(Settings().playpassTicket), 17);
    EXPECT_FALSE(Send(PlayPassRewardMsg{301, PassTrack::Paid})) << "taken before";
    EXPECT_TRUE(Send(PlayPassRewardMsg{302, PassTrack::Paid}));
}

TEST_F(BattlePassTest, WithoutASessionItClosesAndKeepsWhatThePlayerHas) {
    LogIn(false);
    Skip(31 * kDay);
    auto* window = Windows().OpenModalWindow<UIWindowBattlePass>();
    // Both outcomes are accepted: no window at all, or one that has closed itself.
    EXPECT_TRUE(!window || window->IsClose());
    Save().AddPlayPassTicketItem(3);
    EXPECT_EQ(Save().GetItemCount(Settings().playpassTicket), 17);
}

} // namespace
} // namespace game
