/*
 * Checks how lines of the ranking prize table become rows of the popup. The helper writes a table,
 * reloads the content, opens the popup on it and collects the text of each row, so a case is just
 * lines in and texts out.
 */
#include "game/social/raid/UIGuildRaidRankingRewardInfoPopup.h"

#include "engine/ui/Label.h"
#include "game/ui/list/UIListView.h"
#include "support/WindowTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

class UIGuildRaidRankingRewardInfoPopupTest : public WindowTest {
protected:
    /// What stands in the rows for a table with these lines.
    std::vector<std::string> Ranks(const std::string& lines) {
        AddContent("tables/raid_RankingReward.csv", "index,rewardId,rewardCount\n" + lines);
        ReloadContent();
        const auto* popup = Windows().OpenModalWindow<UIGuildRaidRankingRewardInfoPopup>();
        Settle();
        const auto& list = PartOf(*popup, "prizes").Get<UIListView>();
        std::vector<std::string> ranks;
        for (int row = 0; row < list.GetItemCount(); ++row)
            ranks.push_back(list.GetItemObject(row)->FindChild("ranks", Depth::Descendants)->Get<Label>().Text());
        return ranks;
    }
};

TEST_F(UIGuildRaidRankingRewardInfoPopupTest, RanksWithTheSamePrizeShareARow) {
    EXPECT_THAT(Ranks("1,6,50\n2,6,30\n3,10,30\n4,6,10\n5,6,10\n6,6,5\n101,6,5\n"),
                ElementsAre("1", "2", "3", "4 ~ 5", "6 ~ 101"));
    // The line of rank 2 has no prize and gets no row.
    EXPECT_THAT(Ranks("1,6,50\n2,0,0\n101,6,5\n"), ElementsAre("1", "101 ~ ")) << "the last stands for all that follow";
    EXPECT_THAT(Ranks(""), ElementsAre());
}

} // namespace
} // namespace game
