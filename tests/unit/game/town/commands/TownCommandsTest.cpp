/*
 * Sends the town's commands one by one and checks what they cost, what they bring and when they
 * are refused. Many are sent twice in a row, because a second tap must neither pay nor reward
 * again. Time is moved by Return and SetDate, and some checks are repeated after a restart to show
 * that the result was saved, not just held in memory. Where the server matters, its time or its
 * answer is set by hand.
 */
#include "game/net/WebManager.h"
#include "game/save/SaveFiles.h"
#include "game/town/commands/BuildingConstruct.h"
#include "game/town/commands/BuildingGachaGet.h"
#include "game/town/commands/BuildingLevelUp.h"
#include "game/town/commands/BuildingMove.h"
#include "game/town/commands/BuildingSell.h"
#include "game/town/commands/BuildingShopBuy.h"
#include "game/town/commands/BuildingShopSellItemRefrsh.h"
#include "game/town/commands/OpenField.h"
#include "game/town/commands/PimDebuffRemove.h"
#include "game/town/commands/PimGoldGet.h"
#include "game/town/model/BuildingShop.h"
#include "game/town/model/ProduceRequests.h"
#include "support/TownModelTest.h"

namespace game {
namespace {

using enum GoodsType;

// Indexes of building rows. The next level of the cottage is kCottage + 1, which the tests use
// both as a result and as a building that cannot be built directly.
constexpr int kCottage = 61;
constexpr int kToyShop = 101;
constexpr int kWell = 131;
constexpr int kDock = 151;
constexpr int kCocoa = 3001;

class TownCommandsTest : public TownModelTest {
protected:
    static bool Build(int building, int fieldId) {
        return Send(BuildingConstructMsg{.fieldId = fieldId, .buildingIndex = building});
    }
    // One line for the three amounts, so a failed comparison shows them all together.
    static std::string Purse() {
        return fmt::format("{}S {}G {}D", Save().GetItemCount(Star), Save().GetItemCount(Gold),
                           Save().GetItemCount(Diamond));
    }
    /// What the town is, now and after a crash.
    void ExpectAlsoAfterACrash(std::string_view purse, int fieldId, int type) {
        // The first round looks at the town in memory and the second at what was loaded from the
        // save, so a change that was never written fails in the second alone.
        for (const bool isAfterCrash : {false, true}) {
            if (isAfterCrash) {
                RestartSave();
                Town().SetMyWorld();
            }
            EXPECT_EQ(Purse(), purse) << isAfterCrash;
            EXPECT_EQ(TypeOn(fieldId), type) << isAfterCrash;
        }
    }
};

TEST_F(TownCommandsTest, AFieldIsClearedBuiltOnRaisedAndSoldAndEachPriceIsPaidOnce) {
    Give(Star, 9);
    Give(Gold, 500);
    EXPECT_TRUE(Send(OpenFieldMsg{kRock}));
    EXPECT_FALSE(Send(OpenFieldMsg{kRock})) << "the second tap";
    // Opening took 5 of the 9 stars. The cottage then takes 3, its next level takes all 500 gold,
    // and the sale gives 1 star back, which makes 2.
    ExpectAlsoAfterACrash("4S 500G 30D", kRock, 31);

    EXPECT_TRUE(Build(kCottage, kRock));
    EXPECT_FALSE(Build(kCottage, kRock));
    ExpectAlsoAfterACrash("1S 500G 30D", kRock, kCottage);

    EXPECT_TRUE(Send(BuildingLevelUpMsg{IdOn(kRock)}));
    EXPECT_FALSE(Send(BuildingLevelUpMsg{IdOn(kRock)})) << "2000 gold";
    ExpectAlsoAfterACrash("1S 0G 30D", kRock, kCottage + 1);

    // Kept from before the sale, because the field has another id afterwards; the second sale must
    // be refused for the old one.
    const int64_t sold = IdOn(kRock);
    EXPECT_TRUE(Send(BuildingSellMsg{sold}));
    EXPECT_FALSE(Send(BuildingSellMsg{sold}));
    ExpectAlsoAfterACrash("2S 0G 30D", kRock, 31);
}

TEST_F(TownCommandsTest, WhatCannotBePaidOrDoesNotFitChangesNothing) {
    Give(Star, 2);
    // Two stars are too few for the cottage at 3 and for the rock at 5.
    EXPECT_FALSE(Build(kCottage, kFirstField));
    EXPECT_FALSE(Send(OpenFieldMsg{kRock}));
    GiveAll();
    // From here on money is no obstacle. The rock has not been cleared, kCottage + 1 is not a
    // first level, and the tower can be neither sold nor moved onto the big rock.
    EXPECT_FALSE(Build(kCottage, kRock));
    EXPECT_FALSE(Build(kCottage + 1, kFirstField));
    EXPECT_FALSE(Send(BuildingSellMsg{IdOn(kTower)}));
    EXPECT_FALSE(Send(BuildingSellMsg{IdOn(kRock)})) << "a sale must not clear rocks";
    EXPECT_FALSE(Send(BuildingMoveMsg{IdOn(kTower), kTower, kBigRock}));
    ExpectAlsoAfterACrash("30000S 30000G 30000D", kFirstField, 31);
}

TEST_F(TownCommandsTest, AClockThatIsSetBackGivesNoIdTwice) {
    GiveAll();
    std::set<int64_t> ids;
    for (int round = 0; round < 5; ++round) {
        SetDate(kStartTime - 18); // The start town's ids begin here.
        ASSERT_TRUE(Build(kCottage, kFirstField));
        // The clock goes back to the same second in each round, yet the ten ids of five buildings
        // and five sales must all differ.
        EXPECT_TRUE(ids.insert(IdOn(kFirstField)).second);
        ASSERT_TRUE(Send(BuildingSellMsg{IdOn(kFirstField)}));
        EXPECT_TRUE(ids.insert(IdOn(kFirstField)).second);
    }
    RestartSave();
    Town().SetMyWorld();
    // Buildings are kept by id, so one that was given twice would have replaced a building and
    // left fewer than 18.
    EXPECT_EQ(Town().GetMyBuildingList().size(), 18);
}

TEST_F(TownCommandsTest, GoldIsCollectedOnceAndANewRoundTakesItsTime) {
    Give(Gold, 0);
    const int64_t pip = MoveIn(4001).id();
    const int64_t moss = MoveIn(4002).id();
    // Pip is named twice but gives its 50 once, and moss adds 80. Counting pip twice would make
    // 180.
    EXPECT_TRUE(Send(PimGoldGetAllMsg{{pip, pip, moss}}));
    EXPECT_EQ(Save().GetGoldCount(), 130);
    EXPECT_FALSE(Send(PimGoldGetMsg{pip}));

    // 29 minutes are too short, and the 2 more below make 31, which is enough.
    Return(29 * 60);
    EXPECT_FALSE(Send(PimGoldGetMsg{pip}));
    Return(2 * 60);
    EXPECT_TRUE(Send(PimGoldGetMsg{pip}));
    EXPECT_EQ(Save().GetGoldCount(), 180);
}

TEST_F(TownCommandsTest, GoldCollectedWithoutALoginIsNotReadyAgainAtTheNext) {
    const int64_t pip = MoveIn(4001).id();
    // Collects with no login and the server time at 0. The round that begins then must still be
    // running a minute after the login, or the same gold could be taken again at once.
    LoginState::Set({});
    TimeManager::Instance()->SetRealServerTime(0);
    EXPECT_TRUE(Send(PimGoldGetMsg{pip}));
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
    Return(60);
    EXPECT_FALSE(Send(PimGoldGetMsg{pip}));
}

TEST_F(TownCommandsTest, AnAilingResidentKeepsItsGoldUntilACupOfCocoa) {
    PimWrappingData& moss = MoveIn(4002);
    moss.data().s = static_cast<int>(VeriRodDebuffStateType::Hunger);
    EXPECT_FALSE(Send(PimGoldGetMsg{moss.id()}));
    const int64_t cups = Save().GetItemCount(kCocoa);
    EXPECT_TRUE(Send(PimDebuffRemoveMsg{.pimId = moss.id()}));
    // The second cup is refused and not used up, which is why one cup is missing below and not
    // two.
    EXPECT_FALSE(Send(PimDebuffRemoveMsg{.pimId = moss.id()}));
    EXPECT_EQ(Save().GetItemCount(kCocoa), cups - 1);
    EXPECT_TRUE(Send(PimGoldGetMsg{moss.id()}));
}

TEST_F(TownCommandsTest, TheToyShopSellsEachOfferOnceAndRenewsItsShelf) {
    GiveAll();
    Put(kToyShop, kFirstField);
    const int64_t shop = IdOn(kFirstField);
    const RandomShopData* shelf = GetBuildingShopInfo(shop);
    ASSERT_TRUE(shelf);
    ASSERT_EQ(shelf->shopList.size(), 4);
    const int first = shelf->shopList.front().index;
    const RowRef<RandomShopTable> offer = TableStore::GetNullableData<RandomShopTable>(first);
    // Without the offer's currency the purchase must fail and leave buyCount at 0, or the offer
    // would be gone without being paid for.
    Give(GoodsType{offer->buyType}, 0);
    EXPECT_FALSE(Send(BuildingShopBuyMsg{shop, first}));
    EXPECT_EQ(shelf->shopList.front().buyCount, 0) << "nothing was paid";
    GiveAll();
    EXPECT_TRUE(Send(BuildingShopBuyMsg{shop, first}));
    EXPECT_FALSE(Send(BuildingShopBuyMsg{shop, first}));
    // GiveAll set each amount to 30000, and the refused second purchase has taken nothing.
    EXPECT_EQ(Save().GetItemCount(offer->buyType), 30000 - offer->buyValue);

    EXPECT_TRUE(Send(BuildingShopSellItemRefrshMsg{static_cast<int>(Diamond), shop, 2}));
    EXPECT_EQ(GetBuildingShopInfo(shop)->refreshCount, 1);
    // The renewal cost the 2 diamonds named in the message.
    EXPECT_EQ(Save().GetDiamondCount(), 29998);

    const int64_t begun = GetBuildingShopInfo(shop)->refreshTime;
    Return(kDay - 1);
    EXPECT_EQ(GetBuildingShopInfo(shop)->refreshCount, 1);
    Return(kDay + 100);
    EXPECT_EQ(GetBuildingShopInfo(shop)->refreshCount, 0);
    // The two waits come to two days and 99 seconds, but refreshTime moves by whole days alone.
    // Otherwise the hour of renewal would drift with each late visit.
    EXPECT_EQ(GetBuildingShopInfo(shop)->refreshTime, begun + 2 * kDay) << "it keeps its hour";
    EXPECT_FALSE(GetBuildingShopInfo(IdOn(kTower)));
}

TEST_F(TownCommandsTest, EachVoyageOfADayBringsOneGiftAndTheSeventhIsTheLast) {
    Put(kDock, kBigRock);
    const int64_t dock = IdOn(kBigRock);
    int gifts = 0;
    // Eight voyages of 1801 seconds take about four hours. The eighth fails because of the daily
    // limit, since the wait is over by then.
    for (int voyage = 1; voyage <= 8; ++voyage) {
        gifts += Send(BuildingGachaGetMsg{dock});
        EXPECT_FALSE(Send(BuildingGachaGetMsg{dock})) << "they have just left";
        Return(1801);
    }
    EXPECT_EQ(gifts, 7);
    // The town starts with 30 diamonds, so the seventh voyage brought 5.
    EXPECT_EQ(Save().GetDiamondCount(), 35) << "the last brings diamonds";
    Return(kDay);
    EXPECT_TRUE(Send(BuildingGachaGetMsg{dock}));
}

TEST_F(TownCommandsTest, VoyagesOfADayThatIsStillToComeDontCount) {
    Put(kDock, kBigRock);
    AttendanceCache& attend = Save().GameCache().userCache.attend;
    // The day is kept as one number, year, month and day. A full count from another date must not
    // use up today's voyages, so the count starts again at 1.
    attend.shipExpire = 20990101; // The clock was set back since.
    attend.shipCnt = 7;
    EXPECT_TRUE(Send(BuildingGachaGetMsg{IdOn(kBigRock)}));
    EXPECT_EQ(attend.shipCnt, 1);
}

TEST_F(TownCommandsTest, NobodyGetsTheVoyagesOfADayTwiceByChangingTheDate) {
    BuildingWrappingData& dock = Put(kDock, kBigRock);
    // Here the voyages follow each other without a wait, so that it is the count of the day that
    // ends them.
    const auto sail = [&dock] {
        dock.data().e = 0;
        Save().DirtyCaching();
        return Send(BuildingGachaGetMsg{dock.id()});
    };
    // Sails until the first refusal and returns the number of gifts for that date.
    const auto sailOn = [&](int64_t day) {
        SetDate(kStartTime + day * kDay);
        Tick();
        int gifts = 0;
        while (sail()) ++gifts;
        return gifts;
    };
    EXPECT_EQ(sailOn(0), 7);
    // With the server time known, the date set on the device changes nothing, whether it lies
    // before or after.
    for (const int64_t day : {-3, 0, 1, 0, 400, 0}) EXPECT_EQ(sailOn(day), 0) << day;
    // Without a server time a later date does open seven new voyages, but going back to an earlier
    // day or coming again to day 1 gives none.
    TimeManager::Instance()->SetRealServerTime(0);
    for (const auto [day, gifts] : {std::pair{-3, 0}, {0, 0}, {1, 7}, {0, 0}, {1, 0}})
        EXPECT_EQ(sailOn(day), gifts) << day << ", and only the device tells the date";
}

TEST_F(TownCommandsTest, TheWellGivesOnlyWhatTheServerHasConfirmed) {
    BuildingWrappingData& well = Put(kWell, kFirstField);
    // A new well gives nothing by itself. It has to be waiting for a check when the answer comes,
    // and the answer ends the waiting, so a second one is turned away and one confirmation gives
    // one gift.
    EXPECT_FALSE(Send(BuildingGachaGetMsg{well.id()}));
    well.SetProduceState(ProduceStateType::RS_PRODUCE_CHECK);
    EXPECT_TRUE(well.ProduceCheck(true, Now() + 43200));
    EXPECT_FALSE(well.ProduceCheck(true, Now())) << "nobody asked twice";
    Save().DirtyCaching();
    EXPECT_TRUE(Send(BuildingGachaGetMsg{well.id()}));
    EXPECT_FALSE(Send(BuildingGachaGetMsg{well.id()}));
}

TEST_F(TownCommandsTest, AWellWhoseServerStaysSilentCanBeAskedAgain) {
    using enum ProduceStateType;
    BuildingWrappingData& well = Put(kWell, kFirstField);
    well.SetProduceState(RS_PRODUCE_CHECK);
    RequestProduceCheck(well.id());
    // Stands for a server that never answers. The state must go back from RS_PRODUCE_CHECK to
    // COMPLETE, and below from RS_BEGIN to NONE; otherwise the well would wait forever and could
    // not be asked again.
    WebManager::Instance()->CancelRequests();
    EXPECT_EQ(well.ProduceState(), COMPLETE);

    well.SetProduceState(RS_BEGIN);
    RequestProduceBegin(well.id());
    WebManager::Instance()->CancelRequests();
    EXPECT_EQ(well.ProduceState(), NONE);
}

} // namespace
} // namespace game
