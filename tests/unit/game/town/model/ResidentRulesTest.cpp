/*
 * Checks the arithmetic behind a resident's life: how likely hunger and sleepiness are, and what
 * passing time does to one record. Both tests walk through a list of cases. The time test changes
 * the record in place, while the returned LivedTicks tells whether a tick was lived and whether
 * illness came.
 */
#include "game/town/model/ResidentRules.h"

#include "game/protocol/PlayerRecords.h"
#include "game/tables/rows/TownRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

// Rates from the two ends, so that no case depends on luck.
constexpr int kNever = 0;
constexpr int kAlways = 9999;

/// A tick takes a minute, and a sick resident gains 5 less.
class ResidentRulesTest : public TablesTest {
protected:
    ResidentRulesTest() {
        AddTable("config_FE.csv", "index,keyword,value\n1,verirodEventUpdateTime,60\n");
        AddTable("debuff_table.csv", "index,typeDebuff,descHappyPerTic\n1,Sick,5\n2,Sad,10\n");
        Load();
    }
};

// With nothing missing, the control is simply taken off: 100 - 20 = 80. Lacking 2 of 6 adds 50 but
// lacking 5 adds 500, so 100 + 500 - 20 = 580: the extra grows faster than the gap.
TEST_F(ResidentRulesTest, AShortageMakesAnAilmentMoreLikelyAndABuildingLess) {
    struct Case {
        int ownRate, needed, present, control, expected;
    };
    for (const auto& [ownRate, needed, present, control, expected] : std::vector<Case>{
             {100, 6, 1, 20, 580},
             {100, 6, 6, 20, 80},
             {100, 6, 4, 0, 150},
             {100, 0, 1, 5000, 10}, // It can't be ruled out,
             {0, 6, 1, 0, 0},       // unless the kind never has it.
         }) {
        EXPECT_EQ(CaculateHungerRate({.hungerRate = ownRate},
                                     {.food = present, .foodNeeded = needed, .hungerControl = control}),
                  expected);
        EXPECT_EQ(CaculateSleepyRate({.sleepyRate = ownRate},
                                     {.housing = present, .housingNeeded = needed, .sleepyControl = control}),
                  expected);
    }
}

TEST_F(ResidentRulesTest, TicksFillItsHappinessAndThenWait) {
    constexpr int64_t kNow = 1'000'000;
    constexpr int kSick = 1;
    struct Case {
        std::string_view name;
        int sickRate;
        PimData before;
        PimData after;
        bool hasTicked = true;
    };
    // Whole minutes are counted from e and the rest is kept: 181 seconds are three ticks, so p
    // goes from 50 to 65 and e ends at kNow - 1. Exactly 60 seconds aren't enough yet. When the
    // resident is full, ill or can't gain, e goes to kNow, so idle time isn't saved up.
    for (const Case& each : std::vector<Case>{
             {"four ticks fill it", kNever, {.p = 80, .e = kNow - 600}, {.p = 100, .e = kNow}},
             {"three are due", kNever, {.p = 50, .e = kNow - 181}, {.p = 65, .e = kNow - 1}},
             {"one is due in this second", kNever, {.p = 50, .e = kNow - 60}, {.p = 50, .e = kNow - 60}, false},
             {"away since 1970", kNever, {.p = 0, .e = 0}, {.p = 100, .e = kNow}},
             {"the clock was set back", kNever, {.p = 50, .e = kNow + 9999}, {.p = 50, .e = kNow}, false},
             {"its gold waits", kNever, {.p = 100, .e = kNow - 600}, {.p = 100, .e = kNow}, false},
             {"falls ill at once", kAlways, {.p = 50, .e = kNow - 600}, {.s = kSick, .p = 55, .e = kNow}},
             {"was cured lately",
              kAlways,
              {.p = 50, .e = kNow - 61, .d = kNow + 1},
              {.p = 55, .e = kNow - 1, .d = kNow + 1}},
             {"too ill to gain",
              kNever,
              {.s = kSick, .p = 50, .e = kNow - 600},
              {.s = kSick, .p = 50, .e = kNow},
              false},
         }) {
        PimData resident = each.before;
        const VeriRodTable kind{.maxHappy = 100, .happyPerTic = 5, .sickRate = each.sickRate};
        const LivedTicks lived = IsTickDue(resident, kNow) ? LiveThroughTicks(resident, kind, {}, kNow) : LivedTicks();
        EXPECT_EQ(resident, each.after) << each.name;
        EXPECT_EQ(lived.any, each.hasTicked) << each.name;
        // Being ill before and after is no new illness, so only a change of s counts.
        EXPECT_EQ(lived.fellIll, each.before.s != each.after.s) << each.name;
    }
}

} // namespace
} // namespace game
