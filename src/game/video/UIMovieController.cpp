/*
 * Runs a video's slider and buttons, and closes itself after a while without use. In each frame
 * the player's position goes to the slider without notice. A drag or an arrow goes the other way:
 * it changes the slider, whose handler seeks in the video. The clicks and the end of a drag set a
 * new deadline in real time, which the next updates watch.
 */
#include "game/video/UIMovieController.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ProgressBar.h"
#include "engine/video/VideoPlayer.h"
#include "game/video/MoviePlayerManager.h"

namespace game {
namespace {

constexpr double kStepSeconds = 5;
constexpr float kStaySeconds = 2;
// Where a step lands that would leave the video.
constexpr float kNearStart = 0.01f;
constexpr float kNearEnd = 0.99f;

} // namespace

DESCRIBE(UIMovieController) {
    FIELD(mSlider);
    FIELD(mPlayBtn);
    FIELD(mPauseBtn);
    OPERATION(OnStartClick);
    OPERATION(OnPauseClick);
    OPERATION(OnNextClick);
    OPERATION(OnPreClick);
    OPERATION(OnExitClick);
}

void UIMovieController::OnCreated() {
    mSlider->onChange.Add(*this, [this](float value) { OnSliderValueChange(value); });
    mSlider->onDragFinished.Add(*this, [this] { InvokeClose(); });
}

// The player must be set before the last three calls, since InvokeClose closes at once without
// one. The update at the end puts the slider at this video's position before the next frame.
void UIMovieController::SetMovieClip(VideoPlayer& player, std::function<void()> closeAction) {
    Object().SetActive(true);
    mVideoClip = player;
    mCloseAction = std::move(closeAction);
    ShowPlayOrPause();
    InvokeClose();
    Update();
}

void UIMovieController::Close() {
    mCloseTime.reset();
    // The action is taken out before it runs, so closing again, even from within it, doesn't run
    // it twice.
    if (const auto action = std::exchange(mCloseAction, {})) action();
    mVideoClip = nullptr;
    Object().SetActive(false);
}

void UIMovieController::Update() {
    if (mCloseTime && Clock::Get().Reached(*mCloseTime)) return Close();
    if (mVideoClip && mVideoClip->Length() > 0)
        mSlider->SetValue(static_cast<float>(mVideoClip->Position() / mVideoClip->Length()), Notify::No);
}

void UIMovieController::OnStartClick() {
    if (mVideoClip) mVideoClip->Play();
    ShowPlayOrPause();
    InvokeClose();
}

void UIMovieController::OnPauseClick() {
    if (mVideoClip) mVideoClip->Pause();
    ShowPlayOrPause();
    InvokeClose();
}

void UIMovieController::OnNextClick() {
    const float next = mSlider->Value() + FastTimeValue();
    // In a video of 100 seconds a step is 5 / 100 = 0.05, so from 0.97 the sum is 1.02 and the
    // slider lands on 0.99. The handler that this sets off clears the deadline, so InvokeClose has
    // to come after it.
    mSlider->SetValue(next > 1 ? kNearEnd : next);
    InvokeClose();
}

void UIMovieController::OnPreClick() {
    const float previous = mSlider->Value() - FastTimeValue();
    mSlider->SetValue(previous < 0 ? kNearStart : previous);
    InvokeClose();
}

void UIMovieController::OnExitClick() {
    Close();
    MoviePlayerManager::Instance()->StopMovie();
}

void UIMovieController::OnSliderValueChange(float value) {
    // Without a deadline the controller stays open during a drag, until onDragFinished sets a new
    // one.
    mCloseTime.reset();
    if (mVideoClip) mVideoClip->Seek(mVideoClip->Length() * value);
}

float UIMovieController::FastTimeValue() const {
    return mVideoClip && mVideoClip->Length() > 0 ? static_cast<float>(kStepSeconds / mVideoClip->Length()) : 0;
}

void UIMovieController::ShowPlayOrPause() {
    const bool isPaused = mVideoClip && mVideoClip->IsPaused();
    mPlayBtn->SetActive(isPaused);
    mPauseBtn->SetActive(!isPaused);
}

void UIMovieController::InvokeClose() {
    mCloseTime.reset();
    // A paused video gets no deadline, so the controller stays until it is used again.
    if (!mVideoClip) Close();
    else if (!mVideoClip->IsPaused()) mCloseTime = Clock::Get().After(kStaySeconds, Time::Real);
}

} // namespace game
