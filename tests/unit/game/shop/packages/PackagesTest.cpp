/*
 * Checks two offers of the shop against the clock and the save. The beginner package is driven by
 * hand: a test sets the final stage and the server's time, calls SettingBeginnerPackage() and
 * reads the widget's state back. The ad removal is bought by taps that lead from the lobby to the
 * confirmation, then tried again while it runs.
 */
#include "game/save/BeginnerPackage.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/packages/UIWindowShopAdRemove.h"
#include "game/tables/rows/ItemRows.h"
#include "support/LobbyTest.h"

namespace game {
namespace {

constexpr int64_t kThreeDays = 259'200;

class PackagesTest : public LobbyTest {
protected:
    static void ServerSays(int64_t time) { TimeManager::Instance()->SetRealServerTime(time); }
};

TEST_F(PackagesTest, TheBasketBeginsOnceAndRunsToItsLastSecond) {
    Save().SetFinalStage(10023);
    SettingBeginnerPackage();
    ServerSays(kStartTime);
    EXPECT_FALSE(IsBeginnerPackageShowWidget()) << "it can't begin without the server's time";

    SettingBeginnerPackage();
    ServerSays(kStartTime + kThreeDays);
    // A call at the last second must not begin the three days anew, or the package would still
    // show one second later.
    SettingBeginnerPackage();
    EXPECT_TRUE(IsBeginnerPackageShowWidget());
    ServerSays(kStartTime + kThreeDays + 1);
    EXPECT_FALSE(IsBeginnerPackageShowWidget());
    EXPECT_EQ(GetBeginnerRemainTime(), -1);
}

TEST_F(PackagesTest, TheBasketWaitsForItsStage) {
    ServerSays(kStartTime);
    // One stage below the 10023 of the test above.
    Save().SetFinalStage(10022);
    SettingBeginnerPackage();
    EXPECT_FALSE(IsBeginnerPackageShowWidget());
}

TEST_F(PackagesTest, AQuietMonthIsSoldOnlyWhileNoneRuns) {
    GameSceneManager::Instance();
    Save().AddItem(GoodsType::Diamond, 300);
    UIWindowLobby& lobby = OpenLobbyAfter(10032);
    Tap(lobby, "no_ads");
    Settle();
    Tap(*Windows().GetTopUI(), "second/button/buy");
    Settle();
    Tap(*Windows().GetTopUI(), "confirm");
    Tick();
    EXPECT_TRUE(Shows("All yours!")) << "no purse tells of it";
    Settle();
    EXPECT_TRUE(Save().IsUseAdRemovePeriod());
    EXPECT_EQ(Windows().GetTopUI(), &lobby);
    EXPECT_FALSE(IsShown(lobby, "no_ads"));

    // Opened directly, since the lobby's button is hidden by now.
    const UIWindowShopAdRemove& window = *Windows().OpenModalWindow<UIWindowShopAdRemove>();
    Settle();
    Tap(window, "second/button/buy");
    Settle();
    EXPECT_TRUE(Shows("already turned off"));
    EXPECT_EQ(Windows().GetTopUI(), &window);
}

} // namespace
} // namespace game
