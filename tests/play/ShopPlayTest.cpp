/*
 * Drives the shop, the pass and the purchase of more moves through scripted taps, and checks what
 * each purchase, cancellation or watched advertisement leaves behind. The taps go through the same
 * windows a player uses; the tests then read the save, the window objects or the shown text. Each
 * test begins its own playthrough with some stages already reached, so none depends on what
 * another bought.
 */
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "game/account/SendLoginScene.h"
#include "game/events/battlepass/UIWindowBattlePass.h"
#include "game/save/CachingManager.h"
#include "game/shop/UIShopBuyPopup.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class ShopPlay : public PlayTest {
protected:
    static CachingManager& Save() { return *CachingManager::Instance(); }
};

TEST_F(ShopPlay, TheBasketGreetsOnceCanBeCancelledAndIsBoughtOnce) {
    Begin("--reached 24");
    Play(R"(until "Play"; wait 1; tap @play; until "Lovely!"; wait 1; tap @take; wait 1; back)"); // The day's gift
    Play(R"(until "Welcome basket"; wait 1; back; wait 1)");
    // That the basket was shown has to outlive the crash, or its welcome would come again in the
    // new run.
    Play(R"(crash; until "Play"; wait 1; tap @play; until "d left"; wait 3)");
    EXPECT_FALSE(Shows("Welcome basket"));

    // The store's own dialog is cancelled first. That has to leave the popup open and usable,
    // since it is looked up right after.
    Play("tap @basket; wait 1; tap @buy; wait 1; tap @confirm; wait 1; tap @store_cancel; wait 2");
    auto* popup = UIManager::Instance()->FindUIWindow<UIShopBuyPopup>(Inactive::Skip);
    ASSERT_TRUE(popup);
    Button& confirm = popup->Object().FindChild("confirm", Depth::Descendants)->Get<Button>();
    // Two clicks with no step of the game between them, like a hasty double tap. Only one purchase
    // may follow, so the use count has to be 1 and not 2.
    confirm.Click();
    confirm.Click();
    Play("wait 1; tap @store_buy; wait 2");
    EXPECT_TRUE(Shows("in your mailbox"));
    EXPECT_EQ(Save().GetLimitUseCount(601), 1);

    Play("enter; wait 1");
    EXPECT_FALSE(Shows("d left")) << "the basket's tile";
}

TEST_F(ShopPlay, GoldForAnAdvertisementComesOnceItWasWatched) {
    Begin("--reached 12");
    Play("enter; wait 1; tap @gold; wait 1");
    const int64_t gold = Save().GetGoldCount();
    // After two seconds the advertisement still runs, so nothing is paid yet. The 100 gold come
    // with `done`.
    Play("tap @watch; wait 2");
    EXPECT_EQ(Save().GetGoldCount(), gold);
    Play("wait 5; tap @done; wait 1");
    EXPECT_EQ(Save().GetGoldCount(), gold + 100);
    EXPECT_TRUE(Shows("2 left today"));

    Play("skip 10m; wait 1; tap @watch; wait 7");
    // The scene changes under the running advertisement, and the reward must still arrive: gold +
    // 100 becomes gold + 200.
    SendLoginScene(); // As when the session ends meanwhile.
    Play("wait 5; tap @done; wait 1");
    EXPECT_EQ(Save().GetGoldCount(), gold + 200);
}

TEST_F(ShopPlay, WhoeverSleepsInTheShopFindsTheNextDaysPocketMoney) {
    Begin("--reached 12");
    Play("enter; wait 1; tap @gold; wait 1; tap @buy; wait 1; tap @confirm; wait 1");
    EXPECT_TRUE(Shows("0 left today"));
    // The shop stays open over the change of day, with no restart and no new entry that could
    // refresh the count.
    Play("skip 1d; wait 1");
    EXPECT_TRUE(Shows("1 left today"));
}

TEST_F(ShopPlay, TheGoldenPassShowsAllThatWaitsOnceItIsBoughtAndStaysThereWhileThatIsTaken) {
    Begin("--reached 24");
    Play("enter; give 2003 60; tap @pass; wait 1");
    const auto* window = UIManager::Instance()->FindUIWindow<UIWindowBattlePass>(Inactive::Skip);
    ASSERT_TRUE(window);
    const auto& levels = window->Object().FindChild("levels", Depth::Descendants)->Get<UIListView>();
    const auto scrolled = [&] { return levels.GetScrollView()->Object().Position().y; };
    const float top = scrolled();
    // The list must really have moved here, or its return to `top` after the purchase would prove
    // nothing.
    Play("drag 300 1600 300 700 0.4; wait 1");
    EXPECT_GT(scrolled(), top + 500);
    Play("tap @buy; wait 1; tap @confirm; wait 1; tap @store_buy; wait 4");
    EXPECT_NEAR(scrolled(), top, 1);

    // Leaves the list at another place. Taking a reward mustn't move it at all, hence the exact
    // comparison below.
    Play("drag 300 1400 300 1100 0.4; wait 2");
    const float left = scrolled();
    Play("tap @take; wait 1; back; wait 1");
    EXPECT_EQ(Save().GetPlayPassList(PassTrack::Free).size(), 1);
    EXPECT_EQ(scrolled(), left);
}

TEST_F(ShopPlay, WhoCannotPayForMoreMovesBuysDiamondsAndPlaysOn) {
    Begin("--reached 12");
    Play("enter; lose; wait 1");
    // Adding the negative of the count empties the purse, whatever the player began with.
    Save().AddDiamondCount(-Save().GetDiamondCount());
    Play(R"(tap @continue; until "enough diamonds"; wait 1; tap @confirm; wait 2)");
    Play(R"(tap "0.99"; wait 1; tap @confirm; wait 1; tap @store_buy; wait 2)");
    EXPECT_EQ(Save().GetDiamondCount(), 50);

    Play("back; wait 1; tap @continue; wait 2");
    // The 50 bought diamonds less 9 for the moves.
    EXPECT_EQ(Save().GetDiamondCount(), 41);
    EXPECT_TRUE(play::StageTakesTaps());
}

} // namespace
} // namespace game
