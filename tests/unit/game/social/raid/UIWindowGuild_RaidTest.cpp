/*
 * Shows the raid page with bosses handed straight to the guild manager, and checks which boss
 * stands on top, how the others are ordered and which buttons can be tapped. The manager must hold
 * the season and its bosses before the page is made and shown, which is the order that the
 * fixture's opener keeps. Expiry times are counted from the present, so ticking the clock is
 * enough to let a fight run out.
 */
#include "game/social/raid/UIWindowGuild_Raid.h"

#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/frame/LoginState.h"
#include "game/social/guild/GuildManager.h"
#include "game/ui/list/UIListView.h"
#include "support/SaveTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

constexpr int kDustBunny = 6300;
constexpr int kOldMoth = 6310;

/// The page by itself, in a game without a server.
class UIWindowGuild_RaidTest : public SaveTest {
protected:
    UIWindowGuild_RaidTest() {
        LoginState::Set({.loggedIn = true});
        TimeManager::Instance()->SetRealServerTime(Now());
    }

    UIWindowGuild_Raid& Open(int season, std::vector<RaidBossData> bosses) {
        GuildManager::Instance()->SetRaidInfo(season, Now() + 5000, std::move(bosses));
        auto& page = *Instantiate<UIWindowGuild_Raid>("ui/raid/raid", &UIRoot::Get().Object());
        page.ShowPage(true);
        Settle();
        return page;
    }
    static bool CanTap(const Component& page, std::string_view button) {
        const SceneObject& object = PartOf(page, button);
        // A hidden button counts as one that can't be tapped, just like a greyed one.
        return object.IsActive() && object.Get<Button>().IsInteractable();
    }
};

TEST_F(UIWindowGuild_RaidTest, BelowTheSeasonsBossThoseWithARewardComeFirst) {
    const auto boss = [](std::string summoner, int64_t expire, bool hasReward) {
        // The seconds left serve as the key too, which keeps the keys apart as long as no two
        // bosses share an expiry.
        return RaidBossData{.bossKey = expire,
                            .bossId = kDustBunny,
                            .lv = 1,
                            .expire = Now() + expire,
                            .summoner = std::move(summoner),
                            .result = 1,
                            .rewarded = !hasReward,
                            .part = true};
    };
    // All five are of the season's kind. Eve, with a reward and the latest expiry, goes on top and
    // leaves four rows. Dot (40) and Bob (20) have rewards and come first, then Cleo (30) and Ann
    // (10); within each pair the later expiry leads.
    const auto& page = Open(kDustBunny, {boss("Ann", 10, false), boss("Bob", 20, true), boss("Cleo", 30, false),
                                         boss("Dot", 40, true), boss("Eve", 50, true)});
    const auto& list = PartOf(page, "bosses").Get<UIListView>();
    std::vector<std::string> summoners;
    for (int row = 0; row < list.GetItemCount(); ++row)
        summoners.push_back(list.GetItemObject(row)->FindChild("summoner", Depth::Descendants)->Get<Label>().Text());
    EXPECT_THAT(summoners, ElementsAre("Woken by Dot", "Woken by Bob", "Woken by Cleo", "Woken by Ann"));
    EXPECT_TRUE(CanTap(page, "season_boss/reward"));
    // Eve still has 50 seconds, so it is the result already set that rules out a fight.
    EXPECT_FALSE(CanTap(page, "fight"));
}

TEST_F(UIWindowGuild_RaidTest, ABossCanBeFoughtUntilItsTimeIsUp) {
    const auto& page =
        Open(kDustBunny,
             {{.bossKey = 1, .bossId = kDustBunny, .lv = 3, .remainHp = 500, .expire = Now() + 5, .part = true}});
    EXPECT_EQ(TextOf(page, "season_boss/health/count"), "500/2,000");
    EXPECT_TRUE(CanTap(page, "fight"));
    // The boss was given five seconds. Once they are over, the fight is closed and the record
    // stays open, but there is no reward, since the boss was not beaten.
    TickFor(5);
    EXPECT_FALSE(CanTap(page, "fight"));
    EXPECT_FALSE(CanTap(page, "season_boss/reward"));
    EXPECT_TRUE(CanTap(page, "season_boss/record"));
}

TEST_F(UIWindowGuild_RaidTest, ASeasonsBossThatNobodyHasMetStandsBy) {
    // The season names another boss than the one met. The top therefore shows the season's boss
    // without health or buttons, and the one that was met moves down into the list.
    const auto& page = Open(
        kOldMoth, {{.bossKey = 1, .bossId = kDustBunny, .lv = 3, .remainHp = 500, .expire = Now() + 50, .part = true}});
    EXPECT_EQ(TextOf(page, "season_boss/ribbon/title"), "Old Moth");
    EXPECT_EQ(TextOf(page, "season_boss/health/count"), "0/0");
    EXPECT_FALSE(CanTap(page, "fight"));
    EXPECT_FALSE(CanTap(page, "season_boss/record"));
    EXPECT_EQ(PartOf(page, "bosses").Get<UIListView>().GetItemCount(), 1);
}

} // namespace
} // namespace game
