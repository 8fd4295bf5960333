/*
 * Makes up a guild's member list in which every value follows from the member's place and the
 * state, so only the times differ between calls.
 */
#include "gallery/SomeMembers.h"

#include "game/frame/TimeManager.h"

using namespace game;

std::vector<GuildMemberData> gallery::SomeMembers(GuildJoinState state) {
    const int64_t now = TimeManager::DeviceTime();
    std::vector<GuildMemberData> members;
    for (const std::string_view name : {"Maple", "Otto", "Tilly", "WWWWWWWWWWWW", "Fern", "Hazel"}) {
        const auto number = static_cast<int16_t>(members.size());
        // Place 3 in state 1 gets key 103, character 12, 7260 points, stage 10049 and a time 45000
        // before now. The first two places have characters 1 and 2, the others 11 to 14.
        members.push_back({.userKey = 100 * static_cast<int>(state) + number,
                           .name = std::string(name),
                           .charId = static_cast<int16_t>(number < 2 ? number + 1 : 9 + number),
                           .point = 12480 - 1740 * number,
                           .finalStage = static_cast<int16_t>(10088 - 13 * number),
                           .time = now - number * number * int64_t{5000},
                           .state = static_cast<int16_t>(state)});
    }
    return members;
}
