/*
 * Checks the price, the limit and the timing of shots in the bomb event. The first list of
 * `progress.data` holds the bombs owned and the second the shots made, while the second argument
 * of StartEvent is the base price. The tests set these lists by hand and then send the message or
 * tap the popup.
 */
#include "game/events/bomb/Bomb.h"
#include "game/events/bomb/UIEventBombPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using BigBangTest = EventTest;

TEST_F(BigBangTest, EachShotCostsMoreBombsThanTheLastUpToTheTwentieth) {
    EventApiData& progress = StartEvent(LimitedEvent::BOMB, 10);
    const auto shoot = [] { return Send(EventBombMsg{GameTableManager::Instance()->GetBuildingRandomGacha(21)}); };
    progress.data = {{9}, {0}};
    EXPECT_FALSE(shoot());
    progress.data = {{25}, {0}};
    EXPECT_TRUE(shoot());
    // The first shot costs 10 and leaves 25 - 10 = 15. The second costs 2 * 10 = 20, so it is
    // refused below.
    EXPECT_EQ(progress.data, (std::vector<std::vector<int64_t>>{{15}, {1}}));
    EXPECT_FALSE(shoot()) << "the second needs 20";
    progress.data = {{1000}, {kMostShots}};
    EXPECT_FALSE(shoot());

    EventApiData& free = StartEvent(LimitedEvent::BOMB, 0);
    free.data = {{1000}, {0}};
    EXPECT_FALSE(shoot()) << "an event without a price gives nothing away";
}

TEST_F(BigBangTest, AShotIsSavedBeforeTheGiftLandsAndLetsTapsThroughAgain) {
    EventApiData& progress = StartEvent(LimitedEvent::BOMB, 2);
    progress.data = {{4}, {0}};
    auto& popup = OpenPopup<UIEventBombPopup>(LimitedEvent::BOMB);
    Tap(popup, "fire");
    TickFor(0.5f);
    EXPECT_TRUE(UIUtils::GetClickLock());
    // The cost is in the progress while taps are still locked, so it doesn't depend on the
    // animation reaching its end.
    EXPECT_EQ(progress.data, (std::vector<std::vector<int64_t>>{{2}, {1}}));
    TickFor(2);
    EXPECT_FALSE(UIUtils::GetClickLock());
    // Two bombs are left, but the second shot costs 2 * 2 = 4.
    EXPECT_TRUE(PartOf(popup, "unloaded").IsActive());
}

TEST_F(BigBangTest, AfterTheLastShotNobodyIsToldToLoadForAnother) {
    EventApiData& progress = StartEvent(LimitedEvent::BOMB, 2);
    progress.data = {{1000}, {kMostShots}};
    const auto& popup = OpenPopup<UIEventBombPopup>(LimitedEvent::BOMB);
    EXPECT_FALSE(Shows("1000/"));
    EXPECT_FALSE(Shows("Set off bombs"));
    EXPECT_TRUE(Shows("All done!"));
    EXPECT_FALSE(PartOf(popup, "fire").IsActive());
}

TEST_F(BigBangTest, ThePriceOfAShotStaysWhenTheEventEnds) {
    StartEvent(LimitedEvent::BOMB, 2).data = {{1}, {0}};
    OpenPopup<UIEventBombPopup>(LimitedEvent::BOMB);
    EXPECT_TRUE(Shows("1/2"));
    // Six days are enough to end the event under the open popup.
    Skip(6 * 24 * 60 * 60);
    TickFor(0.5f);
    EXPECT_TRUE(Shows("1/2"));
}

} // namespace
} // namespace game
