/*
 * Opens the popups for founding, changing and managing a guild, and for inviting to it. LeadAGuild
 * makes the player the leader of a guild with a given member list, and the settings, management
 * and invitation list samples call it before they open. The received invitation brings its own
 * guild instead. Names, badges and creation open on whatever state is there.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "gallery/SomeMembers.h"
#include "gallery/WindowSamples.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/found/UIGuildCreatePopup.h"
#include "game/social/guild/found/UIGuildNameChangePopup.h"
#include "game/social/guild/found/UIGuildSettingPopup.h"
#include "game/social/guild/found/UIWindowGuild_BadgeList.h"
#include "game/social/guild/invite/UIGuildInviteMailPopup.h"
#include "game/social/guild/invite/UIGuildInvitePopup.h"
#include "game/social/guild/members/UIGuildManagementPopup.h"

namespace gallery {
namespace {

using namespace game;

// Used for the login and as the guild's leader, which is what makes the player lead.
constexpr int64_t kMe = 7;

// The list may be empty. The member count in the guild data is 7 either way, as it isn't taken
// from the list.
void LeadAGuild(std::vector<GuildMemberData> members) {
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = kMe});
    // The stage comes from the settings, so it follows a change of teamStart.
    CachingManager::Instance()->SetFinalStage(Settings().teamStart);
    GuildManager& guilds = *GuildManager::Instance();
    guilds.SetMyGuildData({.id = 1,
                           .name = "Button Club",
                           .memberCnt = 7,
                           .point = 8420,
                           .badge = 1,
                           .leader = kMe,
                           .memo = "All welcome. Raid on Friday!",
                           .joinLv = 40},
                          GuildJoinState::JOINED);
    guilds.SetMyGuildMemberDatas(std::move(members));
}

void OpenManagement(int tab) {
    std::vector<GuildMemberData> members = SomeMembers(GuildJoinState::JOINED);
    // Members and applicants share one list and differ by their join state. The second list is a
    // temporary, so its elements can be moved out.
    std::ranges::move(SomeMembers(GuildJoinState::JOINWAIT), std::back_inserter(members));
    LeadAGuild(std::move(members));
    auto* popup = Open<UIGuildManagementPopup>();
    // The mark is set while the popup is already open, and the refresh is sent after it, so that
    // listeners see the new mark.
    GuildManager::Instance()->SetMyGuildMemberMarking(201, true);
    UIEvent::Invoke<EventGuildRefresh>();
    // Tab 0 is the plain sample and tab 1 the applicants. Without a popup only this step is
    // skipped.
    if (popup) popup->Object().FindChild("tabs", Depth::Descendants)->Get<ToggleGroup>().Select(tab);
}

/// One friend is in the player's guild, some are in another.
void OpenInvitations() {
    LeadAGuild({});
    std::vector<FriendData>& friends = CachingManager::Instance()->GameCache().friendCache.friends;
    // The friends live in the save, so without this each opening would add them again.
    friends.clear();
    // Friends are made from guild members. The remainder of the key gives departments 0, 1 and 2,
    // and 1 is the id of the guild from LeadAGuild: key 202 lands there, key 203 doesn't.
    for (const GuildMemberData& member : SomeMembers(GuildJoinState::JOINED))
        friends.push_back({.lastStage = member.finalStage,
                           .buddy = member.charId,
                           .friendKey = member.userKey,
                           .lastTime = member.time,
                           .name = member.name,
                           .departmentId = member.userKey % 3});
    Open<UIGuildInvitePopup>();
}

void OpenInvitation() {
    // This guild goes straight to the popup and is never set as the player's own.
    const GuildData guild{.id = 5, .name = "Button Club", .memberCnt = 18, .point = 8420, .badge = 3, .joinType = 1};
    Open<UIGuildInviteMailPopup>({guild, "Marmalade"});
}

const WindowSamples
    kSamples("GuildPopups",
             {
                 {"UIGuildCreatePopup", "", BackKey::Closes, [] { Open<UIGuildCreatePopup>(); }},
                 {"UIGuildSettingPopup", "", BackKey::Closes,
                  [] {
                      // The settings are those of the player's own guild, so one has to exist
                      // first.
                      LeadAGuild({});
                      Open<UIGuildSettingPopup>();
                  }},
                 {"UIGuildNameChangePopup", "", BackKey::Closes, [] { Open<UIGuildNameChangePopup>(); }},
                 {"UIWindowGuild_BadgeList", "", BackKey::Stays, [] { Open<UIWindowGuild_BadgeList>({.badge = 2}); }},
                 {"UIGuildInvitePopup", "", BackKey::Closes, OpenInvitations},
                 {"UIGuildInviteMailPopup", "", BackKey::Closes, OpenInvitation},
                 {"UIGuildManagementPopup", "", BackKey::Closes, [] { OpenManagement(0); }},
                 {"UIGuildManagementPopup", "applicants", BackKey::Closes, [] { OpenManagement(1); }},
             });

} // namespace
} // namespace gallery
