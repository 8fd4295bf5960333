// A player lives through the four weeks of the event calendar.

#include "engine/scene/World.h"
#include "game/events/UIEventWidget.h"
#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/ClickLock.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class EventCalendar : public PlayTest {
protected:
    /// Without hearts, which come by themselves.
    static int64_t CountGoods() {
        int64_t count = 0;
        for (const RowRef<ItemTable>& item : TableStore::Rows<ItemTable>()) {
            if (item->index != static_cast<int>(GoodsType::Heart))
                count += CachingManager::Instance()->GetItemCount(item->index);
        }
        return count;
    }

    /// An event's button in the lobby's column; null while it doesn't run.
    static SceneObject* FindButton(std::string_view name) {
        for (UIEventWidget* button : World::Get().FindAll<UIEventWidget>(Inactive::Skip)) {
            if (button->Object().Name() == name) return &button->Object();
        }
        return nullptr;
    }
    static bool HasBadge(const SceneObject& button) {
        return button.FindChild("alarm", Depth::Descendants)->IsActive();
    }
};

TEST_F(EventCalendar, EachEventSoonGivesAPrizeToWhoPlaysTwoStagesADay) {
    struct Event {
        std::string_view button;
        /// What a player does there when the badge is lit.
        std::string_view steps;
        bool isTaken = false;
    };
    Event events[] = {
        {"e_run", "tap @take; wait 3"},
        {"e_treasure", "tap @open_one; wait 3"},
        {"e_roulette", "tap @spin; wait 5"},
        {"e_florist", "tap @buy; wait 3"},
        {"e_capsule", "tap @turn; wait 4"},
        {"e_bomb", "tap @fire; wait 3"},
        {"e_bingo", "tap @ready; wait 3"},
        {"e_fortune", "tap @crack; wait 7; tap @done; wait 2"},
        {"e_marble", "tap @roll; wait 7"},
        {"e_nightshift", "tap @take; wait 3"},
        {"e_magicpot", "tap @ready; wait 1; tap @gold; wait 5"},
    };
    const auto isOwed = [](const Event& event) { return !event.isTaken && FindButton(event.button); };
    Begin("--reached 45");
    Play("enter; wait 1");
    for (int day = 0; day < 28; ++day) {
        if (std::ranges::any_of(events, isOwed))
            Play("win; win; restart; enter; wait 1; tap @quests; wait 1; tap @take_all; wait 2; enter; wait 1");
        for (Event& event : events) {
            if (!isOwed(event) || !HasBadge(*FindButton(event.button))) continue;
            SCOPED_TRACE(event.button);
            const int64_t before = CountGoods();
            Tap(event.button);
            Play("wait 1");
            Play(event.steps);
            EXPECT_FALSE(UIUtils::GetClickLock());
            const int64_t after = CountGoods();
            event.isTaken = after > before; // A throw of the die may find nothing.
            Play("crash; enter; wait 1");
            EXPECT_EQ(CountGoods(), after);
        }
        Play("skip 1d; wait 1");
    }
    for (const Event& event : events) EXPECT_TRUE(event.isTaken) << event.button;
}

TEST_F(EventCalendar, TheNextCookieLightsTheBadgeWhileThePlayerLooksOn) {
    Begin("--reached 45 --event FORTUNE");
    Play("enter; tap @e_fortune; wait 1; tap @crack; wait 7; tap @done; wait 2; enter; wait 1");
    EXPECT_FALSE(HasBadge(*FindButton("e_fortune")));
    Play("skip 10m; wait 1");
    EXPECT_TRUE(HasBadge(*FindButton("e_fortune")));
}

} // namespace
} // namespace game
