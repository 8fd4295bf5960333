/*
 * Offers three entry points that each hand their work to a manager or a window: a change to the
 * login scene, the terms of service, and a prompt with the size and version of a download.
 */
#include "app/scenes/spare/SceneExtras.h"

#include "game/account/login/UITermsOfServicePopup.h"
#include "game/patch/PatchManager.h"
#include "game/patch/spare/UIWindowDialogUpdate.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"

namespace game {

void FadeLoginScene() {
    constexpr float kSeconds = 0.1f;
    const auto change = [] {
        GameSceneManager::Instance()->ChangeScene(GameSceneType::LoginScene, StageData::For(GameSceneType::LoginScene));
    };
    // `FadeOut` gets the change as its callback; on the other path it is made before this function
    // returns.
    if (UIFade::IsFadeStateEnd(Fade::None)) UIFade::FadeOut(change, kSeconds);
    else change();
}

void ShowFirstAgree() {
    UIManager::Instance()->OpenModalWindow<UITermsOfServicePopup>();
}

void ShowDialogUpdateData(DialogCallback startDownload) {
    constexpr float kBytesInMegabyte = 1024 * 1024;
    const PatchManager& patch = *PatchManager::Instance();
    // A volume of 5,242,880 bytes comes out as 5, and 1,572,864 as 1.5.
    UIManager::Instance()->OpenModalWindow<UIWindowDialogUpdate>(
        {.mMbSize = static_cast<float>(patch.BundleVolume()) / kBytesInMegabyte,
         .mVersion = patch.CachedAssetsVersion(),
         .mCallBack = std::move(startDownload)});
}

} // namespace game
