/*
 * Covers the roulette from earning tickets to spinning and collecting rewards for many spins.
 * Stages played make tickets available, tickets add spins, and a spin trades one of these for a
 * random prize. The prize is saved at once while the wheel still turns behind a click lock, so
 * tests look at the save in the middle of the animation. Day changes and the event's end are
 * reached by skipping time.
 */
#include "game/events/roulette/Roulette.h"
#include "engine/core/Assets.h"
#include "game/events/EventMilestones.h"
#include "game/events/roulette/UIEventRoulettePopup.h"
#include "game/events/roulette/UIEventRouletteTicketPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace RouletteProgress;

class RouletteTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::ROULETTE);

    // Counts of every item in table order. The prize is random, so comparing whole lists shows
    // that something was won, or that nothing was, without knowing which item.
    static std::vector<int64_t> Goods() {
        std::vector<int64_t> counts;
        for (const RowRef<ItemTable>& item : TableStore::Rows<ItemTable>())
            counts.push_back(Save().GetItemCount(item->index));
        return counts;
    }
};

TEST_F(RouletteTest, ASpinPaysOneTicketForOnePrizeThatOutlivesACrashWhileTheWheelTurns) {
    auto& popup = OpenPopup<UIEventRoulettePopup>(LimitedEvent::ROULETTE);
    const std::vector<int64_t> before = Goods();
    Tap(popup, "spin");
    TickFor(1);
    // One second in, the wheel still turns and taps are locked out, yet goods and counters have
    // already changed.
    EXPECT_TRUE(UIUtils::GetClickLock());
    const std::vector<int64_t> won = Goods();
    EXPECT_NE(won, before);
    EXPECT_EQ(std::tuple(kSpinsLeft.Of(mProgress), kSpins.Of(mProgress)), std::tuple(0, 1));

    TickFor(2.5f);
    EXPECT_TRUE(Windows().FindUIWindow<UIEventRewardPopup>(Inactive::Skip));
    TickFor(3);
    EXPECT_FALSE(Windows().FindUIWindow<UIEventRewardPopup>(Inactive::Skip)) << "it goes by itself";
    EXPECT_FALSE(UIUtils::GetClickLock());
    // The event's only starting spin is used up, so a message sent past the popup must be refused
    // too.
    EXPECT_FALSE(Send(EventRouletteMsg{GameTableManager::Instance()->GetRandomGacha(kRouletteGacha)}));
    EXPECT_EQ(Goods(), won) << "no prize without a ticket";
    Tap(popup, "more");
    EXPECT_TRUE(Windows().FindUIWindow<UIEventRouletteTicketPopup>(Inactive::Skip));
}

TEST_F(RouletteTest, AWindowThatGoesWhileTheWheelTurnsLetsTapsThroughAgain) {
    auto& popup = OpenPopup<UIEventRoulettePopup>(LimitedEvent::ROULETTE);
    Tap(popup, "spin");
    TickFor(1);
    // Hiding the window cuts the animation short, so its usual end can't be what releases the
    // lock. Without a release here the whole game would stay deaf to taps.
    popup.Object().SetActive(false);
    EXPECT_FALSE(UIUtils::GetClickLock());
}

TEST_F(RouletteTest, StagesEarnTicketsInTheirOrderAndADayBringsTheNext) {
    // Lost stages count as well: 2 are enough for the first ticket, and 2 + 3 make the five for
    // the second. With the spin the event starts with, that gives 3.
    EndStage(StageSuccess::No, 2);
    EXPECT_TRUE(Send(EventRouletteAddMsg{1}));
    EXPECT_FALSE(Send(EventRouletteAddMsg{2})) << "needs five stages";
    EndStage(StageSuccess::Yes, 3);
    EXPECT_TRUE(Send(EventRouletteAddMsg{2}));
    EXPECT_EQ(kSpinsLeft.Of(mProgress), 3);

    Skip(kDay);
    EXPECT_EQ(mProgress.data[1], (std::vector<int64_t>{0, 0, 1, 0})) << "what wasn't spent lapses";
}

TEST_F(RouletteTest, ATicketGivesOneSpinWhateverItShows) {
    std::string settings = *Assets::Get().Read("tables/config_FE.csv");
    const std::string shipped = "eRouletteProvision,\"{1,1,1}\"";
    // Without this check a changed table would pass npos to replace, which throws instead of
    // failing with a clear message.
    ASSERT_NE(settings.find(shipped), std::string::npos);
    AddContent("tables/config_FE.csv",
               settings.replace(settings.find(shipped), shipped.size(), "eRouletteProvision,\"{2,1,1}\""));
    // Must come before the popup opens, so that its labels are made from the changed setting.
    ReloadContent();
    EndStage(StageSuccess::Yes, 2);
    auto& tickets = *Windows().OpenModalWindow<UIEventRouletteTicketPopup>();
    tickets.SetTicketCallBack({});
    Settle();
    EXPECT_EQ(TextOf(tickets, "ticket_1/ticket/take/looks/count"), "x2");
    const int64_t spins = kSpinsLeft.Of(mProgress);
    Tap(tickets, "ticket_1/ticket/take");
    // The label follows the setting and says x2, but the spin count still rises by one.
    EXPECT_EQ(kSpinsLeft.Of(mProgress), spins + 1);
}

TEST_F(RouletteTest, NobodyIsToldToPlayForTicketsOnceTheDaysLastIsTaken) {
    // Eight stages are enough for all three tickets, so nothing but the taps decides when the hint
    // goes.
    EndStage(StageSuccess::No, 8);
    auto& tickets = *Windows().OpenModalWindow<UIEventRouletteTicketPopup>();
    tickets.SetTicketCallBack({});
    for (int number = 1; number <= 3; ++number) {
        // Lets the popup catch up with the ticket just taken before the hint is looked at again.
        Settle();
        EXPECT_TRUE(PartOf(tickets, "hint").IsActive());
        Tap(tickets, fmt::format("ticket_{}/ticket/take", number));
    }
    EXPECT_FALSE(PartOf(tickets, "hint").IsActive());
    EXPECT_TRUE(PartOf(tickets, "tomorrow").IsActive());
}

TEST_F(RouletteTest, OpenTicketsCountAnewOnANewDay) {
    EndStage(StageSuccess::No, 2);
    auto& tickets = *Windows().OpenModalWindow<UIEventRouletteTicketPopup>();
    tickets.SetTicketCallBack({});
    Settle();
    EXPECT_EQ(TextOf(tickets, "ticket_1/way/count"), "2/2");
    Skip(kDay);
    Tick();
    // The popup stays open through the change of day and must show the new count by itself.
    EXPECT_EQ(TextOf(tickets, "ticket_1/way/count"), "0/2");
}

TEST_F(RouletteTest, EachRewardForManySpinsIsTakenOnceByATapAndNoneAfterTheEnd) {
    // Enough spins for the second reward, which gives 3 stars. The second tap must neither pay
    // again nor add another entry to data[2].
    kSpins.Set(mProgress, 12);
    const int64_t stars = Save().GetItemCount(GoodsType::Star);
    auto& popup = OpenPopup<UIEventRoulettePopup>(LimitedEvent::ROULETTE);
    Tap(popup, "reward_2/reward/take");
    TickFor(3);
    Tap(popup, "reward_2/reward/take");
    TickFor(3);
    EXPECT_EQ(Save().GetItemCount(GoodsType::Star), stars + 3);
    EXPECT_EQ(mProgress.data[2], std::vector<int64_t>{12});
    EXPECT_TRUE(IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::ROULETTE)));

    // By now the event is over. The first reward was never taken and is refused all the same,
    // leaving the list as it was.
    Skip(6 * kDay);
    EXPECT_FALSE(Send(EventRouletteRewardMsg{kRouletteRewards.Rewards()[0]}));
    EXPECT_EQ(mProgress.data[2], std::vector<int64_t>{12});
}

} // namespace
} // namespace game
