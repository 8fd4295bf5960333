#pragma once

#include "engine/core/Files.h"
#include "game/frame/MonoSingleton.h"

namespace engine {
class VideoPlayer;
}

namespace game {

class UIMovieScreen;
enum class MovieKind;

/// Plays the opening and the episodes over the whole screen, one at a time, and loops inside windows.
class MoviePlayerManager : public MonoSingleton<MoviePlayerManager> {
    COMPONENT(MoviePlayerManager, Component);

public:
    /// Runs once: with true when the film has ended or was stopped, with false when it never started.
    using EndCallback = std::function<void(bool)>;

    static constexpr std::string_view kOpening = "videoclips/opening.mp4";

    void Initialize();

    /// A film that ships inside the app, as the opening.
    void ResourcePlayMovie(std::string_view path, EndCallback callback);
    /// A row of ova.csv. What isn't on the device is fetched first.
    void StreamingPlayMovie(int index, EndCallback callback);
    /// Loops a video of the manifest on this player. An unknown name does nothing.
    static void BundlePlayVideo(VideoPlayer& player, const std::string& fileName);

    void StopMovie();
    void OnClickStopMovie() { StopMovie(); }
    bool IsPlaying() const;
    /// Also while the film is still being fetched or prepared.
    bool IsShown() const;

    bool IsOpeningVideo() const { return mIsOpeningVideo; }
    void SetOpeningVideoShow(bool on);

    /// A film is as loud as the player wants effects to be.
    static float Volume();

private:
    /// Ends the film before, and takes the screen. If that can't be had, it calls back and answers false.
    bool Begin(EndCallback callback);
    Routine PlayEpisode(int index, std::string subtitleFile);
    Routine MovieOnAction(MovieKind kind, Path file, std::string subtitleFile);
    Routine StopAfterTurning();
    void Finish();

    Ref<UIMovieScreen> mMovieScreen; ///< Made for the first film, so that it costs the game's start nothing.
    EndCallback mStopCallback;
    bool mHasStarted = false;
    bool mIsOpeningVideo = true;
};

} // namespace game
