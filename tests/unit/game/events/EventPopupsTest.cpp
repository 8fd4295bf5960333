/*
 * Holds the popups of many events to common rules: what they show and refuse at the end, on a new
 * day, without progress and without tables. Most tests start an event with StartEvent, change its
 * entry in `eventMasterDatas` or its progress, open the popup and then tap or let time pass. The
 * started event is at index 0 of that list, which the tests rely on when they move its beginning
 * or end. The lobby tests count event buttons instead, and one test counts redrawn quads.
 */
#include "engine/scene/World.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Tweener.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/UIEventWidget.h"
#include "game/events/capsule/UIEventCapsulePopup.h"
#include "game/events/florist/Florist.h"
#include "game/events/florist/UIEventFloristPopup.h"
#include "game/events/fortune/UIEventFortunePopup.h"
#include "game/events/roulette/Roulette.h"
#include "game/events/roulette/UIEventRouletteTicketPopup.h"
#include "game/frame/EnumUtil.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"
#include "support/EventVisits.h"
#include "support/LogLines.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using enum LimitedEvent;
using Lists = std::vector<std::vector<int64_t>>;

class EventPopupsTest : public EventTest {
protected:
    static constexpr std::string_view kOver = "This event has ended.";

    static size_t ButtonsInTheLobby() {
        const UIWindowLobby& lobby = *Windows().OpenModalWindow<UIWindowLobby>();
        // Hidden widgets are skipped, so this counts the buttons a player could see.
        return lobby.Object().FindAllBelow<UIEventWidget>(Inactive::Skip).size();
    }
    /// How many widgets' quads the next picture has to write anew.
    uint64_t CountRebuilt() {
        // The panels' counters are running totals, so the work of one picture is the difference
        // between the sums before and after it.
        const auto count = [] {
            uint64_t writes = 0;
            for (const Panel* panel : World::Get().FindAll<Panel>(Inactive::Skip)) writes += panel->Meshes().Writes();
            return writes;
        };
        const uint64_t before = count();
        // The fatal checks of GoogleTest work only in functions that return void, and this one
        // returns a number.
        ASSERT(GetEngine().Draw());
        return count() - before;
    }
};

/// All of this was earned, but the week has just ended.
TEST_F(EventPopupsTest, ATapAfterTheEndSaysThatTheEventIsOver) {
    struct Case {
        LimitedEvent kind;
        Lists progress;
        std::string_view button;
    };
    ClearStages(40);
    // A case pairs a button with progress that would let it do something if the event were still
    // running. The roulette comes three times because its buttons take different ways to the same
    // message.
    for (const Case& each : {
             Case{ROULETTE, {{}, {8, 0, 2, 12}, {}}, "spin"},
             Case{ROULETTE, {{}, {8, 0, 2, 12}, {}}, "reward_2/reward/take"},
             Case{ROULETTE, {{}, {0, 0, 0, 12}, {}}, "more"},
             Case{MARBLE, {{}, {0, 0, 0, 0, 0}, {}}, "more"},
             Case{RUN, {{0}, {0}}, "take"},
             Case{BOMB, {{90}, {0}}, "fire"},
             Case{FLORIST, {{}, {500}, {}, {}}, "0/buy"},
             Case{WAFFLE, {{0}, {500}, {9}, {}}, "plate_1/draw"},
             Case{WAKE, {{}, {}, {}}, "reward_1/reward/take"},
             Case{BINGO, {{}, {}, {2001, 2002, 2003}, {}}, "row_reward_1/take"},
             Case{MAGICPOT, {{}, {0}, {0, 0, 0}}, "clip"},
         }) {
        SCOPED_TRACE(fmt::format("{} {}", EnumName(each.kind), each.button));
        EventApiData& progress = StartEvent(each.kind, 2);
        progress.last = 9;
        // An empty list in a case keeps what StartEvent put there.
        for (size_t list = 0; list < each.progress.size(); ++list)
            if (!each.progress[list].empty()) progress.data[list] = each.progress[list];
        OpenEventPopup(each.kind);
        TickFor(0.5f);
        // The cast to a reference throws if something other than an event popup is on top.
        auto& popup = dynamic_cast<UIEventBasePopup&>(*Windows().GetTopUI());
        // Copied after the opening, so that the comparison covers just the tap.
        const Lists before = progress.data;
        // The end moves to a minute ago only after the popup is open; it was opened while the
        // event still ran.
        Save().GameCache().eventCache.eventMasterDatas[0].end = Now() - 60;
        Tap(popup, each.button);
        Tick();
        EXPECT_TRUE(Shows(kOver));
        EXPECT_EQ(progress.data, before);
        EXPECT_FALSE(UIUtils::GetClickLock());
        // The message needs this time to go away. Otherwise the next case could pass on the text
        // left by this one.
        TickFor(3);
        popup.Close();
        TickFor(1);
    }
}

TEST_F(EventPopupsTest, ATicketAfterTheEndSaysSoToo) {
    RouletteProgress::kStagesToday.Set(StartEvent(ROULETTE), 9);
    auto& tickets = *Windows().OpenModalWindow<UIEventRouletteTicketPopup>();
    tickets.SetTicketCallBack({});
    TickFor(0.5f);
    Save().GameCache().eventCache.eventMasterDatas[0].end = Now() - 60;
    Tap(tickets, "ticket_1/ticket/take");
    Tick();
    EXPECT_TRUE(Shows(kOver));

    TickFor(3);
    // If the first message were still on screen, the check after the second tap would prove
    // nothing.
    ASSERT_FALSE(Shows(kOver));
    Tap(tickets, "play");
    Tick();
    EXPECT_TRUE(Shows(kOver)) << "no stage earns a ticket any more";
}

TEST_F(EventPopupsTest, APopupThatIsOpenAtTheEndSaysThatItHasCome) {
    for (const LimitedEvent kind : {CAPSULE, ROULETTE}) { // One counts the time down, the other shows it once.
        SCOPED_TRACE(EnumName(kind));
        StartEvent(kind, 2);
        // Skipping 40 seconds passes this end by 10 without opening the popup again.
        Save().GameCache().eventCache.eventMasterDatas[0].end = Now() + 30;
        OpenEventPopup(kind);
        TickFor(0.5f);
        const auto& popup = dynamic_cast<UIEventBasePopup&>(*Windows().GetTopUI());
        EXPECT_EQ(TextOf(popup, "time/left"), "Ends soon");
        Skip(40);
        TickFor(0.2f);
        EXPECT_EQ(TextOf(popup, "time/left"), "Ended");
        PressBack();
        TickFor(1);
    }
}

TEST_F(EventPopupsTest, AnOpenPopupShowsTheNewDay) {
    EventApiData& progress = StartEvent(FLORIST, 1);
    // The list on the right is built in full before the assignment, so it may read the old
    // `data[0]`.
    progress.data = {progress.data[0], {500}, {1}, {1}};
    auto& popup = OpenPopup<UIEventFloristPopup>(FLORIST);
    EXPECT_FALSE(PartOf(popup, "0/buy").IsActive());
    // The popup isn't reopened, so its button has to come back through a tick alone.
    Skip(kDay);
    TickFor(0.2f);
    EXPECT_TRUE(PartOf(popup, "0/buy").IsActive());
}

TEST_F(EventPopupsTest, ATickOfItsClockRebuildsOnlyThatText) {
    for (const LimitedEvent kind : {CAPSULE, FORTUNE, MAGICPOT, NIGHTSHIFT, TREASURE, WAFFLE}) {
        SCOPED_TRACE(EnumName(kind));
        StartEvent(kind);
        OpenEventPopup(kind);
        TickFor(2);
        TimeManager::Instance()->StopTime(); // The toys hold still.
        // A moving toy would rewrite its own quads and hide what the clock costs.
        for (Tweener* toy : World::Get().FindAll<Tweener>(Inactive::Skip)) toy->SetEnabled(false);
        Tick();
        // The result is dropped: this picture takes up the writes still due from the opening, so
        // the counts below start from nothing.
        CountRebuilt();
        for (const int days : {1, 2}) {
            TimeManager::Instance()->SetRealServerTime(Now() + days * kDay);
            Tick();
            // One widget, the text with the time left, may be written when the clock jumps, and
            // the next picture with the same text must write none.
            EXPECT_EQ(CountRebuilt(), 1U);
            Tick();
            EXPECT_EQ(CountRebuilt(), 0U);
        }
        // Time has to run again before the popup closes and the next one opens.
        TimeManager::Instance()->ResetTimeScale();
        PressBack();
        TickFor(1);
    }
}

TEST_F(EventPopupsTest, AnEventThatBeganSinceTheGamesStartCanBePlayedFromTheLobby) {
    StartEvent(ROULETTE);
    EventMasterData& master = Save().GameCache().eventCache.eventMasterDatas[0];
    // The check below runs a minute before the beginning and therefore makes no progress. The
    // lobby has to make it when the clock is past that point.
    master.begin = Now() + 60;
    Save().GameCache().eventCache.events = {};
    Save().CheckEventData();
    TimeManager::Instance()->SetRealServerTime(Now() + 120);
    EXPECT_EQ(ButtonsInTheLobby(), 1U);
    EXPECT_TRUE(IsShowEventAlarm(master)) << "the first spin is free";

    Save().GameCache().eventCache.events = {};
    // The progress is cleared again, so the end of the stage has to create it first and then count
    // the stage, even though it was lost.
    EndStage(StageSuccess::No);
    ASSERT_TRUE(Save().GetEventData(master.id)) << "it began during the stage";
    EXPECT_EQ(RouletteProgress::kStagesToday.Of(*Save().GetEventData(master.id)), 1);
}

TEST_F(EventPopupsTest, AnEventThatThisVersionDoesNotKnowHasNoButton) {
    StartEvent(ROULETTE);
    auto& masters = Save().GameCache().eventCache.eventMasterDatas;
    // This has to be a copy, as `push_back` may move the elements of the list it came from.
    EventMasterData strange = masters[0];
    strange.name = "BALLOON";
    strange.id = 77;
    masters.push_back(strange);
    EXPECT_EQ(ButtonsInTheLobby(), 1U);
}

TEST_F(EventPopupsTest, APopupWithoutProgressClosesAndTheLogSaysWhereThatBegins) {
    StartEvent(ROULETTE).data = {};
    // It must exist before the popup opens in order to catch the line written then.
    LogLines log;
    OpenEventPopup(ROULETTE);
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("`ProgressAtStart`")));
    TickFor(1);
    EXPECT_TRUE(Windows().ShownWindows().empty());
}

TEST_F(EventPopupsTest, WithoutItsTablesAnEventOffersNothingAndBreaksNothing) {
    // Each table is replaced by one with a header and no rows, so lookups find nothing although
    // the file is there.
    for (const std::string_view table :
         {"e_run", "e_roulette", "e_capsule", "e_florist", "e_fortune", "e_waffle", "e_waffle_gacha", "e_wake",
          "e_bingo_quest", "e_bingo_reward", "e_marble", "e_marble_board", "e_magicpot", "e_nightshift",
          "e_nightshift_quest", "e_treasure", "gacha", "randomshop_table"})
        AddContent(fmt::format("tables/{}.csv", table), "index,note\n");
    ReloadContent();
    // Stops here if the replacement didn't take effect, because the loop would then test the full
    // tables.
    ASSERT_EQ(TableStore::GetTableCount<EventFloristTable>(), 0);
    for (const LimitedEvent kind : BuiltEvents()) {
        SCOPED_TRACE(EnumName(kind));
        StartEvent(kind, 2);
        OpenEventPopup(kind);
        TickFor(1);
        if (kind == MARBLE) Tap(*Windows().GetTopUI(), "roll");
        PressBack();
        TickFor(1);
        // A lock that stayed behind would block taps in whatever is opened next.
        EXPECT_FALSE(UIUtils::GetClickLock());
    }
}

} // namespace
} // namespace game
