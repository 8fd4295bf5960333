#pragma once

#include "game/video/UIMovieSubtitles.h"

namespace game {

class UIMovieController;

/// What lies over an episode: its subtitles, and the controller that a tap opens and closes.
class UIMovieSubtitlesAndController : public UIMovieSubtitles {
    COMPONENT(UIMovieSubtitlesAndController, UIMovieSubtitles); // Operations: OnClickControll.

public:
    /// The width of the black band beneath the picture. A controller that is taller pushes the subtitles up.
    void SetDifferWidth(int width) { mDifferWidth = width; }
    void OnClickControll();

private:
    void OnDeactivated() override;

    Link<UIMovieController> mController;
    int mDifferWidth = 0;
    int mControllerWidth = 320;
};

} // namespace game
