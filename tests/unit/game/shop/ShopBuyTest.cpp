/*
 * Buys offers by sending ShopBuyMsg and compares the save, the log and the analytics afterwards.
 * Some tests use the shop table as it comes, others replace it through Offer with rows of their
 * own. A purchase that goes through must change price, goods, limit and log together, while a
 * refused one must leave all of them alone and show a reason.
 */
#include "game/shop/ShopBuy.h"

#include "app/standins/AnalyticsFile.h"
#include "game/analytics/LogManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/scenes/Messages.h"
#include "game/shop/items/Offers.h"
#include "game/tables/rows/ItemRows.h"
#include "support/SaveTest.h"

namespace game {
namespace {

class ShopBuyTest : public SaveTest {
protected:
    ShopBuyTest() { GameSceneManager::Instance(); }

    void Offer(std::string_view rows) {
        AddContent(
            "tables/shop.csv",
            fmt::format("index,tab,onSale,itemId,itemCount,bonus,package,moneyType,price,limitType,limitCount\n{}",
                        rows));
        // New rows count only after the reload, and the offers must be looked up after it.
        ReloadContent();
    }

    /// The entries of the log, each as "why item quantity val1".
    static std::vector<std::string> Entries() {
        std::vector<std::string> lines;
        for (const CommonLogData& entry : Save().LogsCache().commons)
            lines.push_back(fmt::format("{} {} {} {}", entry.subType, entry.idx, entry.quantity, entry.val1));
        return lines;
    }
};

TEST_F(ShopBuyTest, GoldCountsAsPaidAsFarAsItsPriceWas) {
    Offer("1,2,1,10,900,100,0,6,60,None,0\n");
    // The offer costs 60 diamonds and gives 900 + 100 = 1000 gold. Paid diamonds are spent first:
    // with 30 paid ones, 30 of the 60 were paid for, so half of the gold, 500, counts as paid.
    // With 100 the whole price is paid, and with 0 none of it.
    for (const auto [paidDiamonds, paidGold] : {std::pair{0, 0}, {30, 500}, {100, 1000}}) {
        // Both purses are emptied so that the totals of the round before don't add up.
        Save().GameCache().inventoryCache.gold = {};
        Save().GameCache().inventoryCache.diamond = {};
        Save().AddDiamondCount(paidDiamonds, Paid::Yes);
        Save().AddDiamondCount(100 - paidDiamonds);

        ASSERT_TRUE(Send(ShopBuyMsg{1}));
        EXPECT_EQ(Save().GetGoldCount(), 1000);
        EXPECT_EQ(Save().GetCopyGoldData().paidGold, paidGold);
        EXPECT_EQ(Save().GetDiamondCount(), 40);
    }
}

TEST_F(ShopBuyTest, APackageIsOnTheDiskWithItsPriceAndItsLimit) {
    const int64_t diamonds = Save().GetDiamondCount();
    const int64_t pinwheels = Save().GetItemCount(1013);
    ASSERT_TRUE(Send(ShopBuyMsg{502}));

    // The restart drops what was only in memory, so the price, the content and the limit below are
    // read back from the disk.
    RestartSave();
    EXPECT_EQ(Save().GetDiamondCount(), diamonds - 25);
    EXPECT_EQ(Save().GetItemCount(1013), pinwheels + 1);
    // The package itself isn't kept as an item; only its content is.
    EXPECT_EQ(Save().GetItemCount(5002), 0);
    EXPECT_EQ(Save().GetLimitUseCount(502), 1);
}

TEST_F(ShopBuyTest, AClockThatRanAheadLeavesNoOfferSoldOutForAYear) {
    constexpr int kDailyGold = 202;
    constexpr int kWeeklyBox = 502;
    const auto setClock = [this](int64_t days) {
        SetDate(kStartTime + days * kDay);
        Tick();
        // Limits are renewed by this call, so it must follow the new date.
        Save().ExpireDataRefresh();
    };
    const auto left = [](int offer) { return SecondsUntilRenewal(*TableStore::GetData<ShopTable>(offer)).value_or(0); };
    Save().AddDiamondCount(100);
    setClock(400);
    for (const int offer : {kDailyGold, kWeeklyBox, kWeeklyBox}) EXPECT_TRUE(Send(ShopBuyMsg{offer}));
    // The weekly offer allows two purchases, so the third is refused.
    EXPECT_FALSE(Send(ShopBuyMsg{kWeeklyBox}));
    setClock(0);
    // The purchases are dated 400 days ahead of the clock. Counting from those dates would give a
    // wait of more than a year, but the wait must stay within one period: a day or a week.
    EXPECT_LE(left(kDailyGold), kDay);
    EXPECT_LE(left(kWeeklyBox), 7 * kDay);

    // Once the server's time is known at the start date, the uses dated in the future no longer
    // hold the offers back.
    TimeManager::Instance()->SetRealServerTime(kStartTime);
    setClock(0);
    EXPECT_TRUE(Send(ShopBuyMsg{kWeeklyBox}));
    EXPECT_EQ(ButtonTypeOf(*TableStore::GetData<ShopTable>(kDailyGold)), ShopButtonType::AD);
}

TEST_F(ShopBuyTest, ARefusalChangesNothingAndSaysWhy) {
    // Each row fails for one reason: 1 costs too much, 2 gives 1 + 1 hearts where one fits, 3 has
    // its limit used up below, 4 sells an item that doesn't exist, 5 is a package without content,
    // and 6 is a package with one unknown item.
    Offer("1,2,1,10,100,0,0,6,9999,None,0\n"
          "2,3,1,5,1,1,0,6,1,None,0\n"
          "3,2,1,10,100,0,0,6,1,Once,1\n"
          "4,5,1,777,1,0,0,6,1,None,0\n"
          "5,5,1,1011,1,0,1,6,1,None,0\n"
          "6,5,1,5001,1,0,1,6,1,None,0\n");
    AddContent("tables/package.csv", "index,content,count\n5001,\"{10,777}\",\"{5,1}\"\n");
    ReloadContent();
    Save().SetHeart(4, Now());
    Save().LimitCountAdd(3, Now(), Paid::No);
    // The log is part of the state, so a refusal that still wrote an entry would be noticed.
    const auto state = [] {
        return std::tuple(Save().GetDiamondCount(), Save().GetGoldCount(), Save().GetTotalHeartCount(),
                          Save().GetLimitUseCount(3), Save().LogsCache().shops.size(), Entries());
    };
    const auto before = state();

    const std::pair<int, const char*> refusals[] = {{1, "enough diamonds"},  {2, "that many hearts"},
                                                    {3, "sold out"},         {4, "wasn't completed"},
                                                    {5, "wasn't completed"}, {6, "wasn't completed"}};
    for (const auto& [offer, words] : refusals) {
        EXPECT_FALSE(Send(ShopBuyMsg{offer})) << offer;
        Settle();
        EXPECT_TRUE(Shows(words)) << offer;
        EXPECT_EQ(state(), before) << offer;
        // The dialog is removed so that its words can't satisfy the check of the next offer.
        Windows().RemoveAllUI();
    }
    EXPECT_FALSE(Send(ShopBuyMsg{99}));
}

TEST_F(ShopBuyTest, AHeartThatComesBackDuringAnAdvertisementDoesNotTakeTheWatchedOnesPlace) {
    constexpr int kHeartForAd = 301;
    // Five hearts leave no room for a bought one, yet the one earned by an advertisement is added
    // as a sixth.
    Save().SetHeart(5, Now());
    EXPECT_TRUE(Send(ShopBuyMsg{kHeartForAd}));
    EXPECT_EQ(Save().GetTotalHeartCount(), 6);
}

TEST_F(ShopBuyTest, TheLogTellsOfPriceAndGoodsAndOfAnAdvertisementThatCostNothing) {
    ASSERT_TRUE(Send(ShopBuyMsg{203}));
    ASSERT_TRUE(Send(ShopBuyMsg{202}));
    // Offer 203 writes its price of -10 first and then its 500 gold. Offer 202 adds a single
    // entry, with a quantity of 0.
    EXPECT_EQ(Entries(), (std::vector<std::string>{"6 6 -10 203", "13 10 500 203", "12 7 0 10"}));
    ASSERT_EQ(Save().LogsCache().shops.size(), 2u);
    EXPECT_EQ(Save().LogsCache().shops.front().price, 10);
}

TEST_F(ShopBuyTest, TheAnalyticsHearOfSpentGoldByTabAndThenOfHeartsOrGoldGained) {
    AddContent("builtin/game_conf.json", R"({"mConnectDomainType": "Beta"})");
    Offer("1,3,1,5,1,1,0,10,30,None,0\n"
          "2,104,1,1011,1,0,0,10,20,None,0\n"
          "3,1,1,6,1,0,0,10,10,None,0\n"
          "4,2,1,10,90,10,0,6,1,None,0\n");
    LogManager::Install(app::MakeAnalyticsFile("analytics", 1000));
    Save().SetHeart(1, Now());
    // This covers the first three offers exactly: 30 + 20 + 10.
    Save().AddItem(GoodsType::Gold, 60);
    for (const int offer : {1, 2, 3, 4}) ASSERT_TRUE(Send(ShopBuyMsg{offer}));
    // Offer 3 costs gold too, but leaves no line. The gains include the bonus: 1 + 1 hearts and 90
    // + 10 gold.
    EXPECT_EQ(*ReadFile(Engine::Get().PlayerFolder() / "analytics.log"),
              fmt::format("{0} GoldUse Heart=30 ShopID=5\n{0} HeartGet Shop=2 ShopID=5\n"
                          "{0} GoldUse BoosterItem=20 ShopID=1011\n{0} GoldGet Shop=100 ShopID=10\n",
                          Now()));
}

} // namespace
} // namespace game
