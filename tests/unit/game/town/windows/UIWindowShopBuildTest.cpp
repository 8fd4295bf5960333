/*
 * Checks the window of a shop in the town: what a purchase costs and brings, and when new stock is
 * paid for or put on sale. The fixture writes a toy shop into the save and builds the town from
 * it; each test then opens the window with a single item, endless hearts for half an hour. Results
 * are read from the save as differences in gold, diamonds, pieces and heart time.
 */
#include "game/town/windows/UIWindowShopBuild.h"

#include "game/tables/rows/ItemRows.h"
#include "game/town/model/WorldManager.h"
#include "game/ui/windows/UICommonGoodsPopup.h"
#include "support/SaveTest.h"

namespace game {
namespace {

constexpr int64_t kShop = 7;
constexpr int kToyShop = 101;
constexpr int kEndlessHearts = 102;
constexpr int kHalfAnHour = 30 * 60;

class UIWindowShopBuildTest : public SaveTest {
protected:
    UIWindowShopBuildTest() {
        Save().GameCache().worldCache.buildings[kShop] = {.id = kShop, .type = kToyShop, .lv = 1, .p = 1001, .d = 1};
        WorldManager::Instance()->SetMyWorld();
    }

    UIWindowShopBuild& OpenWithEndlessHearts() {
        // A refreshTime of now keeps the stock from being due for renewal as the window opens.
        // Calling this again puts the hearts back on sale after they were bought.
        Save().GameCache().randomShopCache.randomShops[kShop] = {
            .id = kShop, .refreshTime = Now(), .shopList = {{.index = kEndlessHearts}}};
        auto& shop = *Windows().OpenModalWindow<UIWindowShopBuild>({kShop});
        Settle();
        return shop;
    }
    void Buy(const UIWindowShopBuild& shop) {
        Tap(shop, "buy");
        Settle();
        // Back closes what the tap has brought up over the shop, so the shop stays open for
        // another purchase.
        PressBack();
        Settle();
    }
};

TEST_F(UIWindowShopBuildTest, EndlessHeartsSayHowLongTheyLastAndASecondHalfHourFollowsTheFirst) {
    // Tops the gold up to exactly 1000, whatever a new player starts with. The hearts cost 1200:
    // later 6000 less two purchases leaves 3600.
    Save().AddItem(GoodsType::Gold, 1000 - Save().GetGoldCount());
    const UIWindowShopBuild& shop = OpenWithEndlessHearts();
    EXPECT_EQ(TextOf(shop, "lasting"), "30m");
    Buy(shop);
    EXPECT_FALSE(Save().IsUseHeartPeriod()) << "1000 gold are too little";

    Save().AddItem(GoodsType::Gold, 5000);
    const int64_t begin = Now();
    Buy(shop);
    EXPECT_NEAR(Save().GetHeartPeriodTime() - begin, kHalfAnHour, 2);
    PressBack();
    Settle();
    Buy(OpenWithEndlessHearts());
    // Both times are measured from the same begin, so the second half hour must be added to the
    // end of the first: 1800 + 1800 seconds. The 2 allows for time that passes during the test.
    EXPECT_NEAR(Save().GetHeartPeriodTime() - begin, 2 * kHalfAnHour, 2);
    EXPECT_EQ(Save().GetGoldCount(), 3600);
}

TEST_F(UIWindowShopBuildTest, NewStockIsPaidForOnlyOnceThePlayerHasSaidYes) {
    const UIWindowShopBuild& shop = OpenWithEndlessHearts();
    const int price = std::stoi(TextOf(shop, "renew/content/price/amount"));
    // Ten times the price, so that a refusal can't come from a lack of diamonds.
    Save().AddItem(GoodsType::Diamond, 10 * price - Save().GetDiamondCount());
    const auto answer = [&](std::string_view button) {
        Tap(shop, "renew");
        Settle();
        Tap(*Shown<UICommonGoodsPopup>(), button);
        Settle();
        return Save().GetDiamondCount();
    };
    EXPECT_EQ(answer("close"), 10 * price);
    EXPECT_EQ(answer("confirm"), 9 * price);
}

TEST_F(UIWindowShopBuildTest, AFingerThatIsOnItsWayWhenTheStockChangesBuysNothingElse) {
    const UIWindowShopBuild& shop = OpenWithEndlessHearts();
    Save().AddItem(GoodsType::Gold, 5000);
    // The new stock may cost gold or stars, so there is enough of both. The tap counts as a
    // purchase if the gold or the number of pieces has changed.
    Save().AddItem(GoodsType::Star, 50);
    const auto tap = [&] {
        const auto before = std::pair(Save().GetGoldCount(), Save().GetGoodsPieceCount());
        Tap(shop, "buy");
        return before != std::pair(Save().GetGoldCount(), Save().GetGoodsPieceCount());
    };
    // A day later the stock is due for a change. Taps at once and 0.1 seconds later must buy
    // nothing; once the window has settled, the same button sells again.
    SetDate(Now() + kDay);
    EXPECT_FALSE(tap());
    TickFor(0.1f);
    EXPECT_FALSE(tap());
    Settle();
    EXPECT_TRUE(tap());
}

} // namespace
} // namespace game
