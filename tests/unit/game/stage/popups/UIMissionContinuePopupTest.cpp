/*
 * Lets a stage run out and checks the offer to go on for diamonds: its price, what a purchase
 * brings, and the ways out by home and retry. RunOutOfMoves sets the purse, spends the only move
 * and returns the offer; tests that need a challenge or a timed stage begin their own. Many
 * answers are given without settling first, because a purchase has to be charged at the tap and
 * only once.
 */
#include "game/stage/popups/UIMissionContinuePopup.h"

#include "gallery/RunningEvent.h"
#include "game/events/booster/Booster.h"
#include "game/stage/popups/UIMissionFailedPopup.h"
#include "game/stage/popups/UIWindowDialogStageEventCacel.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "support/StageTest.h"

namespace game {
namespace {

class UIMissionContinuePopupTest : public StageTest {
protected:
    UIMissionContinuePopup& RunOutOfMoves(int diamonds) {
        PassTheGate();
        // Adding the difference leaves exactly the given number of diamonds.
        Save().AddDiamondCount(diamonds - Save().GetDiamondCount());
        Begin({.drawing = kNoMoveWins, .limit = 1});
        TapCell({0, 0});
        return WaitFor<UIMissionContinuePopup>();
    }
};

TEST_F(UIMissionContinuePopupTest, TwoTapsBuyFiveMovesOnce) {
    UIMissionContinuePopup& popup = RunOutOfMoves(30);
    EXPECT_TRUE(Shows("+5"));
    Tap(popup, "continue");
    Tap(popup, "continue");
    WaitForMove();
    EXPECT_EQ(Stage().CurrentLimit(), 5);
    // One purchase at 9 leaves 21. A second at the next price of 15 would have left 6.
    EXPECT_EQ(Save().GetDiamondCount(), 21);
}

TEST_F(UIMissionContinuePopupTest, WhatCannotBeAffordedSaysSoAndTheOfferStays) {
    // One diamond short of the first price.
    UIMissionContinuePopup& popup = RunOutOfMoves(8);
    Tap(popup, "continue");
    Settle();
    EXPECT_TRUE(Shows("enough diamonds"));
    // Closes the message alone; the offer beneath it stays open.
    PressBack();
    Settle();
    EXPECT_FALSE(popup.IsClose());
    EXPECT_EQ(Save().GetDiamondCount(), 8);
    Tap(popup, "home");
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
}

TEST_F(UIMissionContinuePopupTest, ThePriceRisesUntilNoMoreIsOffered) {
    RunOutOfMoves(100);
    // The three prices add up to 49 of 100 diamonds, so it is not an empty purse that ends the
    // offers.
    for (const int price : {9, 15, 25}) {
        UIMissionContinuePopup& popup = WaitFor<UIMissionContinuePopup>();
        EXPECT_EQ(TextOf(popup, "amount"), std::to_string(price));
        const int64_t before = Save().GetDiamondCount();
        Tap(popup, "continue");
        EXPECT_EQ(before - Save().GetDiamondCount(), price);
        // Stands for playing the bought moves: the limit goes back to 0 and the end of the game is
        // checked at once, which brings the next offer.
        Stage().SetLimit(0);
        Stage().CheckEndGame();
    }
    WaitFor<UIMissionFailedPopup>();
}

TEST_F(UIMissionContinuePopupTest, ThatTheChallengesWeekHasEndedIsSaidBeforeAnybodyPays) {
    Save().ChallengeInfoExpireRefrsh();
    // In the first pass the week is over before the offer comes, in the second it ends while the
    // offer is open.
    for (const bool isBefore : {true, false}) {
        const int64_t end = Save().GetChallengeEndTime();
        PassTheGate();
        Begin({.drawing = kNoMoveWins, .limit = 1});
        // The drawn stage begins as a normal one and is made a challenge stage here, before its
        // end is judged.
        Stage().LastStageType = StageModeType::Challenge;
        if (isBefore) SetDate(end);
        TapCell({0, 0});
        WaitFor<UIMissionContinuePopup>();
        EXPECT_EQ(Shows("no longer earns"), isBefore);
        SetDate(end);
        Settle();
        EXPECT_TRUE(Shows("no longer earns"));
        PressBack();
        Settle();
        EXPECT_FALSE(Shows("no longer earns")) << "once is enough";
        // Starts a new week, so that the second pass has an end that still lies ahead.
        Save().ChallengeInfoExpireRefrsh();
    }
}

TEST_F(UIMissionContinuePopupTest, ADiscountThatEndsWhileItIsOfferedStillHolds) {
    TimeManager::Instance()->SetRealServerTime(Now());
    auto& events = Save().GameCache().eventCache.eventMasterDatas;
    events = {{.name = "CONTINUE", .param1 = 50, .param2 = 4, .id = 1, .begin = Now() - 1, .end = Now() + kDay}};
    UIMissionContinuePopup& popup = RunOutOfMoves(30);
    EXPECT_EQ(TextOf(popup, "amount"), "4");
    // The event is gone before the tap, but the price shown was 4, and 30 - 4 = 26 must remain,
    // not the 21 of the full price.
    events.clear();
    Tap(popup, "continue");
    EXPECT_EQ(Save().GetDiamondCount(), 26);
}

TEST_F(UIMissionContinuePopupTest, ATimedStageIsOfferedSecondsAndShowsWhatIsLeft) {
    PassTheGate();
    Begin({.drawing = kNoMoveWins, .limit = 2, .limitType = LimitType::Time});
    TapCell({0, 0});
    UIMissionContinuePopup& popup = WaitFor<UIMissionContinuePopup>();
    EXPECT_TRUE(Shows("+20") && Shows("seconds"));
    EXPECT_EQ(TextOf(popup, "count"), "997");
}

TEST_F(UIMissionContinuePopupTest, WhoeverGivesUpAWinningStreakIsAskedFirst) {
    TimeManager::Instance()->SetRealServerTime(Now());
    UIMissionContinuePopup& popup = RunOutOfMoves(30);
    Save().SetLastSelectStage(StageModeType::Normal, Save().GetBestStageNormal());
    gallery::StartEvent(LimitedEvent::BOOSTER).last = 2;
    // Both ways out ask first. The back key declines, which keeps the offer open for the next way.
    for (const char* way : {"home", "retry"}) {
        Tap(popup, way);
        Settle();
        EXPECT_TRUE(Shows("This ends your winning streak.")) << way;
        PressBack();
        Settle();
        EXPECT_FALSE(popup.IsClose());
    }
    Tap(popup, "home");
    Settle();
    // Only a confirmed warning gives the streak up, and the step falls to 0.
    Tap(WaitFor<UIWindowDialogStageEventCacel>(), "confirm");
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
    EXPECT_EQ(BoosterStep(), 0);
}

TEST_F(UIMissionContinuePopupTest, RetryLeadsThroughTheReadyWindowToAFreshTry) {
    // Works without a single diamond, since a retry is no purchase.
    Tap(RunOutOfMoves(0), "retry");
    Tap(WaitFor<UIWindowStageReady>(), "start");
    WaitForMove();
    // The limit the stage began with, not five bought moves.
    EXPECT_EQ(Stage().CurrentLimit(), 1);
    EXPECT_EQ(Save().GetTotalHeartCount(), 4);
}

} // namespace
} // namespace game
