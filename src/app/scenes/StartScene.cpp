/*
 * Starts the game's services one by one and then switches to the login scene. The constructor sets
 * up push and attribution; `LoadSceneComplete` lets the base class finish first and follows with
 * font, cache, accounts and sound. The events sent between the steps show how far a start has
 * come, so each has to stay behind the step it names.
 */
#include "app/scenes/Scenes.h"
#include "app/standins/AnalyticsFile.h"
#include "app/standins/PushFile.h"
#include "game/account/GameAccountManager.h"
#include "game/analytics/AttributionManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/net/WebManager.h"
#include "game/push/PushManager.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/LocailManager.h"

namespace game {
namespace {

/// Behind the splash: all that needs no network. It is entered once, and leads to the login.
class StartScene final : public GameScene {
public:
    StartScene() : GameScene(GameSceneType::StartScene) {
        LogManager::SendOnce("A00_Start");
        // One of the two is sent, by the connection at this moment; being offline does not stop
        // the start.
        LogManager::SendOnce(WebManager::IsConnectInternet() ? "A10_CheckOnline" : "A11_CheckOffline");
        PushManager::Instance()->Initialize(app::MakePushFile());
        LogManager::SendOnce("A12_PushInit");
        AttributionManager::Initialize(app::MakeAnalyticsFile("attribution"));
        LogManager::SendOnce("A13_AttributionInit");
    }

private:
    Routine LoadSceneComplete() override {
        co_await GameScene::LoadSceneComplete();
        LogManager::SendOnce("A14_csvLoad");
        LocailManager::Instance()->LoadResourceFont();
        LogManager::SendOnce("A15_FontLoad");
        CachingManager::Instance()->Initialize();
        LogManager::SendOnce(" A16_LocalSaveInit"); // The analysts know it with this blank.
        GameAccountManager::Instance()->Initialize();
        LogManager::SendOnce("A17_AccountManagerInit");

        SoundManager::Instance()->Initialize();
        // Comes after all the setup above, so that the login scene finds accounts and sound
        // initialized.
        GameSceneManager::Instance()->ChangeScene(GameSceneType::LoginScene, StageData::For(GameSceneType::LoginScene));
        LogManager::SendOnce("A38_LoginScene");
    }
};

} // namespace

std::unique_ptr<GameScene> MakeStartScene() {
    return std::make_unique<StartScene>();
}

} // namespace game
