#include "gallery/WindowSamples.h"
#include "game/frame/LoginState.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/raid/UIGuildRaidRankingRewardInfoPopup.h"
#include "game/social/raid/UIGuildRaidRecordPopup.h"
#include "game/social/raid/UIGuildRaidRulePopup.h"

namespace gallery {
namespace {

using namespace game;

constexpr int kDustBunny = 6300;
constexpr std::array<std::string_view, 6> kNames{"Maple", "Otto", "Tilly", "WWWWWWWWWWWW", "Fern", "Hazel"};

GuildManager& JoinAGuild() {
    LoginState::Set({.loggedIn = true});
    GuildManager& guilds = *GuildManager::Instance();
    guilds.SetMyGuildData({.id = 2, .name = "Button Club", .memberCnt = 18, .point = 8420, .badge = 1},
                          GuildJoinState::JOINED);
    return guilds;
}

void OpenRecord() {
    JoinAGuild();
    std::vector<RaidBossLogData> logs;
    for (const std::string_view name : kNames) {
        const int number = static_cast<int>(logs.size());
        logs.push_back({.userKey = number + 1,
                        .userName = std::string(name),
                        .charId = number < 2 ? number + 1 : 9 + number,
                        .damage = 320 / (number + 1),
                        .battlecnt = 7 - number});
    }
    Open<UIGuildRaidRecordPopup>(
        {{.bossKey = 1, .bossId = kDustBunny, .lv = 3, .remainHp = 1280, .summoner = "Maple", .maxHp = 2000}, logs});
}

// clang-format off
const WindowSamples kSamples("Raid", {
    {"UIGuildRaidRecordPopup", "", BackKey::Closes, OpenRecord},
    {"UIGuildRaidRulePopup", "", BackKey::Closes, [] { Open<UIGuildRaidRulePopup>(); }},
    {"UIGuildRaidRankingRewardInfoPopup", "", BackKey::Closes, [] { Open<UIGuildRaidRankingRewardInfoPopup>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
