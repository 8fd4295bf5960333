/*
 * Checks when a day, week or month of the game ends, for any mix of device clock, server clock and
 * time zone. The device's date and offset are pretended, the server's time is handed in, and
 * StartTime() then works out the ends. Ticks let the manager notice a midnight and raise its
 * event. Stored ends are judged again later under other clocks or in other zones, as a save would
 * be.
 */
#include "game/frame/TimeManager.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/frame/LoginState.h"
#include "server/TimeZones.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using namespace std::chrono;
using namespace std::chrono_literals;

constexpr int64_t kHour = 3600;

// Counts the day changes. Tests read or reset the number to see how many events a span of ticks
// brought.
struct DayCounter : Referable {
    void Count() { ++days; }

    int days = 0;
};

class TimeManagerTest : public EngineTest {
protected:
    static TimeManager& Times() { return *TimeManager::Instance(); }
    // The pretended clock runs on with the ticks from this moment.
    static void SetDate(DateTime utc) { Clock::Get().PretendUtc(UIUtils::GetUnixTimestampMilliseconds(utc)); }
    /// The device is there, with the offset of its date.
    static void SetPlace(const std::string& zone) {
        // The offset depends on the date, so SetDate() must come first. A zone that is not known
        // makes value() throw.
        const int64_t gap = server::TimeGapOf(zone, TimeManager::DeviceTime()).value();
        ASSERT_TRUE(Device::Get().Override("timeZone", zone));
        ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", std::to_string(gap)));
    }
};

TEST_F(TimeManagerTest, DayWeekAndMonthEndByTheLocalDate) {
    struct Case {
        DateTime utc;
        int64_t gap;
        std::array<int, 3> ends;
    };
    // In the first case 14:59 UTC is 23:59 on Sunday 31 January, so day, week and month all end on
    // 1 February. One minute later it is Monday, and the ends move to 2 February, 8 February and 1
    // March. The last case lies beyond 2038, where seconds no longer fit into 32 signed bits.
    for (const Case& each : {
             Case{sys_days(2027y / 1 / 31) + 14h + 59min, 9 * kHour, {2027'02'01, 2027'02'01, 2027'02'01}}, // Sunday
             Case{sys_days(2027y / 1 / 31) + 15h, 9 * kHour, {2027'02'02, 2027'02'08, 2027'03'01}},         // Monday
             Case{sys_days(2027y / 1 / 31) + 2h, -5 * kHour, {2027'01'31, 2027'02'01, 2027'02'01}},         // Saturday
             Case{sys_days(2040y / 12 / 15), 0, {2040'12'16, 2040'12'17, 2041'01'01}},
         }) {
        SetDate(each.utc);
        Times().StartTime({"somewhere", each.gap});
        EXPECT_EQ((std::array{Times().DayExpire(), Times().WeekExpire(), Times().MonthExpire()}), each.ends);
        // The date is first read as if it were UTC. Taking off the gap gives the true moment of
        // the local midnight.
        const int64_t localMidnight = UIUtils::GetUnixTimestamp(UIUtils::GetDateTimeFromIntDate(each.ends[0]));
        EXPECT_EQ(Times().DayExprieLong(), localMidnight - each.gap);
    }
}

TEST_F(TimeManagerTest, ADayChangeComesOnceHoweverManyMidnightsHavePassed) {
    DayCounter counter;
    Times().AddTimeEvent<EventTimeDayChange, &DayCounter::Count>(counter);
    // 15:00 UTC is midnight in Seoul, so the test starts two seconds before it.
    SetDate(sys_days(2027y / 1 / 31) + 15h - 2s);
    Tick();
    Times().StartTime({"Asia/Seoul", 9 * kHour});
    const DateTime before = Times().GetLocalTime();
    TickFor(1.5f);
    EXPECT_EQ(counter.days, 0);
    // Local time moves in whole seconds: 1.5 seconds passed, and one is seen.
    EXPECT_EQ(Times().GetLocalTime() - before, 1s);
    TickFor(1);
    EXPECT_EQ(counter.days, 1);

    // The jump skips several midnights and the next goes back a year. Each brings one event, which
    // makes three.
    SetDate(sys_days(2027y / 2 / 4));
    Tick(3);
    SetDate(sys_days(2026y / 2 / 4));
    Tick(3);
    EXPECT_EQ(counter.days, 3);
    EXPECT_EQ(Times().DayExpire(), 2026'02'05) << "a clock that ran ahead leaves no day that lasts for a year";

    // The first server answer raises one event even though it agrees with the device. The second
    // raises none.
    for (int answer = 0; answer < 2; ++answer) {
        Times().SetRealServerTime(Times().DeviceTime());
        Tick(3);
        EXPECT_EQ(counter.days, 4) << "stored days may turn out to be over, but only once";
    }

    const int64_t midnight = Times().DayExprieLong();
    // The first answer is exactly midnight and ends the day. The second puts the clock three
    // seconds before the same midnight, which the ticks then pass again without another event.
    for (const int late : {0, -3}) {
        Times().SetRealServerTime(midnight + late);
        TickFor(5);
        EXPECT_EQ(counter.days, 5) << "an answer that was long on its way ends no day twice";
    }
}

TEST_F(TimeManagerTest, WhatASaveKeepsIsOverWhenItsEndHasComeOrOnlyAWrongClockCanHaveNamedIt) {
    struct Case {
        int clockRanAhead; ///< Days, when the ends were stored.
        const char* over;
        const char* overByServersClock;
    };
    const DateTime wednesday = sys_days(2027y / 3 / 17) + 12h;
    // A server time of 0 stands for no answer, so the device clock decides. StartTime() comes
    // last, when both clocks are set.
    const auto setClocks = [](DateTime device, int64_t server) {
        SetDate(device);
        Times().SetRealServerTime(server);
        Times().StartTime({"Asia/Seoul", 9 * kHour});
    };
    // On Wednesday 17 March, ends stored ten days earlier belong to the week before but to the
    // same month, and those from 40 days earlier to February. An end stored one day ahead keeps
    // its day but not its wait. From 400 days ahead, the day, week and month count as over only
    // once the server has told the time.
    for (const Case& each : {
             Case{0, "", ""},
             Case{-1, "day date wait ", "day date wait "},
             Case{-10, "day date week wait ", "day date week wait "},
             Case{-40, "day date week month wait ", "day date week month wait "},
             Case{1, "wait ", "wait "}, // Nobody gets tomorrow's gifts twice.
             Case{400, "wait ", "day date week month wait "},
         }) {
        setClocks(wednesday + days(each.clockRanAhead), 0);
        // The ends are captured as values while the first clock is in force, like a save that is
        // loaded later.
        const auto findOver = [day = Times().DayExprieLong(), date = Times().DayExpire(), week = Times().WeekExpire(),
                               month = Times().MonthExpire(), wait = Times().Now() + kHour] {
            std::string over;
            if (Times().IsDayExpireOver(day)) over += "day ";
            if (Times().IsDateOver(date)) over += "date ";
            if (Times().IsWeekOver(week)) over += "week ";
            if (Times().IsMonthOver(month)) over += "month ";
            // The second argument is the longest wait possible. Stored a day ahead, the end is 25
            // hours away, more than the one hour allowed, so nothing is left to wait for.
            if (Times().SecondsLeft(wait, kHour) == 0) over += "wait ";
            return over;
        };
        setClocks(wednesday, 0);
        EXPECT_EQ(findOver(), each.over) << each.clockRanAhead;
        // With a server answer, a device clock 400 days off in either direction must change
        // nothing.
        for (const int wrong : {0, 400, -400}) {
            setClocks(wednesday + days(wrong), UIUtils::GetUnixTimestamp(wednesday));
            EXPECT_EQ(findOver(), each.overByServersClock) << each.clockRanAhead << ", now " << wrong;
        }
    }
}

TEST_F(TimeManagerTest, ThroughBothChangesOfTheClocksEachDayEndsAtItsOwnMidnight) {
    DayCounter counter;
    Times().AddTimeEvent<EventTimeDayChange, &DayCounter::Count>(counter);
    // In Chile the clocks change at midnight.
    for (const std::string zone : {"Europe/Berlin", "America/Santiago"}) {
        // Berlin changes its clocks on the first and last of these dates, Santiago on the two
        // between. Each zone also runs through the dates of the other, as ordinary days.
        for (const sys_days change : {2027y / 3 / 28, 2027y / 4 / 4, 2027y / 9 / 5, 2027y / 10 / 31}) {
            SetDate(change - 30h);
            SetPlace(zone);
            // Given no zone, the manager goes by the place of the device.
            Times().StartTime({});
            int localDay = 0;
            int64_t storedEnd = Times().DayExprieLong();
            counter.days = 0;
            // The walk goes from 30 hours before the date to 42 hours after it, so it crosses the
            // midnights on both sides.
            for (minutes passed{0}; passed < 72h; passed += 5min) {
                SetDate(change - 30h + passed);
                // The offset may have changed since the last step and must be set again for the
                // new date.
                SetPlace(zone);
                Tick();
                // The expected local date comes straight from the zone rules, independent of the
                // manager's own day end.
                const int day = UIUtils::DateConvertIntTime(
                    UIUtils::GetUnixTime(Times().Now() + *server::TimeGapOf(zone, Times().Now())));
                // The exchange stands on the left so that it runs at each step. The first step
                // would always look like a new day and is left out.
                const bool isNewDay = std::exchange(localDay, day) != day && passed > 0min;
                // The count is reset as it is compared: exactly one event at a new day, none at
                // other steps.
                ASSERT_EQ(std::exchange(counter.days, 0), isNewDay) << zone << " " << day;
                ASSERT_EQ(Times().IsDayExpireOver(storedEnd), isNewDay) << zone << " " << day;
                // The stored end is renewed only after it was found to be over, as a game does
                // with a daily gift.
                if (isNewDay) storedEnd = Times().DayExprieLong();
            }
        }
    }
}

TEST_F(TimeManagerTest, AWrongDateBringsNoOtherSeasonsMidnight) {
    // 03:10 UTC is ten past midnight in Santiago at its summer offset of -3 hours.
    const DateTime summer = sys_days(2027y / 3 / 6) + 3h + 10min;
    SetDate(summer);
    SetPlace("America/Santiago");
    Times().SetRealServerTime(UIUtils::GetUnixTimestamp(summer));
    Times().StartTime({});
    const int64_t midnight = Times().DayExprieLong();
    // The device now claims 19 April, when the offset is -4 hours. Used for the server's moment in
    // March, it would give 23:10 of the day before, and the day would end at the wrong midnight.
    SetDate(summer + days(44));
    SetPlace("America/Santiago");
    Times().StartTime(Times().Zone());
    EXPECT_EQ(Times().DayExprieLong(), midnight);
}

TEST_F(TimeManagerTest, AStoredDayIsReadByItsDateWhereverItsEndWasNamed) {
    struct Case {
        const char* from;
        const char* to;
        hours at;          ///< UTC, on 17 March.
        bool isAnotherDay; ///< There it is the next one already.
    };
    // At 16:00 UTC it is 17 March in Lisbon but 01:00 on the 18th in Tokyo: the day is over there,
    // though Lisbon's midnight has not come. From Seoul at 23:00 UTC the date goes back from the
    // 18th to the 17th, and the stored day still holds.
    for (const Case& each : {Case{"Europe/Lisbon", "America/New_York", 12h, false},
                             {"Europe/Lisbon", "America/New_York", 23h, false},
                             {"Europe/Lisbon", "Asia/Tokyo", 12h, false},
                             {"Europe/Lisbon", "Asia/Tokyo", 16h, true},
                             {"America/Los_Angeles", "Asia/Seoul", 23h, true},
                             {"Asia/Seoul", "America/Los_Angeles", 9h, false},
                             {"Asia/Seoul", "America/Los_Angeles", 23h, false},
                             {"Pacific/Honolulu", "Pacific/Auckland", 20h, true},
                             {"Pacific/Auckland", "Pacific/Honolulu", 20h, false}}) {
        SCOPED_TRACE(fmt::format("{} to {} at {}", each.from, each.to, each.at.count()));
        SetDate(sys_days(2027y / 3 / 17) + each.at);
        SetPlace(each.from);
        Times().StartTime({});
        // Two forms of the same end are kept, a moment and a local date, and both must give the
        // same verdict after the journey.
        const int64_t end = Times().DayExprieLong();
        const int date = Times().DayExpire();
        SetPlace(each.to);
        ASSERT_TRUE(Times().SetTimeZone(each.to));
        EXPECT_EQ(Times().IsDayExpireOver(end), each.isAnotherDay);
        EXPECT_EQ(Times().IsDateOver(date), each.isAnotherDay);
        // So does another device, which knows of no journey.
        Times().StartTime({});
        EXPECT_EQ(Times().IsDayExpireOver(end), each.isAnotherDay);
    }
}

TEST_F(TimeManagerTest, TheZoneChangesAtMostOnceAWeek) {
    const DateTime start = sys_days(2027y / 3 / 1);
    SetDate(start);
    Times().StartTime({});
    EXPECT_FALSE(Times().SetTimeZone("UTC"));
    ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "3600"));
    EXPECT_TRUE(Times().SetTimeZone("Europe/Paris"));
    EXPECT_EQ(Times().GetTimeGap(), 3600);
    // One second short of seven days is refused, and exactly seven days is enough.
    SetDate(start + days(7) - 1s);
    EXPECT_FALSE(Times().SetTimeZone("Europe/Rome"));
    SetDate(start + days(7));
    EXPECT_TRUE(Times().SetTimeZone("Europe/Rome"));
    // The last change now lies in the future. Waiting for it would lock the zone for more than a
    // year.
    SetDate(start - days(400));
    EXPECT_TRUE(Times().SetTimeZone("Europe/Oslo")) << "the clock had run ahead";
}

TEST_F(TimeManagerTest, TheServersClockRunsOnWhateverTheDeviceIsSetTo) {
    SetDate(sys_days(2027y / 3 / 1));
    // Zero means that no server answer has come yet.
    EXPECT_EQ(TimeManager::ServerTimeWithoutLogin(), 0);
    Times().SetRealServerTime(5000);
    Times().StopTime();
    // Neither the stopped game time nor the new device date may touch the server's clock. 3.9
    // seconds add 3, as parts of a second are cut.
    SetDate(sys_days(2020y / 3 / 1));
    TickFor(3.9f);
    EXPECT_EQ(TimeManager::ServerTimeWithoutLogin(), 5003);
    // The plain call gives 0 until the player is logged in, although the time is known.
    EXPECT_EQ(TimeManager::ServerTime(), 0);
    LoginState::Set({.loggedIn = true});
    EXPECT_EQ(TimeManager::ServerTime(), 5003);

    EXPECT_EQ(Clock::Get().TimeScale(), 0);
    Times().ResetTimeScale();
    EXPECT_EQ(Clock::Get().TimeScale(), 1);
}

} // namespace
} // namespace game
