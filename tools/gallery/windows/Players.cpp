/*
 * Opens a player's card, once with full details and once for somebody already asked to be a
 * friend.
 */
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/social/UIUserInfoPopup.h"
#include "game/social/friends/FriendManager.h"

namespace gallery {
namespace {

using namespace game;

// The caller gives what differs between samples. Last visit, stage and points are overwritten
// here, whatever was passed.
void OpenCard(int64_t userKey, RSFriendInfo details) {
    details.lastTime = TimeManager::DeviceTime() - 5000;
    details.lastStage = 10088;
    details.point = 8420;
    Open<UIUserInfoPopup>(UIUserInfoPopup::Info{userKey, "Maple", 1, std::move(details)});
}

// clang-format off
const WindowSamples kSamples("Players", {
    {"UIUserInfoPopup", "", BackKey::Closes, [] { OpenCard(101, {.memo = "Button hunter", .deptName = "Button Club", .badge = 1, .crank = 4}); }},
    {"UIUserInfoPopup", "asked", BackKey::Closes, [] {
        // The request is noted before the card opens, under the same key.
        FriendManager::Instance()->SetRequestedFriend(102);
        OpenCard(102, {});
    }},
});
// clang-format on

} // namespace
} // namespace gallery
