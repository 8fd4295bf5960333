/*
 * Opens a film behind a spinner and reveals it once the player is prepared. OnPlay resets the view
 * and starts the player; Update then waits for the prepared state, lays out the picture in each
 * frame, and fills in the subtitles on the first of them. An episode is laid out with width and
 * height swapped and then turned, so sizes here are either the screen's or the viewer's.
 */
#include "game/video/UIMovieScreen.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/ui/Toggle.h"
#include "engine/video/VideoPlayer.h"
#include "game/assets/SoundManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/video/MoviePlayerManager.h"
#include "game/video/UIMovieSubtitlesAndController.h"

namespace game {
namespace {

constexpr double kEndsEarlySeconds = 0.2;
constexpr float kEpisodeDegrees = 270;

// The result is in the viewer's directions: a screen of 1200 by 1920 is 1920 by 1200 for an
// episode.
Vec2 AsTheViewerHoldsIt(Vec2 screen, MovieKind kind) {
    return kind == MovieKind::Episode ? Vec2{screen.y, screen.x} : screen;
}

} // namespace

Vec2 FittedVideoSize(Vec2 video, Vec2 screen, MovieKind kind) {
    const Vec2 room = AsTheViewerHoldsIt(screen, kind);
    // The smaller ratio keeps both sides within the room. An episode of 1280 by 720 in a room of
    // 1920 by 1200 has the ratios 1.5 and 1.67, and becomes 1920 by 1080.
    const float ratio = std::min(room.x / video.x, room.y / video.y);
    return {std::nearbyint(video.x * ratio), std::nearbyint(video.y * ratio)};
}

DESCRIBE(UIMovieScreen) {
    FIELD(mMovieClip);
    FIELD(mWidgetryScreenSize);
    FIELD(mSpinner);
    FIELD(mMovieSubtitles);
    FIELD(mMovieSubtitlesController);
    FIELD(mToggleOpeningOff);
    OPERATION(OnClickSkip);
    OPERATION(OnClickOffCheck);
}

void UIMovieScreen::Show() {
    // Lets Update call ShowFilm again for the next film.
    mShowsFilm = false;
    mSpinner->SetActive(true);
    mMovieSubtitles->Object().SetActive(false);
    mMovieSubtitlesController->Object().SetActive(false);
    Object().SetActive(true);
}

void UIMovieScreen::OnPlay(MovieKind kind, const Path& file, std::string subtitleFile) {
    Show();
    mKind = kind;
    mSubtitleFile = std::move(subtitleFile);
    mMovieClip->Open(file);
    mMovieClip->SetVolume(MoviePlayerManager::Volume());
    mMovieClip->Play();
}

void UIMovieScreen::OnStop() {
    Object().SetActive(false);
}

void UIMovieScreen::OnActivated() {
    UIManager::SetActiveUICamera(false);
    SoundManager::Instance()->PauseBGMSound(true);
}

void UIMovieScreen::OnDeactivated() {
    // The screen may also be deactivated as the engine ends; then the camera and the music are
    // left as they are.
    if (Engine::Get().IsEnding()) return;
    UIManager::SetActiveUICamera(true);
    SoundManager::Instance()->PauseBGMSound(false);
}

bool UIMovieScreen::IsPlaying() const {
    // With a length of 60 seconds this turns false once the position is past 59.8.
    return mMovieClip->Position() + kEndsEarlySeconds <= mMovieClip->Length();
}

void UIMovieScreen::Update() {
    if (mMovieClip->GetState() != VideoPlayer::State::Prepared) return;
    LayOut();
    if (!std::exchange(mShowsFilm, true)) ShowFilm();
}

// LayOut must have run before, because the subtitles take their width from the size that it gave
// the clip.
void UIMovieScreen::ShowFilm() {
    const bool isOpening = mKind == MovieKind::Opening;
    UIMovieSubtitles& view = isOpening ? *mMovieSubtitles : *mMovieSubtitlesController;
    const auto open = isOpening ? SmiLoader::OpenFromResourceSMI : SmiLoader::OpenFromBundleSMI;
    view.SetTitleWidth(mMovieClip->Size().x, *mMovieClip, open(mSubtitleFile));
    view.Object().SetActive(true);
    mSpinner->SetActive(false);
    // The toggle means "off", hence the negation. Showing the stored choice must not count as a
    // change of it, so it is set without notice.
    mToggleOpeningOff->SetOn(!MoviePlayerManager::Instance()->IsOpeningVideo(), Notify::No);
}

void UIMovieScreen::LayOut() {
    const Vec2 screen = Screen::Get().UISize();
    const Vec2 picture = FittedVideoSize(mMovieClip->VideoSize(), screen, mKind);
    mWidgetryScreenSize->SetSize(AsTheViewerHoldsIt(screen, mKind));
    mWidgetryScreenSize->Object().SetRotation(mKind == MovieKind::Episode ? kEpisodeDegrees : 0);
    mMovieClip->SetSize(picture);
    // The turned picture's height lies across the screen's width. What is left is shared by two
    // bands: a screen 1200 wide and a picture 1080 high give (1200 - 1080) / 2 = 60.
    mMovieSubtitlesController->SetDifferWidth(static_cast<int>((screen.x - picture.y) / 2));
}

void UIMovieScreen::OnClickSkip() {
    MoviePlayerManager::Instance()->OnClickStopMovie();
}

void UIMovieScreen::OnClickOffCheck() {
    MoviePlayerManager& manager = *MoviePlayerManager::Instance();
    manager.SetOpeningVideoShow(!manager.IsOpeningVideo());
}

} // namespace game
