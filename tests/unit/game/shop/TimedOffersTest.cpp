/*
 * Tries the windows that sell an offer which needs the server's time, while that time is slow to
 * come or can't be had. A transport wrapped around the test server delays what is fetched by 0.2
 * seconds, which leaves a gap in which a test can tap again or close the window. The number of
 * helpers in the save then tells how often the purchase went through.
 */
#include "engine/ui/Button.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/UIShopBuyPopup.h"
#include "game/stage/shops/UIWindowStageItemShop.h"
#include "game/stage/shops/UIWindowStageReadyShop.h"
#include "game/tables/rows/ItemRows.h"
#include "support/AccountTest.h"

namespace game {
namespace {

constexpr int kOffer = 77;
constexpr int kHelper = 88;
constexpr int kOtherHelper = 99;

/// The same server, but what is fetched from it takes a fifth of a second.
struct SlowPages : Transport {
    struct Transfer : HttpTransfer {
        // Until the time is up the transfer looks unfinished, even if the real one has its answer
        // already.
        std::optional<HttpResponse> Poll() override { return Clock::Get().Reached(due) ? real->Poll() : std::nullopt; }

        std::unique_ptr<HttpTransfer> real;
        // The wait begins when the transfer is made, and it runs on real time.
        Deadline due = Clock::Get().After(0.2f, Time::Real);
    };

    bool IsReachable(std::string_view) override { return true; }
    std::unique_ptr<SocketLink> Connect(const std::string& url) override { return server->Connect(url); }
    std::unique_ptr<HttpTransfer> Fetch(const HttpRequest& request) override {
        auto transfer = std::make_unique<Transfer>();
        transfer->real = server->Fetch(request);
        return transfer;
    }

    std::shared_ptr<Transport> server;
};

/// One offer that may be bought only while the server's time is known. Nobody is logged in, so that must be fetched.
class TimedOffersTest : public AccountTest {
protected:
    TimedOffersTest() {
        GameSceneManager::Instance();
        // Item 77 has timeCheck set and shares its index with the offer below, which sells helper
        // 88. The other helpers don't have it set.
        AddContent("tables/item.csv", "index,invenType,name,desc,icon,baseId,limitType,timeCheck\n"
                                      "6,0,22000006,23000006,icon_gold,6,0,0\n"
                                      "77,2,22001011,23001011,icon_hammer,77,1,1\n"
                                      "88,2,22001011,23001011,icon_hammer,88,0,0\n"
                                      "99,2,22001011,23001011,icon_hammer,99,0,0\n");
        AddContent("tables/shop.csv", "index,tab,onSale,name,itemId,itemCount,moneyType,price\n"
                                      "77,101,1,22001011,88,1,6,4\n");
        ReloadContent();
        const auto slow = std::make_shared<SlowPages>();
        // The wrapper shares ownership of the server, so both stay alive as long as the network
        // uses them.
        slow->server = Server().shared_from_this();
        Network::Get().Install(slow);
    }

    template <class Shop> Shop& OpenFor(int helper) {
        Shop& shop = *Windows().OpenModalWindow<Shop>();
        shop.Init(*TableStore::GetData<ItemTable>(helper), {});
        return shop;
    }

    static void Click(const Component& window, std::string_view part) { PartOf(window, part).Get<Button>().Click(); }
    static int64_t Bought() { return Save().GetItemCount(kHelper); }
};

TEST_F(TimedOffersTest, ThePopupBuysNothingWithoutTheTimeAndOnceWithIt) {
    const auto& popup = *Windows().OpenModalWindow<UIShopBuyPopup>({.offer = TableStore::GetData<ShopTable>(kOffer)});
    Settle();
    Server().Stop();
    Click(popup, "confirm");
    // The error appears only once the fetch has failed, so the test waits for it for up to 20
    // seconds.
    ASSERT_TRUE(TickUntil([] { return Shown<UINetworkErrorPopup>() != nullptr; }, 20));
    EXPECT_EQ(Bought(), 0);

    Server().Start();
    Shown<UINetworkErrorPopup>()->InActive();
    Click(popup, "confirm");
    // The second click falls into the 0.2 seconds in which the time is still being fetched, and
    // must not start another purchase.
    Click(popup, "confirm");
    Settle();
    EXPECT_EQ(Bought(), 1);
}

TEST_F(TimedOffersTest, AHelpersShopForgetsTheTapOfAnEarlierVisit) {
    auto& shop = OpenFor<UIWindowStageReadyShop>(kHelper);
    Settle();
    Click(shop, "0/card/button/buy");
    // The window is closed while its tap still waits for the time. It is then opened for another
    // helper, and the answer that arrives must not buy anything for the earlier visit.
    shop.InActive();
    OpenFor<UIWindowStageReadyShop>(kOtherHelper);
    Settle();
    EXPECT_EQ(Bought(), 0);

    shop.InActive();
    OpenFor<UIWindowStageReadyShop>(kHelper);
    Settle();
    Click(shop, "0/card/button/buy");
    // Back at the first helper a tap works again, and two of them still buy once.
    Click(shop, "0/card/button/buy");
    Settle();
    EXPECT_EQ(Bought(), 1);
}

TEST_F(TimedOffersTest, InsideAStageATimeThatWasToldEarlierWillDo) {
    // The time is told before the server stops, so the stage's shop has no need to fetch it. The
    // purchase is complete right after the click, without a tick.
    TimeManager::Instance()->SetRealServerTime(Now());
    Server().Stop();
    const auto& shop = OpenFor<UIWindowStageItemShop>(kHelper);
    Settle();
    Click(shop, "first/card/button/buy");
    EXPECT_EQ(Bought(), 1);
}

} // namespace
} // namespace game
