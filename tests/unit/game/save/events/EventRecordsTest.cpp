/*
 * Checks how the progress of limited events begins, turns over with the day, gives way to the next
 * round and copes with missing lists. Progress is a list of number lists whose meaning depends on
 * the kind of event, so the expectations are written as whole lists. The tests mostly hold a
 * reference to the record inside the save, move the clock or call the save's refresh, and then
 * read the same record again.
 */
#include "game/save/events/EventProgress.h"
#include "support/EventTest.h"

namespace game {
namespace {

using Lists = std::vector<std::vector<int64_t>>;

class EventRecordsTest : public EventTest {
protected:
    // Asked anew on each call, so the result follows the clock when a test moves it.
    static int64_t DayEnd() { return TimeManager::Instance()->DayExprieLong(); }
};

TEST_F(EventRecordsTest, EachKindBeginsInItsWayAndANewDayTakesBackWhatIsOfTheDay) {
    constexpr int64_t kDayEnd = -1; ///< Stands for the end of the day that it is.
    struct Case {
        LimitedEvent kind;
        Lists begun;
        Lists played;
        Lists nextDay;
    };
    using enum LimitedEvent;
    // Each row gives the lists at the start, after some play and on the next day. With ROULETTE
    // {8, 3, 2, 9} becomes {0, 0, 1, 9}: the first three numbers return to their start, while the
    // last one and the list {5} stay. RUN and BOMB have nothing that belongs to a day.
    for (Case each : {
             Case{RUN, {{0}, {0}}, {{4}, {7}}, {{4}, {7}}},
             Case{BOMB, {{0}, {0}}, {{4}, {7}}, {{4}, {7}}},
             Case{WAKE, {{kDayEnd}, {}, {}}, {{kDayEnd}, {1}, {3}}, {{kDayEnd}, {}, {3}}},
             Case{ROULETTE,
                  {{kDayEnd}, {0, 0, 1, 0}, {}},
                  {{kDayEnd}, {8, 3, 2, 9}, {5}},
                  {{kDayEnd}, {0, 0, 1, 9}, {5}}},
             Case{MARBLE,
                  {{kDayEnd}, {0, 0, 0, 1, 0}, {}},
                  {{kDayEnd}, {1004, 8, 3, 5, 9}, {1}},
                  {{kDayEnd}, {1004, 0, 0, 1, 9}, {1}}},
             Case{FORTUNE, {{kDayEnd}, {0}}, {{kDayEnd}, {99}}, {{kDayEnd}, {0}}},
             Case{CAPSULE, {{kDayEnd}, {0, 0, 0}, {}}, {{kDayEnd}, {5, 2, 1}, {1001}}, {{kDayEnd}, {0, 0, 0}, {}}},
             Case{MAGICPOT, {{kDayEnd}, {0}, {0, 0, 0}}, {{kDayEnd}, {30}, {800, 2, 1}}, {{kDayEnd}, {30}, {0, 0, 0}}},
         }) {
        SCOPED_TRACE(EnumName(each.kind));
        // Works on a copy and fills in the day's end at the time of the call. The expectation
        // after Skip() therefore holds the new day's end, not the one from the start.
        const auto withDay = [](Lists lists) {
            if (lists[0][0] == kDayEnd) lists[0][0] = DayEnd();
            return lists;
        };
        EventApiData& progress = StartEvent(each.kind);
        EXPECT_EQ(progress.data, withDay(each.begun));
        progress.data = withDay(each.played);
        Save().ExpireDataRefresh();
        EXPECT_EQ(progress.data, withDay(each.played)) << "the same day";
        // No refresh is called after this, so moving the clock through Skip() has to bring it
        // about.
        Skip(kDay);
        EXPECT_EQ(progress.data, withDay(each.nextDay));
    }
}

TEST_F(EventRecordsTest, WhoeverSetsTheDateOnAndBackHasNoTurnOfTheDayTwice) {
    struct Case {
        LimitedEvent kind;
        Lists spent;
    };
    // A new ROULETTE day has a 1 in third place, so four zeros tell a spent day from a fresh one.
    for (const auto& [kind, spent] : {Case{LimitedEvent::ROULETTE, {{0}, {0, 0, 0, 0}, {}}},
                                      {LimitedEvent::BINGO, {{0}, std::vector<int64_t>(9, 3), {1}, {1}}}}) {
        SCOPED_TRACE(EnumName(kind));
        EventApiData& progress = StartEvent(kind);
        const auto spend = [&] {
            // Starts at 1 because list 0 holds the day's end for ROULETTE. The first list of each
            // row above is only a placeholder.
            for (size_t list = 1; list < spent.size(); ++list) progress.data[list] = spent[list];
            Save().SetEventData(progress);
        };
        spend();
        const Lists today = progress.data;
        // Day 4 is visited twice, so the way back is also tried after a date that was already
        // used.
        for (const int days : {1, 4, 4}) {
            // The date is set first because the next line reads Now() to move the server time to
            // the same moment.
            SetDate(Now() + days * kDay);
            TimeManager::Instance()->SetRealServerTime(Now());
            Tick();
            Save().ExpireDataRefresh();
            EXPECT_NE(progress.data, today) << days;
            spend();
            SetDate(Now() - days * kDay);
            TimeManager::Instance()->SetRealServerTime(Now());
            Tick();
            Save().ExpireDataRefresh();
            // Back on the first date the spent numbers must return, not a fresh set.
            EXPECT_EQ(progress.data[1], today[1]) << days;
            if (kind == LimitedEvent::BINGO) EXPECT_EQ(progress.data, today) << days;
        }
    }
}

TEST_F(EventRecordsTest, TheNextRoundOfAnEventBeginsAnewAndAnAnnouncedOneWaits) {
    StartEvent(LimitedEvent::RUN).data = {{1}, {2}};
    auto& masters = Save().GameCache().eventCache.eventMasterDatas;
    // A copy, because push_back() may move the vector's elements. For the same reason masters[0]
    // is looked up by index each time.
    EventMasterData next = masters[0];
    next.id = 99;
    next.begin = masters[0].end;
    next.end = next.begin + 7 * kDay;
    masters.push_back(next);
    Save().CheckEventData();
    EXPECT_EQ(Save().GetEventData(masters[0].id)->data, (Lists{{1}, {2}})) << "the next has not taken its place";
    EXPECT_FALSE(Save().GetEventData(99));

    // Passes the end of the first round, where the second one begins.
    Skip(6 * kDay);
    EXPECT_EQ(Save().IsOpenedEvent(LimitedEvent::RUN), 99);
    EXPECT_EQ(Save().GetEventData(99)->data, (Lists{{0}, {0}}));
    EXPECT_EQ(Save().GetEventData(masters[0].id)->data, (Lists{{1}, {2}})) << "the clock may be wrong";

    next.id = 100;
    next.begin = next.end;
    next.end = next.begin + 7 * kDay;
    masters.push_back(next);
    Skip(7 * kDay);
    EXPECT_TRUE(Save().GetEventData(100));
    // Rounds 99 and 100 and the first one make three, so one record has been dropped by now.
    EXPECT_EQ(Save().GameCache().eventCache.events.size(), 2U);
}

TEST_F(EventRecordsTest, OfTwoOpenEventsOfAKindTheFirstKeepsItsProgress) {
    StartEvent(LimitedEvent::RUN).data = {{1}, {2}};
    auto& masters = Save().GameCache().eventCache.eventMasterDatas;
    EventMasterData second = masters[0];
    second.id = 99;
    masters.push_back(second);
    // Twice, because the second check meets the records that the first one left behind.
    for (int entry = 0; entry < 2; ++entry) Save().CheckEventData();
    ASSERT_TRUE(Save().GetEventData(masters[0].id));
    EXPECT_EQ(Save().GetEventData(masters[0].id)->data, (Lists{{1}, {2}}));
}

TEST_F(EventRecordsTest, AProgressThatLostItsListsIsWholeAtOnce) {
    EventApiData& progress = StartEvent(LimitedEvent::NIGHTSHIFT);
    // Empties the lists but leaves the record in place, so the check has to repair it and not
    // merely create a missing one.
    const Lists lists = std::exchange(progress.data, {});
    const int quests = std::exchange(progress.last, 0);
    Save().CheckEventData();
    EXPECT_EQ(progress.data, lists);
    EXPECT_EQ(progress.last, quests);
}

TEST_F(EventRecordsTest, WhatAProgressLacksReadsAsNothingAndOnlyGrowsWhereItMay) {
    EventApiData progress{.data = {{1, 2}, {}}};
    // Position 2 is one past the end of {1, 2} and list 7 doesn't exist. Neither write may stretch
    // the data.
    SetEventDataValue(progress, 0, 2, 9);
    SetEventDataValue(progress, 7, 0, 9);
    AddEventDataValue(progress, 7, 9);
    EXPECT_EQ(progress.data, (Lists{{1, 2}, {}}));
    EXPECT_EQ(GetEventValue(progress, 0, 5) + GetEventValue(progress, 5, 0), 0);
    AddEventDataValue(progress, 1, 9);
    // List 3 is set while there are only two, so an empty list 2 has to appear in between.
    SetEventFirstArryValueList(progress, 3, std::vector<int64_t>{4});
    EXPECT_EQ(progress.data, (Lists{{1, 2}, {9}, {}, {4}}));
}

} // namespace
} // namespace game
