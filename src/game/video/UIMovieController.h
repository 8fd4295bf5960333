#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Slider;
class VideoPlayer;
} // namespace engine

namespace game {

/// An episode's buttons and slider. While the episode plays, it goes away by itself soon after its last use.
class UIMovieController : public Component {
    COMPONENT(UIMovieController, Component);

public:
    /// Shows it. `closeAction` runs once, when it closes.
    void SetMovieClip(VideoPlayer& player, std::function<void()> closeAction);
    void Close();

    void OnStartClick();
    void OnPauseClick();
    void OnNextClick();
    void OnPreClick();
    void OnExitClick();

private:
    void OnCreated() override;
    void Update() override;

    void OnSliderValueChange(float value);
    /// A step of the two arrows, as a share of the video.
    float FastTimeValue() const;
    void ShowPlayOrPause();
    void InvokeClose();

    Link<Slider> mSlider;
    Link<SceneObject> mPlayBtn;
    Link<SceneObject> mPauseBtn;
    Ref<VideoPlayer> mVideoClip;
    std::function<void()> mCloseAction;
    std::optional<Deadline> mCloseTime;
};

} // namespace game
