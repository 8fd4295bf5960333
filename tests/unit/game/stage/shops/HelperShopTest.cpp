/*
 * Opens the two helper shops over a running stage and checks what a purchase costs, that the clock
 * waits meanwhile and how a used-up advertisement is shown. OpenFor hands the shop the helper's
 * row and a callback that writes "bought" into the diary, so an empty diary means that the
 * callback has not run.
 */
#include "game/stage/shops/UIWindowStageItemShop.h"
#include "game/stage/shops/UIWindowStageReadyShop.h"
#include "game/tables/rows/ItemRows.h"
#include "support/StageTest.h"

namespace game {
namespace {

constexpr int kLineBlock = 1001;
constexpr int kHammer = 1011;

class HelperShopTest : public StageTest {
protected:
    template <class Shop> Shop& OpenFor(int helper) {
        Windows().OpenModalWindow<Shop>()->Init(*TableStore::GetData<ItemTable>(helper), Note("bought"));
        return WaitFor<Shop>();
    }
};

TEST_F(HelperShopTest, TheClockStandsStillWhileHelpersAreBoughtOnce) {
    PassTheGate();
    Begin({.drawing = kNoMoveWins, .limit = 30, .limitType = LimitType::Time});
    const int64_t hammers = Save().GetItemCount(kHammer);
    const int64_t diamonds = Save().GetDiamondCount();
    const auto& shop = OpenFor<UIWindowStageItemShop>(kHammer);
    const int seconds = Stage().CurrentLimit();

    Tap(shop, "second/card/button/buy");
    // The second tap must buy nothing more: three hammers for ten diamonds, not six for twenty.
    Tap(shop, "second/card/button/buy");
    TickFor(3);
    EXPECT_EQ(Stage().CurrentLimit(), seconds);
    EXPECT_EQ(Save().GetItemCount(kHammer), hammers + 3);
    EXPECT_EQ(TextOf(shop, "owned"), std::to_string(diamonds - 10));
    // The callback is held back until "take" is tapped on the top window; only then does the clock
    // run on.
    EXPECT_EQ(TakeDiary(), "");

    Tap(*Windows().GetTopUI(), "take");
    TickFor(3);
    EXPECT_EQ(TakeDiary(), "bought");
    EXPECT_TRUE(shop.IsClose());
    EXPECT_LT(Stage().CurrentLimit(), seconds);
}

TEST_F(HelperShopTest, AUsedUpAdvertisementIsHiddenInsideAStageAndSoldOutBeforeOne) {
    PassTheGate();
    Begin({.drawing = kNoMoveWins});
    Save().LimitCountAdd(10403, Now(), Paid::No);
    Save().LimitCountAdd(10103, Now(), Paid::No);

    EXPECT_FALSE(PartOf(OpenFor<UIWindowStageItemShop>(kHammer), "third").IsActive());
    PressBack();
    WaitForMove();
    OpenFor<UIWindowStageReadyShop>(kLineBlock);
    EXPECT_TRUE(Shows("Sold out"));
    // Closing the first shop with the back key is no purchase and leaves no note.
    EXPECT_EQ(TakeDiary(), "");
}

} // namespace
} // namespace game
