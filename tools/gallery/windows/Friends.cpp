/*
 * Fills the friend lists in the save with made-up players and opens the friends window on one of
 * its tabs. The same players serve as friends, received requests and recommendations. The caches
 * are written first, then FriendManager is initialized and wraps them, and the window opens last.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/UIWindowFriend.h"

namespace gallery {
namespace {

using namespace game;

std::vector<FriendData> SomePlayers() {
    const int64_t now = TimeManager::DeviceTime();
    std::vector<FriendData> players;
    for (const std::string_view name : {"Maple", "Otto", "Tilly", "WWWWWWWWWWWW", "Fern", "Hazel"}) {
        const auto number = static_cast<int16_t>(players.size());
        // The number is the count of players so far, 0 to 5. Stages fall from 10088 to 10023,
        // buddies are 1, 2, 11, 12, 13 and 14, and the squares put the last visit 0, 5000, 20000,
        // 45000, 80000 and 125000 before now. Numbers 2 and 5 count as sent, and 0, 2 and 4 as
        // received.
        players.push_back({.lastStage = static_cast<int16_t>(10088 - 13 * number),
                           .buddy = static_cast<int16_t>(number < 2 ? number + 1 : 9 + number),
                           .friendKey = number + 1,
                           .lastTime = now - number * number * int64_t{5000},
                           .time = now,
                           .sent = number % 3 == 2 ? now : 0,
                           .received = number % 2 == 0 ? now : 0,
                           .expire = now + 900000,
                           .name = std::string(name)});
    }
    return players;
}

void OpenPage(std::vector<FriendData> players, int tab) {
    GamePlayFile& save = CachingManager::Instance()->GameCache();
    // On tab 2 the friend list is empty, while the other two lists still get the players.
    save.friendCache.friends = tab == 2 ? std::vector<FriendData>() : players;
    save.friendCache.receives = players;
    save.friendRecommendCache.recommends = players;
    save.friendRecommendCache.time = TimeManager::DeviceTime();
    FriendManager::Instance()->Initialize();
    FriendManager::Instance()->FriendAllDataWrapping(0);
    // The tabs belong to the opened window, so the choice comes after opening and is skipped if no
    // window was made.
    if (auto* window = Open<UIWindowFriend>())
        window->Object().FindChild("tabs", Depth::Descendants)->Get<ToggleGroup>().Select(tab);
}

// clang-format off
const WindowSamples kSamples("Friends", {
    {"UIWindowFriend", "", BackKey::Closes, [] { OpenPage(SomePlayers(), 0); }},
    {"UIWindowFriend", "alone", BackKey::Closes, [] { OpenPage({}, 0); }},
    {"UIWindowFriend", "invitations", BackKey::Closes, [] { OpenPage(SomePlayers(), 1); }},
    {"UIWindowFriend", "add", BackKey::Closes, [] { OpenPage(SomePlayers(), 2); }},
});
// clang-format on

} // namespace
} // namespace gallery
