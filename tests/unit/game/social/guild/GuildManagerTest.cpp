#include "game/social/guild/GuildManager.h"

#include "support/SaveTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

class GuildManagerTest : public SaveTest {
protected:
    static GuildManager& Guilds() { return *GuildManager::Instance(); }
};

TEST_F(GuildManagerTest, AtMostTwentyGuildsAreSuggestedTheSmallestFirstAndNeverThePlayersOwn) {
    std::vector<GuildData> guilds;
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
    Guilds().SetMyGuildMemberMarking(1, true);
    Guilds().AddMyGuildMemberData({.userKey = 4, .point = 8, .state = 2});
    Guilds().AddMyGuildMemberData({.userKey = 4, .point = 99, .state = 2});
    EXPECT_THAT(Guilds().GetMyGuildMarkingMember(), ElementsAre(1));
    std::vector<int64_t> members;
    for (const GuildMemberData& member : Guilds().GetMyGuildMemberDatas()) members.push_back(member.userKey);
    EXPECT_THAT(members, ElementsAre(2, 4, 1));
    EXPECT_EQ(Guilds().GetMyGuildJoinWaitMemberDatas().size(), 1u);
}

} // namespace
} // namespace game
