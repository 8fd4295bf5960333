#pragma once

#include "engine/core/Clock.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

#include <map>

namespace game {

/// Gives the save all that can be built, at its highest level, and all four residents in their own looks.
inline void BuildCompleteTown() {
    const std::map<int, int> buildings{{1001, 111}, {1002, 63}, {1003, 101}, {1004, 181}, {1005, 191}, {1006, 171},
                                       {1007, 83},  {1008, 63}, {1009, 51},  {1010, 73},  {1011, 151}, {1012, 93},
                                       {2001, 131}, {2002, 83}, {2003, 141}, {2004, 161}, {2005, 201}, {2006, 121}};
    auto& world = CachingManager::Instance()->GameCache().worldCache;
    for (auto& [id, record] : world.buildings) record.type = buildings.at(record.p);
    for (const int resident : {4001, 4002, 4003, 4004}) {
        const int64_t now = Clock::Get().UtcSeconds();
        world.pims[resident] = {.id = resident, .type = resident, .c = resident, .e = now, .d = now + 1000000};
    }
}

} // namespace game
