#pragma once

#include "game/frame/Game.h"

namespace game {

struct PimData;
struct VeriRodTable;
enum class VeriRodDebuffStateType;

/// How well the town keeps its residents. A need that isn't met makes an ailment so many times as likely.
struct TownComfort {
    int food = 1;
    int foodNeeded = 0;
    int housing = 1;
    int housingNeeded = 0;
    // Chances in 10,000 that buildings take off.
    int hungerControl = 0;
    int sleepyControl = 0;
};

// Chances in 10,000 at each tick.
int CaculateHungerRate(const VeriRodTable& kind, const TownComfort& comfort);
int CaculateSleepyRate(const VeriRodTable& kind, const TownComfort& comfort);
/// Mostly `NONE`.
VeriRodDebuffStateType DrawAilment(const VeriRodTable& kind, const TownComfort& comfort);

/// Its gold is ready.
bool IsHappy(const PimData& resident, const VeriRodTable& kind);
bool IsTickDue(const PimData& resident, int64_t now);

struct LivedTicks {
    bool any = false;
    bool fellIll = false;
};
/// If a tick is due: lives through all until now, or until it is happy. It banks none while its gold waits.
LivedTicks LiveThroughTicks(PimData& resident, const VeriRodTable& kind, const TownComfort& comfort, int64_t now);

} // namespace game
