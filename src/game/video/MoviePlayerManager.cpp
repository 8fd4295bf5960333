/*
 * Plays one film at a time on a shared movie screen. Both play functions call Begin, which ends
 * the film before, stores the callback and shows the screen, and then they start a routine; an
 * episode may be downloaded first. MovieOnAction waits for the player to prepare and to end, and
 * then stops the film. The ways out lead to Finish, which stops the routines and the screen and
 * calls back.
 */
#include "game/video/MoviePlayerManager.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/net/Network.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/UIRoot.h"
#include "engine/video/VideoPlayer.h"
#include "game/assets/SoundManager.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LocalPrefs.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/packages/ResourceUtils.h"
#include "game/packages/ResourcesManager.h"
#include "game/patch/PatchManager.h"
#include "game/tables/rows/FilmRows.h"
#include "game/ui/windows/UIFade.h"
#include "game/video/Episodes.h"
#include "game/video/UIMovieScreen.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr uint64_t kLargestEpisodeBytes = 256 << 20;
constexpr float kStallSeconds = 10;

/// Fetches under a temporary name, so that `file` is there whole or not at all.
Routine Download(std::string url, Path file) {
    Path part = file;
    // For episode.mp4 this is episode.mp4.part in the same folder, so the rename has only to
    // change the name.
    part += ".part";
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    WebRequest request = Network::Get().Fetch(
        {.url = url, .stallTimeout = kStallSeconds, .maxBytes = kLargestEpisodeBytes, .file = part});
    co_await Until([&] { return request.IsDone(); });

    // A failure is only logged. The caller goes on, and MovieOnAction notices that the file can't
    // be prepared.
    if (!request.Response().IsError()) fs::rename(part, file, error);
    if (request.Response().IsError() || error) LogWarning("The episode {} could not be fetched.", url);
}

} // namespace

DESCRIBE(MoviePlayerManager) {}

void MoviePlayerManager::Initialize() {
    mIsOpeningVideo = LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_OPENING_VIDEO_ON, true);
}

void MoviePlayerManager::SetOpeningVideoShow(bool on) {
    if (std::exchange(mIsOpeningVideo, on) != on)
        LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_OPENING_VIDEO_ON, on);
}

float MoviePlayerManager::Volume() {
    return SoundManager::FXSoundMute() ? 0 : SoundManager::GetFXSoundVolume();
}

void MoviePlayerManager::BundlePlayVideo(VideoPlayer& player, const std::string& fileName) {
    const Path file = PatchManager::Instance()->GetVideoURLFromCache(fileName);
    if (file.empty()) return;
    player.Open(file);
    player.SetLooping(true);
    player.SetVolume(Volume());
    player.Play();
}

void MoviePlayerManager::ResourcePlayMovie(std::string_view path, EndCallback callback) {
    if (!Begin(std::move(callback))) return;
    StartRoutine(MovieOnAction(MovieKind::Opening, ResourceUtils::ToStreamingAssetsPath(path),
                               GameConfiguration::Current().SubtitlesOpening()));
}

void MoviePlayerManager::StreamingPlayMovie(int index, EndCallback callback) {
    if (!Begin(std::move(callback))) return;
    const RowRef<OvaTable> episode = Episodes::Find(index);
    // Begin has already shown the screen and taken the callback, so each refusal from here on must
    // go through Finish.
    if (!episode) return Finish();

    // When streaming, a saved file is ignored and the server is needed all the same.
    const bool needsServer = Episodes::IsUseStreaming() || !Episodes::IsExistOvaFile(index);
    if (needsServer && !WebManager::IsConnectInternet()) {
        UINetworkErrorPopup::OpenModal();
        return Finish();
    }
    if (needsServer && Episodes::GetStreamingPath(index).empty()) return Finish();
    StartRoutine(PlayEpisode(index, episode->subtitles));
}

bool MoviePlayerManager::Begin(EndCallback callback) {
    if (IsShown()) Finish();
    if (IsShown()) {
        // The callback of the film before has started another, which keeps the screen.
        if (callback) callback(false);
        return false;
    }
    mStopCallback = std::move(callback);
    // Reset only now, since Finish has just reported on the film before with this flag.
    mHasStarted = false;

    if (!mMovieScreen) {
        if (const Asset<Prefab> screen = ResourcesManager::LoadResource<Prefab>("ui/prefabs/movie_screen.prefab"))
            mMovieScreen = Instantiate<UIMovieScreen>(*screen, &UIRoot::Get().Object());
    }
    if (!mMovieScreen) {
        // Finish still answers the callback stored above, with false.
        Finish();
        return false;
    }
    mMovieScreen->Show();
    return true;
}

Routine MoviePlayerManager::PlayEpisode(int index, std::string subtitleFile) {
    // Set only when streaming. It belongs to the routine, so the folder object lives until the
    // film that is awaited below has ended.
    std::optional<TemporaryFolder> whileItPlays;
    const Path file =
        Episodes::IsUseStreaming() ? whileItPlays.emplace() / "episode.mp4" : Episodes::GetSaveFileFullPath(index);
    if (whileItPlays || !Episodes::IsExistOvaFile(index)) co_await Download(Episodes::GetStreamingPath(index), file);
    co_await MovieOnAction(MovieKind::Episode, file, std::move(subtitleFile));
}

Routine MoviePlayerManager::MovieOnAction(MovieKind kind, Path file, std::string subtitleFile) {
    mMovieScreen->OnPlay(kind, file, std::move(subtitleFile));
    // While the player prepares, neither success nor failure is known, so IsPlaying is asked only
    // after that.
    co_await Until([this] { return mMovieScreen->Player().GetState() != VideoPlayer::State::Preparing; });
    // Any state but Prepared counts as a failure. An episode's file is then removed, so
    // IsExistOvaFile answers false and the next start downloads it again.
    mHasStarted = mMovieScreen->Player().GetState() == VideoPlayer::State::Prepared;

    // A damaged episode would else stay in the way of a sound one for ever.
    if (std::error_code missing; !mHasStarted && kind == MovieKind::Episode) fs::remove(file, missing);
    co_await Until([this] { return !IsPlaying(); });
    StopMovie();
}

bool MoviePlayerManager::IsPlaying() const {
    return mMovieScreen && mMovieScreen->IsPlaying();
}

bool MoviePlayerManager::IsShown() const {
    return mMovieScreen && mMovieScreen->Object().IsActiveSelf();
}

void MoviePlayerManager::StopMovie() {
    if (!IsShown()) return;
    // An upright or square screen needs no turn back and ends at once.
    if (Screen::Get().Width() <= Screen::Get().Height()) return Finish();
    StartRoutine(StopAfterTurning());
}

/// A screen that lies on its side comes back to the game through a fade.
Routine MoviePlayerManager::StopAfterTurning() {
    constexpr float kFadeSeconds = 0.5f;
    constexpr float kTurnSeconds = 0.1f;
    // The film's screen goes 0.1 seconds into a fade of 0.5, so the change happens while the fade
    // is still running.
    UIFade::FadeIn(kFadeSeconds);
    co_await Seconds(kTurnSeconds, Time::Real);
    Finish();
}

void MoviePlayerManager::Finish() {
    // A download or a wait still under way must not go on for a film that is over.
    StopAllRoutines();
    if (mMovieScreen) mMovieScreen->OnStop();
    // Comes last and empties the member first: the callback may start another film, whose own
    // callback Begin then stores there.
    if (const EndCallback callback = std::exchange(mStopCallback, {})) callback(mHasStarted);
}

} // namespace game
