#pragma once

#include "engine/core/Files.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Toggle;
class VideoPlayer;
class Widget;
} // namespace engine

namespace game {

class UIMovieSubtitles;
class UIMovieSubtitlesAndController;

enum class MovieKind {
    Opening, ///< Upright, with a skip button.
    Episode, ///< Turned on its side, with a controller.
};

/// The largest size in whole units at which the video fits on the screen. Halves round to the even number.
Vec2 FittedVideoSize(Vec2 video, Vec2 screen, MovieKind kind);

/// A film over the whole screen. It stands aside from all windows, before a camera of its own; the UI camera is off
/// for as long as it is shown, and the music waits. `MoviePlayerManager` drives it.
class UIMovieScreen : public Component {
    COMPONENT(UIMovieScreen, Component); // Operations: OnClickSkip, OnClickOffCheck.

public:
    /// Dark, with a spinner, until `OnPlay`.
    void Show();
    /// It shows the film as soon as that is prepared.
    void OnPlay(MovieKind kind, const Path& file, std::string subtitleFile);
    void OnStop();

    /// False while it prepares, and from a moment before the end.
    bool IsPlaying() const;
    VideoPlayer& Player() const { return *mMovieClip; }

    void OnClickSkip();
    void OnClickOffCheck();

private:
    void OnActivated() override;
    void OnDeactivated() override;
    void Update() override;

    void ShowFilm();
    void LayOut();

    Link<VideoPlayer> mMovieClip;
    Link<Widget> mWidgetryScreenSize; ///< The screen as the film's viewer holds it. All that is shown lies below it.
    Link<SceneObject> mSpinner;
    Link<UIMovieSubtitles> mMovieSubtitles; ///< With the skip button and the option below it.
    Link<UIMovieSubtitlesAndController> mMovieSubtitlesController;
    Link<Toggle> mToggleOpeningOff;

    MovieKind mKind = MovieKind::Opening;
    std::string mSubtitleFile;
    bool mShowsFilm = false;
};

} // namespace game
