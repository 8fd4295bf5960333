/*
 * Opens the guild chat, once with a line of each kind used here and once empty with the player as
 * leader. SomeLines writes the lines through Line, without times. OpenChat then dates them, sets
 * up login and guild, hands the lines to GuildManager and opens the popup.
 */
#include "gallery/WindowSamples.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/chat/UIGuildChatPopup.h"
#include "game/tables/TextIds.h"

namespace gallery {
namespace {

using namespace game;
using enum GuildChatType;

// The login uses this key, so lines with it are the player's own.
constexpr int64_t kMe = 7;

void OpenChat(std::vector<GuildChatData> lines, int64_t leader) {
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = kMe});
    // Lines must come oldest first. They are 300 apart and the last one is dated now: with seven
    // lines the start is 2100 back, and the first line, stepped before it is stored, is 1800 back.
    // An empty list is left as it is.
    int64_t time = TimeManager::DeviceTime() - 300 * std::ssize(lines);
    for (GuildChatData& line : lines) line.time = time += 300;
    GuildManager& guilds = *GuildManager::Instance();
    guilds.ClearMyGuildData();
    guilds.SetMyGuildData({.id = 1, .name = "Button Club", .leader = leader, .notice = "Raid on Friday!"},
                          GuildJoinState::JOINED);
    guilds.SetGuildChatData(std::move(lines), std::nullopt);
    Open<UIGuildChatPopup>();
}

GuildChatData Line(int64_t userKey, std::string name, int16_t avatar, GuildChatType type, std::string msg) {
    return {.userKey = userKey,
            .name = std::move(name),
            .msg = std::move(msg),
            .type = static_cast<int>(type),
            .avatar = avatar};
}

std::vector<GuildChatData> SomeLines() {
    // Lines not typed by a player carry the id of a text in digits, in place of words.
    const std::string ask = std::to_string(static_cast<int>(TextId::GuildHeartRequest));
    std::vector<GuildChatData> lines{
        Line(3, "Tilly", 11, SYSTEM, std::to_string(static_cast<int>(TextId::GuildJoinedBy))),
        Line(1, "Maple", 1, MESSAGE, "Stage 88 at last!"),
        Line(1, "Maple", 1, MESSAGE, "The crates were the worst. Who has a spare hammer?"),
        Line(kMe, "Me", 1, MESSAGE, "Well done, Maple!"),
        Line(2, "Otto", 2, HEART, ask),
        Line(3, "Tilly", 11, HEARTHELP, std::to_string(static_cast<int>(TextId::GuildHeartHelp))),
        Line(kMe, "Me", 1, HEART, ask)};
    // Index 5 is the HEARTHELP line, so it must be adjusted if lines are added before it.
    lines[5].sendName = "Otto";
    return lines;
}

// clang-format off
const WindowSamples kSamples("GuildChat", {
    {"UIGuildChatPopup", "", BackKey::Closes, [] { OpenChat(SomeLines(), 1); }},
    {"UIGuildChatPopup", "for its leader, empty", BackKey::Closes, [] { OpenChat({}, kMe); }},
});
// clang-format on

} // namespace
} // namespace gallery
