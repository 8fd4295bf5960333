/*
 * Checks the bar at the top of the lobby: its purses, hearts, clock and alarms, and how its
 * numbers follow the save. The save changes first and an event tells the bar. The bar then counts
 * up to the new value, or holds the old one back while a reward window is open and until the
 * reward has flown into its purse. The last test measures what a resting lobby costs per frame.
 */
#include "engine/device/Screen.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "game/events/quests/UIWindowQuest.h"
#include "game/frame/UIEvent.h"
#include "game/shop/ShopBadges.h"
#include "game/shop/UIWindowShop.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/windows/UIRewardVessels.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "support/Allocations.h"
#include "support/LobbyTest.h"

namespace game {
namespace {

class UIWindowTopWidgetTest : public LobbyTest {
protected:
    UIWindowTopWidgetTest() {
        // Adding the difference brings the gold to exactly 500, whatever a new save holds. The
        // amounts in the tests below build on that.
        Save().AddItem(GoodsType::Gold, 500 - Save().GetGoldCount());
        OpenLobbyAfter(10015);
    }

    static std::string TextOf(std::string_view path) { return PartOf(Bar(), path).Get<Label>().Text(); }
    static void Gain(int gold) {
        Save().AddItem(GoodsType::Gold, gold);
        UIEvent::Invoke<EventGoodsChange>();
    }
    // The save holds the goods before the popup opens, so a bar that still shows the old number is
    // holding the reward back on purpose.
    void OpenReward(int itemId, int quantity) {
        Save().AddItem(itemId, quantity);
        UIEvent::Invoke<EventGoodsChange>();
        UIUtils::ShowRewardPopup(std::array{RewardItem{.itemId = itemId, .quantity = quantity}});
        Settle();
    }
    static std::string PursesShown() {
        std::string shown;
        for (const char* purse : {"hearts", "gold", "diamonds", "star_purse"})
            shown += IsShown(Bar(), purse) ? std::string(purse) + " " : "";
        return shown;
    }
    // Adds up the layout revisions of the active labels. If the sum stays the same between two
    // calls, no text was laid out anew, provided the same labels are active.
    static uint32_t TextLayoutsSoFar() {
        uint32_t layouts = 0;
        for (const Label* label : World::Get().FindAll<Label>(Inactive::Skip)) layouts += label->Layout().Revision();
        return layouts;
    }
    void DrawFor(int ticks) {
        for (int tick = 0; tick < ticks; ++tick) {
            Tick();
            ASSERT_TRUE(GetEngine().Draw());
        }
    }
};

TEST_F(UIWindowTopWidgetTest, SlotsBeyondTheFlagsAreHidden) {
    // Slot 0 is off and slot 1, the gold, is on. The other slots have no flag and must count as
    // off.
    UIUtils::CreateTopWidgetUI(std::array{0, 1}, false);
    for (const char* part : {"hearts", "gold", "diamonds", "star_purse", "avatar", "menu"}) {
        if (IsShown(Bar(), part)) Note(part)();
    }
    EXPECT_EQ(TakeDiary(), "gold");
}

TEST_F(UIWindowTopWidgetTest, ASecondChangeCountsOnFromTheNumberThatShows) {
    Gain(360);
    Tick(9); // Half of the 0.3 s.
    // The gold goes from 500 to 860, so halfway it shows 680. One tick is worth 360 / 18 = 20, and
    // the tolerance allows for about one tick.
    EXPECT_NEAR(std::stoi(TextOf("gold/amount")), 680, 21);
    Gain(-860);
    Tick(9);
    // Counting starts from the 680 on screen, which gives 340 halfway to 0. Had it started from
    // the saved 860, it would show 430 and fall outside the tolerance.
    EXPECT_NEAR(std::stoi(TextOf("gold/amount")), 340, 40);
    Settle();
    EXPECT_EQ(TextOf("gold/amount"), "0");
}

TEST_F(UIWindowTopWidgetTest, PausedOrOfflineItShowsTheNumberAtOnce) {
    // With the clock stopped, a count would never move on, so the bar has to jump to the final
    // number.
    Clock::Get().SetTimeScale(0);
    Gain(1000);
    Tick();
    EXPECT_EQ(TextOf("gold/amount"), "1,500");
    Clock::Get().SetTimeScale(1);
    LoginState::Set({});
    Gain(1000);
    Tick();
    EXPECT_EQ(TextOf("gold/amount"), "2,500");
}

TEST_F(UIWindowTopWidgetTest, ARewardCountsWhenItHasFlownIntoItsPurse) {
    // The flying reward adds widgets below the bar. Their number must rise during the flight and
    // return to this value, or each reward would leave some behind.
    const size_t partsAtRest = Bar().Object().FindAllBelow<Widget>(Inactive::Skip).size();
    OpenReward(10, 300);
    EXPECT_EQ(TextOf("gold/amount"), "500") << "behind the window";
    PressBack();
    TickFor(0.4f);
    EXPECT_GT(Bar().Object().FindAllBelow<Widget>(Inactive::Skip).size(), partsAtRest);
    EXPECT_EQ(TextOf("gold/amount"), "500");
    TickFor(0.6f);
    EXPECT_EQ(Bar().Object().FindAllBelow<Widget>(Inactive::Skip).size(), partsAtRest);
    EXPECT_EQ(TextOf("gold/amount"), "800");
}

TEST_F(UIWindowTopWidgetTest, EachWindowWithARewardKeepsItFromThePurseUntilItCloses) {
    const RewardItem gold{.itemId = 10, .quantity = 100};
    const std::function<void()> windows[] = {
        [&] { UIUtils::ShowRewards(std::array{RewardItem{.itemId = 1011, .quantity = 1}, gold}); },
        [&] { UIEventRewardPopup::Open(gold.itemId, gold.quantity, UIEventRewardPopup::kUntilTapped); },
        [&] { Windows().OpenModalWindow<UIRewardVessels>(gold); },
    };
    for (const auto& open : windows) {
        const std::string before = TextOf("gold/amount");
        Gain(100);
        open();
        TickFor(1);
        EXPECT_EQ(TextOf("gold/amount"), before);
        PressBack();
        TickFor(1.2f);
        // The plain number matches the bar as long as the gold stays below 1,000, where the bar
        // starts to write a comma.
        EXPECT_EQ(TextOf("gold/amount"), std::to_string(Save().GetGoldCount()));
    }
}

TEST_F(UIWindowTopWidgetTest, OverAWindowWithoutPursesTheyComeForARewardAndTakeNoTaps) {
    Windows().OpenModalWindow<UIWindowQuest>();
    Settle();
    OpenReward(10, 300);
    EXPECT_EQ(PursesShown(), "");
    PressBack();
    TickFor(0.4f);
    EXPECT_EQ(PursesShown(), "hearts gold diamonds ");
    // The purse is already out, but the reward is still on its way, so the old amount stands.
    EXPECT_EQ(TextOf("gold/amount"), "500");
    TickFor(0.6f);
    EXPECT_EQ(TextOf("gold/amount"), "800");
    // The purses are out only to receive the reward. A tap on them must not open the shop over the
    // quest window.
    Tap(Bar(), "gold");
    EXPECT_FALSE(Shown<UIWindowShop>());

    OpenReward(8, 2);
    PressBack();
    TickFor(1.9f);
    EXPECT_EQ(PursesShown(), "hearts gold diamonds star_purse ") << "all wait for the last reward";
    Settle();
    EXPECT_EQ(PursesShown(), "");
    OpenReward(1011, 1);
    PressBack();
    Settle();
    EXPECT_EQ(PursesShown(), "") << "a hammer has no purse";
}

TEST_F(UIWindowTopWidgetTest, HeartsWaitForTheirRewardToo) {
    Save().SetHeart(2, Now());
    OpenReward(5, 1);
    EXPECT_EQ(TextOf("held"), "2");
    PressBack();
    Settle();
    // One Settle is too short for the heart to arrive, so the old number still stands. The second
    // Settle brings it in.
    EXPECT_EQ(TextOf("held"), "2");
    Settle();
    EXPECT_EQ(TextOf("held"), "3");

    // Item 2001 makes the hearts endless. The save knows that at once, but the bar keeps showing a
    // count until the popup has closed.
    OpenReward(2001, 1);
    EXPECT_TRUE(IsShown(Bar(), "held")) << "not endless yet";
    PressBack();
    TickFor(1);
    EXPECT_FALSE(IsShown(Bar(), "held"));
}

TEST_F(UIWindowTopWidgetTest, HeartsShowTheirTimeUntilTheyAreFullOrEndless) {
    constexpr int kSecondsForAHeart = 1200;
    const auto hearts = [] {
        return (IsShown(Bar(), "held") ? TextOf("held") : "endless") + " " + TextOf("hearts/amount");
    };
    // The last heart came 1198 seconds ago, so the next of the 1200-second steps ends in 2 seconds
    // and the clock reads 00:02.
    Save().SetHeart(4, Now() - kSecondsForAHeart + 2);
    UIEvent::Invoke<EventGoodsChange>();
    EXPECT_EQ(hearts(), "4 00:02");
    TickFor(2.1f);
    EXPECT_EQ(hearts(), "5 Full");
    Save().AddItem(2001, 2);
    UIEvent::Invoke<EventGoodsChange>();
    // Two of item 2001 give one hour together.
    EXPECT_EQ(hearts(), "endless 01:00:00");
}

TEST_F(UIWindowTopWidgetTest, AFreeNameChangeCallsWheneverTheServerIsThere) {
    Save().GameCache().stageCache.final = 10050;
    // Kept before the loop overwrites it, so that the second round can bring the same session
    // back.
    const LoginState online = LoginState::Current();
    for (const bool isOnline : {false, true}) {
        LoginState::Set(isOnline ? online : LoginState());
        UIEvent::Invoke<EventLocalMode>();
        EXPECT_EQ(IsShown(Bar(), "avatar/alarm"), isOnline);
    }
}

TEST_F(UIWindowTopWidgetTest, AFreeHeartCallsOnlyWhoHasRoomForIt) {
    ShopAllBadgeRefrsh();
    const auto isCalled = [this](int hearts) {
        Save().SetHeart(hearts, Now());
        Tick();
        return IsShown(Bar(), "hearts/alarm");
    };
    // Five hearts are full, so a free one would be wasted. At four there is room for it.
    EXPECT_FALSE(isCalled(5));
    EXPECT_TRUE(isCalled(4));
    Save().AddItem(2001, 2);
    EXPECT_FALSE(isCalled(4)) << "endless";
}

// With its picture, the drifting balloons and a chest that waits to be opened.
TEST_F(UIWindowTopWidgetTest, ARestingLobbyAllocatesNothingAndLaysOutNoText) {
    Screen::Get().Resize(135, 240);
    Instantiate("scenes/LobbyScene", nullptr);
    // The first three seconds let the scene start up. What is allocated or laid out in that time
    // does not count.
    DrawFor(3 * kTicksPerSecond);
    const uint32_t layouts = TextLayoutsSoFar();
    const size_t allocations = AllocationCount();
    DrawFor(3 * kTicksPerSecond);
    EXPECT_EQ(AllocationCount() - allocations, 0u);
    EXPECT_EQ(TextLayoutsSoFar(), layouts);

    Save().SetHeart(2, Now());
    // Lays out the new number of hearts before the count is taken, so that only the running clock
    // remains to be measured.
    Tick();
    const uint32_t layoutsWhileWaiting = TextLayoutsSoFar();
    DrawFor(3 * kTicksPerSecond);
    EXPECT_EQ(TextLayoutsSoFar(), layoutsWhileWaiting + 3) << "only the hearts' clock, once a second";
}

} // namespace
} // namespace game
