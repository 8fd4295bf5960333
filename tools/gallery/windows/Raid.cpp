/*
 * Opens the guild window on its raid and ranking tabs, and the popups with a raid's record, rules
 * and rewards. JoinAGuild gives the player a name, a guild and members, and is called before the
 * raid, the ranking and the record are opened. Bosses, ranks and logs are computed from a running
 * number, so that the rows differ but are the same at each opening.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "gallery/SomeMembers.h"
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/UIWindowGuild.h"
#include "game/social/raid/UIGuildRaidRankingRewardInfoPopup.h"
#include "game/social/raid/UIGuildRaidRecordPopup.h"
#include "game/social/raid/UIGuildRaidRulePopup.h"

namespace gallery {
namespace {

using namespace game;

constexpr int kDustBunny = 6300;
constexpr std::array<std::string_view, 6> kNames{"Maple", "Otto", "Tilly", "WWWWWWWWWWWW", "Fern", "Hazel"};

GuildManager& JoinAGuild() {
    // The name is also the last one in kNames, so the player's name turns up among the generated
    // rows.
    CachingManager::Instance()->SetUserName("Hazel");
    GuildManager& guilds = *GuildManager::Instance();
    guilds.SetMyGuildData({.id = 2, .name = "Button Club", .memberCnt = 18, .point = 8420, .badge = 1},
                          GuildJoinState::JOINED);
    guilds.SetMyGuildMemberDatas(SomeMembers(GuildJoinState::JOINED));
    return guilds;
}

// The first boss is still there for 51000 seconds, a little over 14 hours, and has the given id.
// The five after it are over.
std::vector<RaidBossData> SomeBosses(int16_t newest) {
    const int64_t now = TimeManager::ServerTime();
    std::vector<RaidBossData> bosses{
        {.bossKey = 1, .bossId = newest, .lv = 3, .remainHp = 1280, .expire = now + 51000, .summoner = "Maple"}};
    for (int16_t past = 1; past < 6; ++past) {
        // The past bosses ended 25 hours apart. Their ids go 6310, 6320, 6300, 6310, 6320. Odd
        // ones were beaten and have the player's part set, while even ones kept 300 health. Only
        // the fourth and fifth are already rewarded.
        bosses.push_back({.bossKey = past + 1,
                          .bossId = static_cast<int16_t>(kDustBunny + 10 * (past % 3)),
                          .lv = past,
                          .remainHp = past % 2 ? 0 : 300,
                          .expire = now - 90000 * past,
                          .summoner = std::string(kNames[past]),
                          .result = 1,
                          .rewarded = past > 3,
                          .part = past % 2 == 1});
    }
    return bosses;
}

void OpenRaid(int season, std::vector<RaidBossData> bosses) {
    const int64_t end = TimeManager::ServerTime() + 300000;
    // The table tells three cases apart: a season with bosses, a season with an empty list, and
    // season 0 for no raid.
    JoinAGuild().SetRaidInfo(season, end, std::move(bosses));
    Open<UIWindowGuild>(UIIntInfoData{static_cast<int>(UIWindowGuild::GuildTab::GUILDRAID)});
}

void OpenRanking(int page) {
    // The guild's own place has to agree with its row in the list below: rank 2 has 12480 / 2 =
    // 6240 points.
    RSRaidRankListPacketBody ranks{.deptRank = 2, .deptPoint = 6240, .userRank = 34, .userPoint = 310};
    for (int rank = 1; rank <= 100; ++rank) {
        const std::string name(kNames[rank % std::size(kNames)]);
        // Rank 2 is the player's guild, with the name and the id from JoinAGuild. Whole division
        // takes the points from 12480 down to 124, and the members from 20 down to 10.
        ranks.top100.push_back({.rank = rank,
                                .id = rank,
                                .name = rank == 2 ? "Button Club" : name + "'s",
                                .memberCnt = 20 - rank / 10,
                                .point = 12480 / rank,
                                .badge = rank % 10 + 1,
                                .joinType = static_cast<int16_t>(rank % 2),
                                .language = static_cast<int16_t>(rank % 7)});
        // Avatars repeat after six ranks: remainders 0 and 1 give 1 and 2, and remainders 2 to 5
        // give 11 to 14. Points fall from 3250 to 32.
        ranks.usertop100.push_back({.rank = rank,
                                    .userKey = 100 + rank,
                                    .name = name,
                                    .avatar = rank % 6 < 2 ? rank % 6 + 1 : 9 + rank % 6,
                                    .country = "KR",
                                    .point = 3250 / rank});
    }
    JoinAGuild().SetRaidRankList(ranks);
    auto* window = Open<UIWindowGuild>(UIIntInfoData{static_cast<int>(UIWindowGuild::GuildTab::RANKING)});
    // Page 0 ranks guilds and page 1 players. The inner tabs exist only once the window is open.
    if (window) window->Object().FindChild("ranking_tabs", Depth::Descendants)->Get<ToggleGroup>().Select(page);
}

void OpenRecord() {
    JoinAGuild();
    std::vector<RaidBossLogData> logs;
    for (const std::string_view name : kNames) {
        const int number = static_cast<int>(logs.size());
        // The number is the count of logs so far, 0 to 5. Characters are 1, 2 and then 11 to 14,
        // damage goes 320, 160, 106, 80, 64, 53, and battles fall from 7 to 2.
        logs.push_back({.userKey = number + 1,
                        .userName = std::string(name),
                        .charId = number < 2 ? number + 1 : 9 + number,
                        .damage = 320 / (number + 1),
                        .battlecnt = 7 - number});
    }
    // The boss goes along with the logs, so the popup doesn't depend on SetRaidInfo. It has 1280
    // of 2000 health left, or 64 percent.
    Open<UIGuildRaidRecordPopup>(
        {{.bossKey = 1, .bossId = kDustBunny, .lv = 3, .remainHp = 1280, .summoner = "Maple", .maxHp = 2000}, logs});
}

// clang-format off
const WindowSamples kSamples("Raid", {
    {"UIWindowGuild", "raid", BackKey::Closes, [] { OpenRaid(kDustBunny, SomeBosses(kDustBunny)); }},
    {"UIWindowGuild", "raid that nobody has met yet", BackKey::Closes, [] { OpenRaid(kDustBunny, {}); }},
    {"UIWindowGuild", "no raid", BackKey::Closes, [] { OpenRaid(0, {}); }},
    {"UIWindowGuild", "guild ranking", BackKey::Closes, [] { OpenRanking(0); }},
    {"UIWindowGuild", "player ranking", BackKey::Closes, [] { OpenRanking(1); }},
    {"UIGuildRaidRecordPopup", "", BackKey::Closes, OpenRecord},
    {"UIGuildRaidRulePopup", "", BackKey::Closes, [] { Open<UIGuildRaidRulePopup>(); }},
    {"UIGuildRaidRankingRewardInfoPopup", "", BackKey::Closes, [] { Open<UIGuildRaidRankingRewardInfoPopup>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
