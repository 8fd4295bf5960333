/*
 * Draws waffles from plates and checks price, prize and the rewards for many draws. A draw message
 * names both a plate and a prize, and is accepted only if the two belong together and the waffles
 * cover the price. Through the popup, the prize is saved before its animation is over.
 */
#include "game/events/waffle/Waffle.h"
#include "game/events/EventMilestones.h"
#include "game/events/waffle/UIEventWafflePopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace WaffleProgress;

class WaffleTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::WAFFLE);

    // The plate's index is also the key of its prizes, so passing another plate here gives a prize
    // that doesn't match the message.
    static RowRef<GachaTable> PrizeOf(const RowRef<EventWaffleGachaTable>& plate) {
        return GameTableManager::Instance()->GetRandomGacha(plate->index);
    }
};

TEST_F(WaffleTest, ADrawCostsItsPlatesPriceAndManyBringARewardOnce) {
    const auto plates = WafflePlates();
    const auto reward = kWaffleRewards.Rewards().front();
    // Pays for one draw from plates[1] and, if n draws are required, n - 1 from plates[0], leaving
    // one waffle less than its price. That makes n draws in all, just enough for the reward. The
    // refused draw below must cost nothing, or these sums wouldn't come out.
    kWaffles.Set(mProgress, plates[1]->gachaPrice + reward->requireCount * plates[0]->gachaPrice - 1);
    EXPECT_FALSE(Send(EventWaffleGachaMsg{plates[0], PrizeOf(plates[1])})) << "the dear prize for the low price";
    EXPECT_TRUE(Send(EventWaffleGachaMsg{plates[1], PrizeOf(plates[1])}));
    EXPECT_FALSE(Send(EventWaffleRewardMsg{reward}));
    for (int draw = 1; draw < reward->requireCount; ++draw)
        EXPECT_TRUE(Send(EventWaffleGachaMsg{plates[0], PrizeOf(plates[0])}));
    EXPECT_FALSE(Send(EventWaffleGachaMsg{plates[0], PrizeOf(plates[0])})) << "one waffle is missing";

    const int64_t owned = Save().GetItemCount(reward->rewardId);
    EXPECT_TRUE(Send(EventWaffleRewardMsg{reward}));
    EXPECT_FALSE(Send(EventWaffleRewardMsg{reward}));
    EXPECT_EQ(Save().GetItemCount(reward->rewardId), owned + reward->rewardCount);
}

TEST_F(WaffleTest, APrizeIsThePlayersBeforeTheIronOpensEvenIfTheWindowGoes) {
    const auto plate = WafflePlates()[1];
    kWaffles.Set(mProgress, plate->gachaPrice);
    auto& popup = OpenPopup<UIEventWafflePopup>(LimitedEvent::WAFFLE);
    // Drawn separately from the tap's own prize, so the test relies on this plate giving the same
    // item each time. How many it gives is left open.
    const int prize = PrizeOf(plate)->itemId;
    const int64_t owned = Save().GetItemCount(prize);
    Tap(popup, "plate_2/draw");
    TickFor(0.5f);
    EXPECT_TRUE(UIUtils::GetClickLock());
    EXPECT_GT(Save().GetItemCount(prize), owned);
    // Hiding the popup in the middle of the draw must release the lock; the prize is already in
    // the save.
    popup.Object().SetActive(false);
    TickFor(0.1f);
    EXPECT_FALSE(UIUtils::GetClickLock());
}

} // namespace
} // namespace game
