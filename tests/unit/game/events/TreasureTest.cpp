/*
 * Opens treasure chests through the popup and checks what it shows before, during and after. The
 * five numbers in data[2] are the blocks gathered for the five chests, and kOpenedToday lists the
 * chests already opened. An opening is saved first and animated afterwards under a click lock.
 */
#include "game/events/treasure/Treasure.h"
#include "game/events/treasure/UIEventTreasurePopup.h"
#include "game/scenes/Messages.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace TreasureProgress;

class TreasureTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::TREASURE);
};

TEST_F(TreasureTest, AFullChestOpensOnceAndAnotherSaysWhatItNeeds) {
    // Chest 1 is full with 50, while chest 2 has 45 of the 80 it needs.
    mProgress.data[2] = {50, 45, 0, 0, 0};
    auto& popup = OpenPopup<UIEventTreasurePopup>(LimitedEvent::TREASURE);
    Tap(popup, "chest_2/open");
    TickFor(0.5f);
    EXPECT_TRUE(Shows("Pop green blocks: 45/80"));
    TickFor(2);
    EXPECT_FALSE(Shows("Pop green blocks: 45/80"));

    Tap(popup, "chest_1/open");
    TickFor(0.3f);
    EXPECT_TRUE(UIUtils::GetClickLock());
    EXPECT_TRUE(kOpenedToday.Hold(mProgress, 101)) << "saved before the lid opens";
    TickFor(2);
    EXPECT_FALSE(UIUtils::GetClickLock());
    Tap(popup, "chest_1/open");
    TickFor(2);
    // The second tap on the opened chest adds no entry.
    EXPECT_EQ(kOpenedToday.Of(mProgress).size(), 1);
    EXPECT_TRUE(PartOf(popup, "hint").IsActive());
}

TEST_F(TreasureTest, NobodyIsToldToFillChestsOnceAllAreOpenedForTheDay) {
    // Enough for every chest. Each tap on open_one opens a single one, so the note about tomorrow
    // may appear only after the fifth.
    mProgress.data[2] = {50, 80, 110, 140, 8};
    auto& popup = OpenPopup<UIEventTreasurePopup>(LimitedEvent::TREASURE);
    for (int chest = 1; chest <= 5; ++chest) {
        EXPECT_FALSE(PartOf(popup, "tomorrow").IsActive());
        Tap(popup, "open_one");
        TickFor(3);
    }
    EXPECT_FALSE(PartOf(popup, "hint").IsActive());
    EXPECT_TRUE(PartOf(popup, "tomorrow").IsActive());
}

TEST_F(TreasureTest, MidnightEmptiesTheChestsOfAnOpenPopup) {
    mProgress.data[2] = {0, 0, 0, 0, 8};
    auto& popup = OpenPopup<UIEventTreasurePopup>(LimitedEvent::TREASURE);
    SetDate(Now() + kDay);
    // The server's time moves along with the date, so both agree that a new day has begun.
    TimeManager::Instance()->SetRealServerTime(Now());
    // The chest was full at 8 when the popup opened. The tap has to notice the new day, clear the
    // count and say 0/8 instead of opening it.
    Tap(popup, "chest_5/open");
    EXPECT_TRUE(kOpenedToday.Of(mProgress).empty());
    EXPECT_TRUE(Shows("0/8"));
}

} // namespace
} // namespace game
