/*
 * Works out how a resident's happiness grows and when an ailment strikes, from its record, its row
 * and the town's comfort. LiveThroughTicks replays the ticks since e one by one: each adds
 * happiness and may draw an ailment, which lowers the gain of the ticks after it. The record is
 * changed in place, and saving it is left to the caller.
 */
#include "game/town/model/ResidentRules.h"

#include "engine/core/Random.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/Settings.h"
#include "game/tables/rows/TownRows.h"

#include <limits>

namespace game {
namespace {

constexpr int kLeastRate = 10;
constexpr int kCertain = 10000;
// The field p can't hold more, so a higher maxHappy is cut to this; otherwise it could never be
// reached.
constexpr int kMostHappiness = std::numeric_limits<decltype(PimData::p)>::max();

// An own rate of 100 with 30 needed, 20 present and a control of 40 gives 1.5 * 100 - 40 = 110.
// Control can't push it below 10, but an own rate under 1 rules the ailment out.
int Rate(int ownRate, int needed, int present, int control) {
    if (ownRate < 1) return 0;
    const float shortage = needed > present ? static_cast<float>(needed) / static_cast<float>(present) : 1;
    return std::max(kLeastRate, static_cast<int>(shortage * static_cast<float>(ownRate)) - control);
}

bool Strikes(int rate) {
    return rate > 0 && rate >= Chance::Get().Rules().Range(0, kCertain);
}

int HappinessLostTo(int ailment) {
    if (ailment == 0) return 0;
    const auto row = TownTables::GetVeriRodDebuffTablebyDebuffType(static_cast<VeriRodDebuffStateType>(ailment));
    return row ? row->descHappyPerTic : 0;
}

int SecondsPerTick() {
    return std::max(Settings().verirodEventUpdateTime, 1);
}

} // namespace

int CaculateHungerRate(const VeriRodTable& kind, const TownComfort& comfort) {
    return Rate(kind.hungerRate, comfort.foodNeeded, comfort.food, comfort.hungerControl);
}

int CaculateSleepyRate(const VeriRodTable& kind, const TownComfort& comfort) {
    return Rate(kind.sleepyRate, comfort.housingNeeded, comfort.housing, comfort.sleepyControl);
}

VeriRodDebuffStateType DrawAilment(const VeriRodTable& kind, const TownComfort& comfort) {
    using enum VeriRodDebuffStateType;
    if (Strikes(kind.sickRate)) return Sick;
    if (Strikes(kind.sadRate)) return Sad;
    if (Strikes(kind.boredomRate)) return Boredom;
    if (Strikes(CaculateHungerRate(kind, comfort))) return Hunger;
    if (Strikes(CaculateSleepyRate(kind, comfort))) return Sleepy;
    return NONE;
}

bool IsHappy(const PimData& resident, const VeriRodTable& kind) {
    return resident.p >= std::min(kind.maxHappy, kMostHappiness);
}

bool IsTickDue(const PimData& resident, int64_t now) {
    const bool wasClockSetBack = resident.e > now;
    // A time in the future counts as due, so that LiveThroughTicks gets to pull it back to now.
    return resident.e + SecondsPerTick() < now || wasClockSetBack;
}

LivedTicks LiveThroughTicks(PimData& resident, const VeriRodTable& kind, const TownComfort& comfort, int64_t now) {
    LivedTicks lived;
    resident.e = std::min(resident.e, now);
    int gain = kind.happyPerTic - HappinessLostTo(resident.s);
    for (; IsTickDue(resident, now) && gain > 0 && !IsHappy(resident, kind); resident.e += SecondsPerTick()) {
        lived.any = true;
        resident.p = static_cast<int16_t>(std::min(resident.p + gain, std::min(kind.maxHappy, kMostHappiness)));
        if (IsHappy(resident, kind) || resident.s != 0 || now < resident.d) continue;
        resident.s = static_cast<int>(DrawAilment(kind, comfort));
        lived.fellIll = resident.s != 0;
        // A gain of 10 and an ailment that costs 4 leave 6 from the next tick on. At 0 or less the
        // loop ends.
        gain -= HappinessLostTo(resident.s);
    }
    // Time in which nothing can grow is dropped, so it doesn't turn into a burst of ticks later.
    if (gain < 1 || IsHappy(resident, kind)) resident.e = now;
    return lived;
}

} // namespace game
