#pragma once

#include "game/frame/MonoSingleton.h"
#include "game/scenes/GameScene.h"

#include <deque>
#include <map>

namespace game {

/// The scene machine, and the main loop: each tick it delivers the posted messages and updates the current scene.
/// src/app/StartUp.cpp gives it its scenes. Without any, as in tools and tests, it only passes on the back key.
class GameSceneManager : public MonoSingleton<GameSceneManager> {
    COMPONENT(GameSceneManager, Component);

public:
    /// Whether to enter the current scene once more.
    enum class Force { No, Yes };

    /// Of two with one type the first counts.
    void AddScene(std::unique_ptr<GameScene> scene);
    /// A scene is current from the moment at which the one before has been left, and so while it still loads.
    GameScene* GetCurScene() const { return mCurScene; }
    GameSceneType GetCurSceneType() const { return mCurScene ? mCurScene->SceneType() : GameSceneType::None; }
    /// From the request until the new scene has loaded.
    bool IsChangingScene() const { return mChangingTo.has_value(); }

    /// One change runs at a time. Of those asked for meanwhile, the last follows it.
    void ChangeScene(GameSceneType sceneType, std::optional<StageData> stageData, Force force = Force::No);
    /// The same behind a fade, with the target's usual payload. `callback` runs while the screen is dark.
    void ChangeTargetScene(GameSceneType targetScene, Callback callback = {});
    void ChangePatchScene() { ChangeTargetScene(GameSceneType::PatchScene); }
    /// From a stage to the lobby; elsewhere it does nothing.
    void GamePlayEnd();

    /// The player's own quit.
    static void QuitGame();
    /// False once the game is about to end.
    static bool IsPlaying();

    /// For `Post` in Messages.h.
    void PostMessage(Callback delivery) { mMessageQue.push_back(std::move(delivery)); }

    void Update() override;

private:
    struct Change {
        GameSceneType sceneType;
        std::optional<StageData> stageData;
        Force force;
    };

    Routine RunChange(Change change);

    std::map<GameSceneType, std::unique_ptr<GameScene>> mSceneMap;
    GameScene* mCurScene = nullptr; ///< One of `mSceneMap`.
    std::optional<GameSceneType> mChangingTo;
    std::optional<Change> mNextChange;
    std::deque<Callback> mMessageQue;
};

} // namespace game
