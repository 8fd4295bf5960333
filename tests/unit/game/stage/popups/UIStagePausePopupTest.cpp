/*
 * Drives the pause popup over a running stage and checks what each way out does to the clock, the
 * hearts and the save. The fixture begins a stage with a limit of 60 seconds, and Pause opens the
 * popup through the stage's own button. The tests then tap the popup's parts by name, let time run
 * and read the outcome from the stage, the save or the settings.
 */
#include "game/stage/popups/UIStagePausePopup.h"

#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/save/SaveFiles.h"
#include "game/shop/UIWindowShop.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "support/StageTest.h"

namespace game {
namespace {

class UIStagePausePopupTest : public StageTest {
protected:
    // The gate is passed before the stage begins, because a stage entered without it has no pause
    // button.
    UIStagePausePopupTest() {
        PassTheGate();
        Begin({.drawing = kNoMoveWins, .limit = 60, .limitType = LimitType::Time});
    }

    UIStagePausePopup& Pause() {
        Stage().OnPauseButtonPressed();
        return WaitFor<UIStagePausePopup>();
    }
};

TEST_F(UIStagePausePopupTest, TheClockStandsUntilPlayIsResumedInAnyWay) {
    for (const std::string_view way : {"resume", "close", "back key"}) {
        SCOPED_TRACE(way);
        UIStagePausePopup& popup = Pause();
        const int secondsLeft = Stage().CurrentLimit();
        TickFor(3);
        EXPECT_EQ(Stage().CurrentLimit(), secondsLeft);
        // Each way is used twice: the second tap or key must not open the pause again, or the
        // stage would not take taps below.
        for (int twice = 0; twice < 2; ++twice) way == "back key" ? PressBack() : Tap(popup, way);
        TickFor(2);
        EXPECT_TRUE(Stage().TakesTaps());
        EXPECT_LT(Stage().CurrentLimit(), secondsLeft);
    }
}

TEST_F(UIStagePausePopupTest, TwoTapsOnQuitEndTheTryOnce) {
    UIStagePausePopup& popup = Pause();
    Tap(popup, "quit");
    Tap(popup, "quit");
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
    EXPECT_EQ(Save().LogsCache().newPlays.size(), 1U);
    EXPECT_EQ(Clock::Get().TimeScale(), 1);
}

TEST_F(UIStagePausePopupTest, RetryCostsAHeartAndBeginsAnew) {
    // Without these seconds, a limit of 60 at the end would not prove a fresh start.
    TickFor(5);
    Tap(Pause(), "retry");
    Tap(WaitFor<UIWindowStageReady>(), "start");
    WaitForMove();
    EXPECT_EQ(Stage().CurrentLimit(), 60);
    EXPECT_EQ(Save().GetTotalHeartCount(), 4);
}

TEST_F(UIStagePausePopupTest, BackingOutOfARetryLeavesTheStageAndCostsNothing) {
    Tap(Pause(), "retry");
    WaitFor<UIWindowStageReady>();
    PressBack();
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
    EXPECT_EQ(Save().GetTotalHeartCount(), 5);
}

TEST_F(UIStagePausePopupTest, WithoutAHeartForARetryThePlayerKeepsTheRunningTry) {
    Save().AddHeartItem(-5);
    UIStagePausePopup& popup = Pause();
    Tap(popup, "retry");
    WaitFor<UIWindowShop>();
    EXPECT_FALSE(Shown<UIWindowStageReady>());
    PressBack();
    Settle();
    // The pause popup has stayed open below the shop, so the reference still holds.
    Tap(popup, "resume");
    WaitForMove();
}

TEST_F(UIStagePausePopupTest, EachSwitchChangesItsOwnSettingAndShowsOneChangedElsewhere) {
    const auto settings = [] {
        return std::tuple(!SoundManager::FXSoundMute(), !SoundManager::BGMSoundMute(), VibrationManager::IsVibrate());
    };
    // Starts from sound on, music on, vibration off; each tap has to flip one value and leave the
    // other two.
    VibrationManager::SetVibrate(false);
    UIStagePausePopup& popup = Pause();
    Tap(popup, "sound/toggle");
    EXPECT_EQ(settings(), std::tuple(false, true, false));
    Tap(popup, "music/toggle");
    EXPECT_EQ(settings(), std::tuple(false, false, false));
    Tap(popup, "vibration/toggle");
    EXPECT_EQ(settings(), std::tuple(false, false, true));
}

} // namespace
} // namespace game
