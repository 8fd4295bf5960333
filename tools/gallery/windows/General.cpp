/*
 * Opens dialogs with two and three buttons, a fade, two kinds of toast and the loading screen.
 * None of them needs a prepared save. They differ in what the back key does: the dialogs close,
 * the fade stays, and the toasts and the loading screen hand the key on.
 */
#include "gallery/WindowSamples.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowSceneLoading.h"
#include "game/ui/windows/UIWindowToast.h"

namespace gallery {
namespace {

using namespace game;
using Option = DialogButtonOptionType;

// Shared by the fade and both toasts, so a change here affects all three.
constexpr float kLongEnoughToRead = 3;

void AskTwoWays() {
    UIWindowDialogCommon::Open(Option::EdgeAndButtonTwo, TextId::OfflineTitle, TextId::OfflineQuestion);
}

void AskThreeWays() {
    // One text is given here, where the dialog with two buttons gets two.
    UIWindowDialogCommon::Open(Option::EdgeAndButtonThree, TextId::ServerLacksGold);
}

void ToastAtLogin() {
    // This window takes finished text, so the id is looked up here.
    Open<UIWindowToastLogin>({std::string(TextTables::GetText(TextId::BackOnline)), kLongEnoughToRead});
}

// clang-format off
const WindowSamples kSamples("General", {
    {"UIWindowDialogCommon", "two buttons", BackKey::Closes, AskTwoWays},
    {"UIWindowDialogCommon", "three buttons", BackKey::Closes, AskThreeWays},
    {"UIWindowFade", "", BackKey::Stays, [] { UIFade::FadeInOut({}, 0.3f, 0, kLongEnoughToRead); }},
    {"UIWindowToast", "", BackKey::HandsOn, [] { UIWindowToast::Open(TextId::StorageLow, kLongEnoughToRead); }},
    {"UIWindowToastLogin", "", BackKey::HandsOn, ToastAtLogin},
    {"UIWindowSceneLoading", "", BackKey::HandsOn, UIWindowSceneLoading::Show},
});
// clang-format on

} // namespace
} // namespace gallery
