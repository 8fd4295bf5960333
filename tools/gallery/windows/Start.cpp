/*
 * Shows the windows of the start of the game: the splash, the loading window while it waits and
 * while it downloads, and the question before a download. The figures are fixed, so nothing is
 * downloaded here.
 */
#include "app/scenes/UIWindowSplash.h"
#include "gallery/WindowSamples.h"
#include "game/patch/UIWindowLoading.h"
#include "game/patch/spare/UIWindowDialogUpdate.h"

namespace gallery {
namespace {

using namespace game;

void ShowDownload() {
    // UIWindowLoading is driven by static calls; it is shown first, then switched to downloading,
    // then given its progress.
    UIWindowLoading::Show();
    UIWindowLoading::SetIsDownloading(true);
    UIWindowLoading::SetProgressGroupShow();
    UIWindowLoading::SetDownloadProgress(3, 12, 0.3f);
}

void AskForDownload() {
    Open<UIWindowDialogUpdate>(
        {.mButtonOption = DialogButtonOptionType::ButtonTwo, .mMbSize = 12.3456f, .mVersion = "1.0.5"});
}

const WindowSamples kSamples("Start", {
                                          {"UIWindowSplash", "", BackKey::HandsOn, [] { Open<UIWindowSplash>(); }},
                                          {"UIWindowLoading", "waiting", BackKey::HandsOn, UIWindowLoading::Show},
                                          {"UIWindowLoading", "downloading", BackKey::HandsOn, ShowDownload},
                                          {"UIWindowDialogUpdate", "", BackKey::Closes, AskForDownload},
                                      });

} // namespace
} // namespace gallery
