#include "app/scenes/Scenes.h"
#include "app/scenes/UIWindowSplash.h"
#include "game/account/GameAccountManager.h"
#include "game/account/login/UIWindowLogin.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/patch/UIWindowLoading.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowSceneLoading.h"

namespace game {
namespace {

/// It only opens the login window, which does all the rest and asks for the patch.
class LoginScene final : public GameScene {
public:
    LoginScene() : GameScene(GameSceneType::LoginScene) {}

    Routine EnterScene(std::optional<StageData> stageData) override {
        GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::No);
        co_await GameScene::EnterScene(std::move(stageData));
    }

    Routine ExitScene() override {
        UIWindowLoading::Show();
        UIManager::Instance()->RemoveUISubTopLayer();
        co_await GameScene::ExitScene();
    }

    bool OnMessage(const std::type_info& message) override { return message == typeid(ProviderSigninCallback); }

private:
    /// The patch scene begins with the same picture, so only the buttons go.
    void FadeOut(Callback whenCovered, float seconds) override { UIFade::Hold(std::move(whenCovered), seconds); }

    std::vector<std::string_view> AtlasesToPreload() const override { return kTitleAtlases; }

    Routine LoadSceneComplete() override {
        ClearFadeOfLastScene();
        LogManager::SendOnce("A39_LoadingScene0");
        co_await GameScene::LoadSceneComplete();

        ShowLogin();
        UIEvent::AddEvent<EventLoggedOut, &LoginScene::ShowLogin>(*this); // It is heard until the scene is left.
        UIWindowSplash::End();
        // A lost session leads here from anywhere, also from under these covers.
        UIWindowLoading::End();
        UIWindowSceneLoading::End();
    }

    void ShowLogin() {
        SoundManager::PlaySound(kTitleMusic);
        UIManager::Instance()->OpenModalWindow<UIWindowLogin>();
    }
};

} // namespace

std::unique_ptr<GameScene> MakeLoginScene() {
    return std::make_unique<LoginScene>();
}

void ClearFadeOfLastScene() {
    constexpr float kSeconds = 0.1f;
    if (UIFade::IsFadeStateEnd(Fade::Out)) UIFade::FadeIn(kSeconds);
}

} // namespace game
