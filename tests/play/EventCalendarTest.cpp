// A player lives through the four weeks of the event calendar.

#include "engine/ui/HitBox.h"
#include "engine/ui/UIRoot.h"
#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventVisits.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class EventCalendar : public PlayTest {
protected:
    /// Without hearts, which come by themselves.
    static int64_t CountGoods() {
        // Sums the counts of the items, whatever their kind. The tests only compare sums, so a
        // prize of any item makes the number rise.
        int64_t count = 0;
        for (const RowRef<ItemTable>& item : TableStore::Rows<ItemTable>()) {
            if (item->index != static_cast<int>(GoodsType::Heart))
                count += CachingManager::Instance()->GetItemCount(item->index);
        }
        return count;
    }
};

TEST_F(EventCalendar, EachEventSoonGivesAPrizeToWhoPlaysTwoStagesADay) {
    std::set<std::string_view> taken;
    // An event is owed while it has given nothing yet and its button is on the screen. Events
    // outside their weeks are passed over.
    const auto isOwed = [&](const EventVisit& event) {
        return !taken.contains(event.button) && FindEventButton(event.button);
    };
    Begin("--reached 45");
    Play("enter; wait 1");
    for (int day = 0; day < 28; ++day) {
        // Stages are played only on days when some event still owes a prize, which shortens the
        // run.
        if (std::ranges::any_of(kEventVisits, isOwed))
            Play("win; win; restart; enter; wait 1; tap @quests; wait 1; tap @take_all; wait 2; enter; wait 1");
        for (const EventVisit& event : kEventVisits) {
            // The badge shows that there is something to do. An event without one waits for a
            // later day.
            if (!isOwed(event) || !HasBadge(*FindEventButton(event.button))) continue;
            SCOPED_TRACE(event.button);
            const int64_t before = CountGoods();
            Tap(event.button);
            Play("wait 1");
            Play(fmt::format("tap @{}; {}", event.deed, event.then));
            // A lock left behind would swallow the player's next taps.
            EXPECT_FALSE(UIUtils::GetClickLock());
            const int64_t after = CountGoods();
            if (after > before) taken.insert(event.button); // A throw of the die may find nothing.
            // The crash comes right after the prize. The same count after coming back shows that
            // the prize was saved and wasn't given twice.
            Play("crash; enter; wait 1");
            EXPECT_EQ(CountGoods(), after);
        }
        Play("skip 1d; wait 1");
    }
    // Each event must have paid at least once within the 28 days.
    for (const EventVisit& event : kEventVisits) EXPECT_TRUE(taken.contains(event.button)) << event.button;
}

TEST_F(EventCalendar, AnAdvertisementThatOutlastsItsEventPaysOnce) {
    struct Case {
        std::string event, button, watch, then;
    };
    for (const auto& [event, button, watch, then] :
         {Case{"FORTUNE", "e_fortune", "crack", "wait 4"}, Case{"CAPSULE", "e_capsule", "clip", "wait 4"},
          Case{"MAGICPOT", "e_magicpot", "clip", "wait 1; tap @gold; wait 5"}}) {
        SCOPED_TRACE(event);
        Begin("--reached 45 --event " + event);
        Play("enter; wait 1");
        const int64_t before = CountGoods();
        // The event runs out while the advertisement is still open: the server stops, eight days
        // pass, and only then is the advertisement closed. The player must still get the prize.
        Play(fmt::format("tap @{}; wait 1; tap @{}; wait 3; server stop; skip 8d; wait 3; tap @done; {}", button, watch,
                         then));
        const int64_t after = CountGoods();
        EXPECT_GT(after, before);
        // A second try must meet the notice that the event has ended, and the goods stay as they
        // were.
        Play(fmt::format("back; wait 1; tap @{}; until \"This event has ended\"", watch));
        EXPECT_EQ(CountGoods(), after);
        Play("crash; enter; wait 1");
        // Not an exact match, since coming back on a later day can add the daily gift.
        EXPECT_GE(CountGoods(), after) << "with the next daily gift";
    }
}

// The badge is off once the cookie is cracked. Ten minutes later it must light up without the
// player leaving the screen or tapping anything.
TEST_F(EventCalendar, TheNextCookieLightsTheBadgeWhileThePlayerLooksOn) {
    Begin("--reached 45 --event FORTUNE");
    Play("enter; tap @e_fortune; wait 1; tap @crack; wait 7; tap @done; wait 2; enter; wait 1");
    EXPECT_FALSE(HasBadge(*FindEventButton("e_fortune")));
    Play("skip 10m; wait 1");
    EXPECT_TRUE(HasBadge(*FindEventButton("e_fortune")));
}

TEST_F(EventCalendar, FiveAtATimeLeaveTheChestAndTheChallengeFree) {
    Begin("--reached 45 --event MARBLE --event BINGO");
    Play("enter; wait 1");
    // Compares the areas that take taps, not the pictures, since overlapping areas would let one
    // button take the other's taps.
    const auto areaOf = [](const SceneObject& button) {
        return button.ToWorld().Bounds(button.Find<HitBox>()->Area());
    };
    const auto events = World::Get().FindAll<UIEventWidget>(Inactive::Skip);
    // Makes sure that the row is as full as the test needs. With fewer buttons the overlap check
    // could pass without proving much.
    EXPECT_EQ(events.size(), 5u);
    for (const char* name : {"chest", "challenge"}) {
        const SceneObject& free = *UIRoot::Get().Object().FindChild(name, Depth::Descendants);
        for (const UIEventWidget* event : events)
            EXPECT_FALSE(areaOf(event->Object()).Overlaps(areaOf(free))) << event->Object().Name();
    }
}

} // namespace
} // namespace game
