/*
 * Drives the guild window by taps, for a player alone in a new guild. The fixture logs in, founds
 * the guild, waits until the manager reports the membership and lets three days pass before a
 * window opens. The test then works on one row: it reads the record, goes back and takes the
 * reward.
 */
#include "game/shop/purchase/MailBadge.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/UIWindowGuild.h"
#include "game/social/raid/UIGuildRaidRecordPopup.h"
#include "game/ui/list/UIListView.h"
#include "support/AccountTest.h"

namespace game {
namespace {

/// A player whose guild has met a boss a day for some days.
class GuildRaidTest : public AccountTest {
protected:
    static constexpr int64_t kDays = 3;

    GuildRaidTest() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Save().AddItem(GoodsType::Gold, 5000);
        RequestGuildCreate({.name = "Button Club", .badge = 1, .memo = "Hello"}, {});
        // The request gets an empty callback, so the reply shows only in the manager's state,
        // which is asked again on each tick.
        EXPECT_TRUE(TickUntil([] { return GuildManager::Instance()->IsGuildJoined(); }));
        Clock::Get().PretendSleep(kDays * 24 * 60 * 60);
        TickFor(1);
    }

    static UIWindowGuild& Open(UIWindowGuild::GuildTab tab) {
        return *Windows().OpenModalWindow<UIWindowGuild>(UIIntInfoData{static_cast<int>(tab)});
    }
    void TapInRow(const Component& window, std::string_view list, std::string_view part) {
        const SceneObject& row = *PartOf(window, list).Get<UIListView>().GetItemObject(0);
        player::Tap(ScreenPointOf(*row.FindChild(part, Depth::Descendants)));
        TickFor(1);
    }
};

TEST_F(GuildRaidTest, WhoTookPartSeesTheRecordAndGetsTheGiftsOnce) {
    const UIWindowGuild& window = Open(UIWindowGuild::GuildTab::GUILDRAID);
    TickFor(1);
    TapInRow(window, "bosses", "record");
    ASSERT_TRUE(Shown<UIGuildRaidRecordPopup>());
    EXPECT_TRUE(Shows("100%")) << "nobody else is in the guild";
    PressBack();
    Settle();

    ASSERT_TRUE(GuildManager::Instance()->IsExistGuildRaidReward());
    // Row 0 of the list shows entry 1 of the raid list. The key is read before the tap, so that
    // the check afterwards finds the same boss wherever it then stands.
    const int64_t first = GuildManager::Instance()->GetRaidList()[1].bossKey;
    TapInRow(window, "bosses", "reward");
    EXPECT_TRUE(GuildManager::Instance()->GetRaidData(first)->rewarded);
    EXPECT_TRUE(MailBadge::IsShown());
}

} // namespace
} // namespace game
