/*
 * Takes the player to the login window, and stands before features that need a session.
 * `CheckSession` waits for a session or asks for one, and only where a new login is required does
 * it put the question whose confirmation runs `SendLoginScene`. Both the question and the logout
 * look at the current scene first, since a stage can't be left in the way that other scenes are.
 */
#include "game/account/SendLoginScene.h"

#include "game/account/GameAccountManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/push/PushManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

constexpr float kFadeSeconds = 0.8f;
constexpr float kDarkSeconds = 0.5f;

// In the login scene itself the event is all that happens.
void GoLoginScene() {
    UIEvent::Invoke<EventLoggedOut>();
    GameSceneManager& scenes = *GameSceneManager::Instance();
    if (scenes.GetCurSceneType() != GameSceneType::LoginScene)
        scenes.ChangeScene(GameSceneType::LoginScene, StageData::For(GameSceneType::LoginScene));
}

} // namespace

void SendLoginScene() {
    PushManager::Instance()->OnLogout();
    // Stands before either change of scene, so that whoever hears `EventLoggedOut` finds the
    // logout done.
    GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::Yes);

    // A stage ends its round first, and has a fade of its own.
    GameSceneManager& scenes = *GameSceneManager::Instance();
    if (scenes.GetCurSceneType() == GameSceneType::StageScene)
        scenes.ChangeTargetScene(GameSceneType::LoginScene, [] { UIEvent::Invoke<EventLoggedOut>(); });
    else UIFade::FadeInOut(GoLoginScene, kFadeSeconds, 0, kDarkSeconds);
}

bool CheckSession(std::function<void()> tap) {
    // Here false means that `tap` has been handed over, so a caller that went on by itself would
    // do the work twice.
    if (tap && UIServices::Current().WaitsForSession(std::move(tap))) return false;
    GameAccountManager& account = *GameAccountManager::Instance();
    // A false answer has also set about getting a session, so a later tap may pass.
    if (account.RequestLoginSession()) return true;
    if (account.MustLogInAgain()) UIUtils::IsLoginSceenMove();
    else UINetworkErrorPopup::OpenModal();
    return false;
}

void UIUtils::IsLoginSceenMove() {
    // The way there would give up the stage and its heart.
    if (GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::StageScene) {
        UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::ButtonOne, TextId::SignInAfterStage);
        return;
    }
    UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::ButtonTwo, TextId::GoToLoginQuestion,
                                            [](DialogButtonClickType click) {
                                                // Meanwhile the game may have logged in by itself.
                                                const bool isWanted = GameAccountManager::IsLogout();
                                                if (click == DialogButtonClickType::Confirm && isWanted)
                                                    SendLoginScene();
                                            });
}

} // namespace game
