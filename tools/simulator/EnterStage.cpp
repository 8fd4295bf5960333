/*
 * Brings the game into one stage by itself. `EnterStage` registers two pared-down scenes, forces
 * the change to the stage scene and ticks the engine until that is done. Then it prepares the
 * save, selects the stage and tells the stage manager to enter it.
 */
#include "simulator/EnterStage.h"

#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "simulator/Lessons.h"

namespace simulator {

using namespace game;

namespace {

class BareStageScene final : public GameScene {
public:
    BareStageScene() : GameScene(GameSceneType::StageScene) {}

    Routine ExitScene() override {
        UIManager::Instance()->RemoveUISubTopLayer();
        PuzzleStageManager::Instance()->OnExitScene();
        co_await GameScene::ExitScene();
    }

private:
    void OnFadedOut() override { PuzzleStageManager::Instance()->OnStageEnd(); }
};

class EmptyLobbyScene final : public GameScene {
public:
    EmptyLobbyScene() : GameScene(GameSceneType::LobbyScene) {}

private:
    Routine LoadSceneBegin() override {
        UIFade::FadeIn(kTickSeconds);
        co_return;
    }
};

} // namespace

void EnterStage(int stageId) {
    GameSceneManager& scenes = *GameSceneManager::Instance();
    scenes.AddScene(std::make_unique<BareStageScene>());
    scenes.AddScene(std::make_unique<EmptyLobbyScene>());
    scenes.ChangeScene(GameSceneType::StageScene, StageData::ForStage(StageModeType::Normal, stageId),
                       GameSceneManager::Force::Yes);
    while (scenes.IsChangingScene()) Engine::Get().Tick();

    SeeLessons();
    CachingManager::Instance()->SetLastSelectStage(StageModeType::Normal, stageId);
    PuzzleStageManager::Instance()->Select({StageModeType::Normal, stageId});
    // The bare scene overrides only its exit and its fade-out, so the entry is told to the manager
    // here, once the stage is selected.
    PuzzleStageManager::Instance()->OnEnterScene();
}

} // namespace simulator
