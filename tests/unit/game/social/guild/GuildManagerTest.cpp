/*
 * Checks what GuildManager makes of data handed to it directly: which guilds it suggests, how it
 * sorts and ticks members, and which raid boss it takes for the current one. No request is
 * involved; the setters take the place of the server's answers, and the getters return the lists
 * after sorting and filtering.
 */
#include "game/social/guild/GuildManager.h"

#include "game/frame/TimeManager.h"
#include "support/SaveTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

class GuildManagerTest : public SaveTest {
protected:
    static GuildManager& Guilds() { return *GuildManager::Instance(); }
    static std::vector<int64_t> BossKeys() {
        std::vector<int64_t> keys;
        for (const RaidBossData& boss : Guilds().GetRaidList()) keys.push_back(boss.bossKey);
        return keys;
    }
};

TEST_F(GuildManagerTest, AtMostTwentyGuildsAreSuggestedTheSmallestFirstAndNeverThePlayersOwn) {
    std::vector<GuildData> guilds;
    // Member counts run from 0 to 6 and repeat, so the order by id isn't the order by size.
    // Without guild 5, the player's own, 25 are left for 20 places.
    for (int16_t id = 1; id <= 26; id++) guilds.push_back({.id = id, .memberCnt = static_cast<int16_t>(id % 7)});
    Guilds().SetMyGuildData({.id = 5}, GuildJoinState::JOINED);
    Guilds().SetRecommendGuildDatas(guilds);
    Guilds().ShuffleRecommendGuildData();
    const std::vector<GuildData>& shown = Guilds().GetRecommendGuildDatas();
    EXPECT_EQ(shown.size(), 20u);
    EXPECT_TRUE(std::ranges::is_sorted(shown, {}, &GuildData::memberCnt));
    EXPECT_EQ(std::ranges::count(shown, 5, &GuildData::id), 0);
}

TEST_F(GuildManagerTest, MembersAreSortedByPointsAndTickedByKey) {
    Guilds().SetMyGuildMemberDatas({{.userKey = 1, .point = 5, .state = 2},
                                    {.userKey = 2, .point = 9, .state = 2},
                                    {.userKey = 3, .point = 7, .state = 3}});
    // The tick is set before member 4 moves in above member 1, and it has to stay with the key.
    Guilds().SetMyGuildMemberMarking(1, true);
    Guilds().AddMyGuildMemberData({.userKey = 4, .point = 8, .state = 2});
    // Key 4 is there already, so this row is dropped. The members stand by points as 9, 8, 5,
    // while member 3, in state 3, waits in a list of its own.
    Guilds().AddMyGuildMemberData({.userKey = 4, .point = 99, .state = 2});
    EXPECT_THAT(Guilds().GetMyGuildMarkingMember(), ElementsAre(1));
    std::vector<int64_t> members;
    for (const GuildMemberData& member : Guilds().GetMyGuildMemberDatas()) members.push_back(member.userKey);
    EXPECT_THAT(members, ElementsAre(2, 4, 1));
    EXPECT_EQ(Guilds().GetMyGuildJoinWaitMemberDatas().size(), 1u);
}

TEST_F(GuildManagerTest, TheSeasonsBossStandsByUntilTheGuildMeetsIt) {
    const int season = 6310;
    const int64_t now = TimeManager::ServerTime();
    Guilds().SetRaidInfo(season, now + 5000,
                         {{.bossKey = 1, .bossId = 6300, .lv = 1, .remainHp = 10, .expire = now + 10, .part = true},
                          {.bossKey = 2, .bossId = 6300, .lv = 1, .expire = now + 20, .result = 1, .part = true}});
    // Neither boss has the season's id, so a row with key 0 is added for the one still to be met.
    // It expires one second after the latest, at now + 21, and leads the order 21, 20, 10. Boss 1
    // lives but doesn't count as the season's.
    EXPECT_THAT(BossKeys(), ElementsAre(0, 2, 1));
    EXPECT_EQ(Guilds().GetCurrentRaidData()->expire, now + 21);
    EXPECT_FALSE(Guilds().IsExistRaidBoss());
    EXPECT_TRUE(Guilds().IsExistGuildRaidReward());
    Guilds().SetRewardedRaidBoss(2);
    EXPECT_FALSE(Guilds().IsExistGuildRaidReward());

    // Without any boss no row with key 0 is added either.
    Guilds().SetRaidInfo(season, now + 5000, {});
    EXPECT_EQ(Guilds().GetCurrentRaidData(), nullptr);
    const RaidBossData alive{.bossKey = 3, .bossId = season, .lv = 1, .remainHp = 10, .expire = now};
    Guilds().SetRaidInfo(season, now + 5000, {alive});
    EXPECT_TRUE(Guilds().IsExistRaidBoss()) << "it leaves this very second";
    // A boss still counts in the second in which it expires, but a season doesn't count in the
    // second in which it ends.
    Guilds().SetRaidInfo(season, now, {alive});
    EXPECT_FALSE(Guilds().IsExistRaidBoss()) << "the season is over";
}

} // namespace
} // namespace game
