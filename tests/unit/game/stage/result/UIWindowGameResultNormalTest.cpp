/*
 * Checks the window that follows a won stage: the order in which stars and rewards appear, and
 * where its buttons lead. Win plays a stage to its end with one tap, so that the buttons have a
 * real stage to go on from, while Watch opens the window from given data and notes what becomes
 * visible, tick by tick. The gate decides which buttons there are: before it next is the only way
 * on, so the tests of home and retry pass it first.
 */
#include "game/stage/result/UIWindowGameResultNormal.h"

#include "game/shop/UIWindowShop.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/stage/result/UIGameResultRewardItem.h"
#include "support/StageTest.h"

namespace game {
namespace {

class UIWindowGameResultNormalTest : public StageTest {
protected:
    /// Until the result takes taps.
    UIWindowGameResultNormal& Win(int stage) {
        Begin({.drawing = kOneMoveWins, .stage = stage});
        TapCell({0, 0});
        UIWindowGameResultNormal& window = WaitFor<UIWindowGameResultNormal>();
        TickFor(0.6f);
        return window;
    }

    /// What becomes visible, in its order: "star_1" for a star, "8:3" for three of item 8.
    std::string Watch(const UIGameReultData& result) {
        const UIWindowGameResultNormal& window = *Windows().OpenModalWindow<UIWindowGameResultNormal>(result);
        std::vector<std::string> unseen{"star_1", "star_2", "star_3", "reward_1", "reward_2", "reward_3", "reward_4"};
        const auto isSeen = [&window](const std::string& name) {
            // A star is seen once it has grown from scale 0, a reward once its cell is active.
            if (name.starts_with("star")) return PartOf(window, name).Scale().x > 0;
            return PartOf(window, name + "/cell").IsActive();
        };
        std::vector<std::string> order;
        for (float seconds = 0; seconds < 4; seconds += kTickSeconds) {
            Tick();
            // Copied before they are erased, so a name is noted once, at the tick in which it
            // first shows; names of the same tick keep the order of the list.
            std::ranges::copy_if(unseen, std::back_inserter(order), isSeen);
            std::erase_if(unseen, isSeen);
        }
        for (const std::string& name : order) {
            const auto* reward = PartOf(window, name).Find<UIGameResultRewardItem>();
            Note(reward ? fmt::format("{}:{}", reward->ItemIndex(), TextOf(*reward, "count")) : name)();
        }
        return TakeDiary();
    }
};

TEST_F(UIWindowGameResultNormalTest, StarsAndRewardsComeOneAfterTheOther) {
    const RewardItem gold{.itemId = 10, .quantity = 145};
    const RewardItem star{.itemId = 8, .quantity = 1};
    const RewardItem diamonds{.itemId = 6, .quantity = 5};
    // Diamonds come before the stars, item 8 and the gold after them, whatever their order in
    // mReceived: gold, star, diamonds ends up as 6:5, the stars, 8:1, 10:145. The heart count of 1
    // shows as 5:1. The number of stars follows the higher of the two grades, so 3 before and 1
    // now light three.
    const std::pair<UIGameReultData, std::string_view> kCases[] = {
        {{.mGrade = 3, .mHartCount = 1, .mReceived = {gold, star, diamonds}},
         "5:1 6:5 star_1 star_2 star_3 8:1 10:145"},
        {{.mGrade = 1, .mReceived = {star, gold}}, "star_1 8:1 10:145"},
        {{.mPrevGrade = 1, .mGrade = 2, .mReceived = {star}}, "star_1 star_2 8:1"},
        {{.mPrevGrade = 3, .mGrade = 1, .mReceived = {gold}}, "star_1 star_2 star_3 10:145"},
        {{.mGrade = 0}, ""},
    };
    for (const auto& [result, seen] : kCases) {
        EXPECT_EQ(Watch(result), seen);
        EXPECT_EQ(Shows("rewards already"), result.mReceived.empty());
    }
}

TEST_F(UIWindowGameResultNormalTest, BeforeTheGateNextIsTheOnlyWayAndStartsOnce) {
    UIWindowGameResultNormal& window = Win(10001);
    EXPECT_FALSE(PartOf(window, "home").IsActive() || PartOf(window, "retry").IsActive());
    PressBack();
    // Of the three taps one may count: the stage goes from 10001 to 10002, and one try is counted.
    for (int tap = 0; tap < 3; ++tap) {
        Tap(window, "next");
        TickFor(0.35f);
    }
    WaitForMove();
    EXPECT_EQ(Stage().LastSelectedStage, 10002);
    EXPECT_EQ(Save().GetTryCount(), 1);
    EXPECT_FALSE(Shown<UIWindowGameResultNormal>());
}

TEST_F(UIWindowGameResultNormalTest, ALookAtTheNextStageDoesNotSpoilTheRetry) {
    PassTheGate();
    UIWindowGameResultNormal& window = Win(10008);
    const int hearts = Save().GetTotalHeartCount();
    Tap(window, "next");
    EXPECT_EQ(TextOf(WaitFor<UIWindowStageReady>(), "title"), "Stage 9");
    PressBack();
    Settle();
    // The look at stage 9 must not change what retry means: it starts 10008, the stage that was
    // won, and the one heart is paid for that start.
    Tap(window, "retry");
    Tap(WaitFor<UIWindowStageReady>(), "start");
    WaitForMove();
    EXPECT_EQ(Stage().LastSelectedStage, 10008);
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts - 1);
}

TEST_F(UIWindowGameResultNormalTest, TheNewResidentMakesRoomForWhatTheNextStageSaysThere) {
    PassTheGate();
    const UIWindowGameResultNormal& window = Win(10012);
    EXPECT_TRUE(PartOf(window, "resident").IsActive());
    Tap(window, "next");
    WaitFor<UIWindowStageReady>();
    EXPECT_FALSE(PartOf(window, "resident").IsActive());
    PressBack();
    Settle();
    // The resident was merely hidden and is back once the ready window has been left.
    EXPECT_TRUE(PartOf(window, "resident").IsActive());
}

TEST_F(UIWindowGameResultNormalTest, WithoutAHeartNextLeadsToTheShopAndHomeStillLeadsOn) {
    PassTheGate();
    UIWindowGameResultNormal& window = Win(10003);
    Save().AddHeartItem(-Save().GetTotalHeartCount());
    Tap(window, "next");
    WaitFor<UIWindowShop>();
    EXPECT_FALSE(Shown<UIWindowStageReady>());
    PressBack();
    Settle();
    Tap(window, "home");
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
}

TEST_F(UIWindowGameResultNormalTest, TheLastStageHasNoNextAndSaysWhy) {
    PassTheGate();
    // The number of the last stage comes from the save, so the test holds when stages are added.
    EXPECT_FALSE(PartOf(Win(Save().GetNormalMaxStage()), "next").IsActive());
    EXPECT_TRUE(Shows("You’ve cleared every stage!"));
    EXPECT_TRUE(PartOf(Win(10008), "next").IsActive());
    EXPECT_TRUE(Shows("Well done!"));
}

} // namespace
} // namespace game
