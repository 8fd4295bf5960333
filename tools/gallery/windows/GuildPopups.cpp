#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "gallery/WindowSamples.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/members/UIGuildManagementPopup.h"

namespace gallery {
namespace {

using namespace game;

constexpr int64_t kMe = 7;

std::vector<GuildMemberData> SomeMembers(GuildJoinState state) {
    const int64_t now = TimeManager::GetCurrentServerTimeLong();
    std::vector<GuildMemberData> members;
    for (const std::string_view name : {"Maple", "Otto", "Tilly", "WWWWWWWWWWWW", "Fern", "Hazel"}) {
        const auto number = static_cast<int16_t>(members.size());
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

void LeadAGuild(std::vector<GuildMemberData> members) {
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = kMe});
    CachingManager::Instance()->SetFinalStage(Settings().teamStart);
    GuildManager& guilds = *GuildManager::Instance();
    guilds.SetMyGuildData({.id = 1, .name = "Button Club", .memberCnt = 7, .point = 8420, .badge = 1, .leader = kMe},
                          GuildJoinState::JOINED);
    guilds.SetMyGuildMemberDatas(std::move(members));
}

void OpenManagement(int tab) {
    std::vector<GuildMemberData> members = SomeMembers(GuildJoinState::JOINED);
    std::ranges::move(SomeMembers(GuildJoinState::JOINWAIT), std::back_inserter(members));
    LeadAGuild(std::move(members));
    auto* popup = Open<UIGuildManagementPopup>();
    GuildManager::Instance()->SetMyGuildMemberMarking(201, true);
    UIEvent::Invoke<EventGuildRefresh>();
    if (popup) popup->Object().FindChild("tabs", Depth::Descendants)->Get<ToggleGroup>().Select(tab);
}

const WindowSamples kSamples("GuildPopups",
                             {
                                 {"UIGuildManagementPopup", "", BackKey::Closes, [] { OpenManagement(0); }},
                                 {"UIGuildManagementPopup", "applicants", BackKey::Closes, [] { OpenManagement(1); }},
                             });

} // namespace
} // namespace gallery
