#include "engine/device/Screen.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "game/frame/UIEvent.h"
#include "game/shop/ShopBadges.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/Rewards.h"
#include "support/Allocations.h"
#include "support/LobbyTest.h"

namespace game {
namespace {

class UIWindowTopWidgetTest : public LobbyTest {
protected:
    UIWindowTopWidgetTest() {
        Save().AddItem(GoodsType::Gold, 500 - Save().GetGoldCount());
        OpenLobbyAfter(10015);
    }

    static std::string TextOf(std::string_view path) { return PartOf(Bar(), path).Get<Label>().Text(); }
    static void Gain(int gold) {
        Save().AddItem(GoodsType::Gold, gold);
        UIEvent::Invoke<EventGoodsChange>();
    }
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
    UIUtils::CreateTopWidgetUI(std::array{0, 1}, false);
    for (const char* part : {"hearts", "gold", "diamonds", "star_purse", "avatar", "menu"}) {
        if (IsShown(Bar(), part)) Note(part)();
    }
    EXPECT_EQ(TakeDiary(), "gold");
}

TEST_F(UIWindowTopWidgetTest, ASecondChangeCountsOnFromTheNumberThatShows) {
    Gain(360);
    Tick(9); // Half of the 0.3 s.
    EXPECT_NEAR(std::stoi(TextOf("gold/amount")), 680, 21);
    Gain(-860);
    Tick(9);
    EXPECT_NEAR(std::stoi(TextOf("gold/amount")), 340, 40);
    Settle();
    EXPECT_EQ(TextOf("gold/amount"), "0");
}

TEST_F(UIWindowTopWidgetTest, PausedOrOfflineItShowsTheNumberAtOnce) {
    Clock::Get().SetTimeScale(0);
    Gain(1000);
    EXPECT_EQ(TextOf("gold/amount"), "1,500");
    Clock::Get().SetTimeScale(1);
    LoginState::Set({});
    Gain(1000);
    EXPECT_EQ(TextOf("gold/amount"), "2,500");
}

TEST_F(UIWindowTopWidgetTest, ARewardCountsWhenItHasFlownIntoItsPurse) {
    const size_t partsAtRest = Bar().Object().FindAllBelow<Widget>(Inactive::Skip).size();
    Save().AddItem(GoodsType::Gold, 300);
    UIUtils::ShowRewardPopup(std::array{RewardItem{.itemId = 10, .quantity = 300}});
    Settle();
    PressBack();
    TickFor(0.4f);
    EXPECT_GT(Bar().Object().FindAllBelow<Widget>(Inactive::Skip).size(), partsAtRest);
    EXPECT_EQ(TextOf("gold/amount"), "500");
    TickFor(0.6f);
    EXPECT_EQ(Bar().Object().FindAllBelow<Widget>(Inactive::Skip).size(), partsAtRest);
    EXPECT_EQ(TextOf("gold/amount"), "800");
}

TEST_F(UIWindowTopWidgetTest, HeartsShowTheirTimeUntilTheyAreFullOrEndless) {
    constexpr int kSecondsForAHeart = 1200;
    const auto hearts = [] {
        return (IsShown(Bar(), "held") ? TextOf("held") : "endless") + " " + TextOf("hearts/amount");
    };
    Save().SetHeart(4, Now() - kSecondsForAHeart + 2);
    UIEvent::Invoke<EventGoodsChange>();
    EXPECT_EQ(hearts(), "4 00:02");
    TickFor(2.1f);
    EXPECT_EQ(hearts(), "5 Full");
    Save().AddItem(2001, 2);
    UIEvent::Invoke<EventGoodsChange>();
    EXPECT_EQ(hearts(), "endless 01:00:00");
}

TEST_F(UIWindowTopWidgetTest, AFreeNameChangeCallsWheneverTheServerIsThere) {
    Save().GameCache().stageCache.final = 10050;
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
    EXPECT_FALSE(isCalled(5));
    EXPECT_TRUE(isCalled(4));
    Save().AddItem(2001, 2);
    EXPECT_FALSE(isCalled(4)) << "endless";
}

// With its picture, the drifting balloons and a chest that waits to be opened.
TEST_F(UIWindowTopWidgetTest, ARestingLobbyAllocatesNothingAndLaysOutNoText) {
    Screen::Get().Resize(135, 240);
    Instantiate("scenes/LobbyScene", nullptr);
    DrawFor(3 * kTicksPerSecond);
    const uint32_t layouts = TextLayoutsSoFar();
    const size_t allocations = AllocationCount();
    DrawFor(3 * kTicksPerSecond);
    EXPECT_EQ(AllocationCount() - allocations, 0u);
    EXPECT_EQ(TextLayoutsSoFar(), layouts);

    Save().SetHeart(2, Now());
    Tick();
    const uint32_t layoutsWhileWaiting = TextLayoutsSoFar();
    DrawFor(3 * kTicksPerSecond);
    EXPECT_EQ(TextLayoutsSoFar(), layoutsWhileWaiting + 3) << "only the hearts' clock, once a second";
}

} // namespace
} // namespace game
