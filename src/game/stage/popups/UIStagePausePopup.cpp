/*
 * Runs the menu over a stage: three toggles write straight to the sound, music and vibration
 * settings, and the buttons resume, retry, quit or open the help. `mHasChosen` ties the buttons
 * together: once it is set, their handlers do nothing, and `SetInfo` clears it for the next
 * opening. A retry has to get past the hearts, the challenge's check and the event warning before
 * the ready window opens, and that window then leads either back into the stage or to `Quit`.
 */
#include "game/stage/popups/UIStagePausePopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Toggle.h"
#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/stage/EventWarnings.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/challenge/ChallengeWeek.h"
#include "game/stage/ready/StageEntry.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/help/UITutorialList.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIStagePausePopup) {
    FIELD(mSound);
    FIELD(mMusic);
    FIELD(mVibrate);
    FIELD(mHeart);
    OPERATION(OnClickContinueEvent);
    OPERATION(OnClickRetryEvent);
    OPERATION(OnClickQuitEvent);
    OPERATION(OnEffectSound);
    OPERATION(OnBGMSound);
    OPERATION(OnVibration);
    OPERATION(OnHelpClik);
}

void UIStagePausePopup::SetInfo(const IUIInfoData& data) {
    TimeStoppingPopup::SetInfo(data);
    mHasChosen = false;
    // The toggles show the opposite of the mute flags, and `OnEffectSound` and `OnBGMSound` negate
    // once more on the way back. Vibration is stored as shown.
    mSound->SetOn(!SoundManager::FXSoundMute(), Notify::No);
    mMusic->SetOn(!SoundManager::BGMSoundMute(), Notify::No);
    mVibrate->SetOn(VibrationManager::IsVibrate(), Notify::No);
    mHeart->SetActive(UIUtils::IsNoticeLobbyOpen() && !CachingManager::Instance()->IsUseHeartPeriod());
}

void UIStagePausePopup::OnEffectSound() {
    SoundManager::Instance()->SetEffectSoundMute(!mSound->IsOn());
}

void UIStagePausePopup::OnBGMSound() {
    SoundManager::Instance()->SetBGMMute(!mMusic->IsOn());
}

void UIStagePausePopup::OnVibration() {
    VibrationManager::SetVibrate(mVibrate->IsOn());
}

void UIStagePausePopup::OnHelpClik() {
    if (!mHasChosen) UIManager::Instance()->OpenModalWindow<UITutorialList>();
}

bool UIStagePausePopup::OnKeyEscapeExcute() {
    OnClickContinueEvent();
    return true;
}

void UIStagePausePopup::OnClickContinueEvent() {
    // The flag is set and its old value tested in one step, so a second tap or back key before the
    // next frame starts no second routine.
    if (!std::exchange(mHasChosen, true)) StartRoutine(CloseNextFrame());
}

/// In this frame, the board would get the tap or the key that has resumed it.
Routine UIStagePausePopup::CloseNextFrame() {
    co_await NextFrame();
    ClosePopup();
}

void UIStagePausePopup::OnClickRetryEvent() {
    // Backing out of the ready window ends the running try, so a player who can't pay for a new one stays here.
    if (mHasChosen || !CheckHeart()) return;
    const bool isChallenge = PuzzleStageManager::Instance()->LastStageType == StageModeType::Challenge;
    if (isChallenge && !GoesChallengeOn([] {}, TapAgain(*this, &Self::OnClickRetryEvent))) return;
    // If there is nothing to warn of, the callback isn't used and the code below goes on by
    // itself. The popup may be gone when an answer comes, so the reference is tested first.
    const bool isWarned = WarnBeforeLeaving([self = Ref(*this)] {
        if (self) self->StartRoutine(self->RetryOnceWarningHasGone());
    });
    if (!isWarned) StageRestart();
}

Routine UIStagePausePopup::RetryOnceWarningHasGone() {
    constexpr float kWarningClosingSeconds = 0.3f;
    co_await Seconds(kWarningClosingSeconds, Time::Real);
    // The menu can still be used during the 0.3 seconds, so resuming or quitting in that time
    // cancels the retry.
    if (!mHasChosen) StageRestart();
}

void UIStagePausePopup::StageRestart() {
    auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
    if (!ready) return;
    // Set only once the window is there: if it fails to open, the menu stays usable. Both
    // callbacks follow the opening, because the window's `SetInfo` clears them.
    mHasChosen = true;
    ready->SetStageEnterEvent(Retry::Yes, EnterSameStage);
    ready->SetStageCancelEvent([self = Ref(*this)] {
        if (self) self->Quit();
    });
}

void UIStagePausePopup::OnClickQuitEvent() {
    if (mHasChosen) return;
    const bool isWarned = WarnBeforeLeaving([self = Ref(*this)] {
        if (self) self->Quit();
    });
    if (!isWarned) Quit();
}

void UIStagePausePopup::Quit() {
    // No test of the flag here, as `StageRestart` has already set it when the ready window's
    // cancel leads to this point.
    mHasChosen = true;
    TutorialManager::Instance()->TutorialStepStop();
    PuzzleStageManager::Instance()->QuitStage();
    ClosePopup();
}

} // namespace game
