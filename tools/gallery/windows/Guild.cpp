/*
 * Opens the guild window for a member, for a player without a guild and for one who waits to be
 * let in, and the info popup of another guild. OpenGuild sets login and stage, replaces the guild
 * data in GuildManager and opens the window last. SomeGuild makes the player's guild as well as
 * the recommended ones, told apart by number.
 */
#include "gallery/SomeMembers.h"
#include "gallery/WindowSamples.h"
#include "game/frame/LoginState.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/UIWindowGuild.h"
#include "game/social/guild/find/UIGuildInfoPopup.h"

namespace gallery {
namespace {

using namespace game;

constexpr int64_t kMe = 200; ///< The first member.

// Numbers start at 0. Ids are one higher, and names repeat after five. The member count drops by
// two each time, from 18 at 0 to 2 at 8, so a number of 9 or more would leave no members.
GuildData SomeGuild(int16_t number) {
    constexpr std::string_view kNames[] = {"Button Club", "WWWWWWWWWWWWWWW", "Night Owls", "Tea Time", "The Attic"};
    return {.id = number + 1,
            .name = std::string(kNames[number % std::size(kNames)]),
            .memberCnt = static_cast<int16_t>(18 - 2 * number),
            .point = 8420 + 31 * number,
            .badge = number % 10 + 1,
            .leader = kMe,
            .memo = "All welcome. Raid on Friday!",
            .joinLv = 40,
            .joinType = static_cast<int16_t>(number % 2),
            .language = static_cast<int16_t>(number % 7)};
}

void OpenGuild(GuildJoinState state, UIWindowGuild::GuildTab tab) {
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = kMe});
    CachingManager::Instance()->SetFinalStage(Settings().teamStart);
    GuildManager& guilds = *GuildManager::Instance();
    // With NONE no guild is set below, so this call is what removes the one from an earlier
    // sample.
    guilds.ClearMyGuildData();
    if (state != GuildJoinState::NONE) guilds.SetMyGuildData(SomeGuild(0), state);
    guilds.SetMyGuildMemberDatas(SomeMembers(GuildJoinState::JOINED));
    std::vector<GuildData> others;
    // Number 0 is the player's own guild, so the eight recommended ones start at 1.
    for (int16_t number = 1; number < 9; ++number) others.push_back(SomeGuild(number));
    guilds.SetRecommendGuildDatas(std::move(others));
    Open<UIWindowGuild>(UIIntInfoData{static_cast<int>(tab)});
}

// clang-format off
const WindowSamples kSamples("Guild", {
    {"UIWindowGuild", "", BackKey::Closes, [] { OpenGuild(GuildJoinState::JOINED, UIWindowGuild::GuildTab::MYGUILD); }},
    {"UIWindowGuild", "looking", BackKey::Closes, [] { OpenGuild(GuildJoinState::NONE, UIWindowGuild::GuildTab::RECOMMEND); }},
    {"UIWindowGuild", "waiting", BackKey::Closes, [] { OpenGuild(GuildJoinState::JOINWAIT, UIWindowGuild::GuildTab::RECOMMEND); }},
    {"UIGuildInfoPopup", "", BackKey::Closes, [] { Open<UIGuildInfoPopup>(RSGuildGetInfoPacketBody{SomeGuild(1), false, SomeMembers(GuildJoinState::JOINED)}); }},
});
// clang-format on

} // namespace
} // namespace gallery
