/*
 * Changes scenes one at a time and drives the current one in each tick. `ChangeScene` starts
 * `RunChange` or, while one is running, parks the request in `mNextChange`. `RunChange` ends the
 * old visit, enters the target, waits until it has loaded and then takes up the parked request.
 * Posted messages stay queued while a scene loads, and are delivered before the scene's update.
 */
#include "game/scenes/GameSceneManager.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(GameSceneManager) {}

void GameSceneManager::AddScene(std::unique_ptr<GameScene> scene) {
    const GameSceneType type = scene->SceneType();
    mSceneMap.try_emplace(type, std::move(scene));
}

void GameSceneManager::ChangeScene(GameSceneType sceneType, std::optional<StageData> stageData, Force force) {
    if (!mSceneMap.contains(sceneType)) return;
    // The running change counts before the current scene: on the way from lobby to stage, another
    // request for the stage is dropped, while one for the lobby is parked.
    if (force == Force::No && sceneType == mChangingTo.value_or(GetCurSceneType())) return;
    Change change{sceneType, std::move(stageData), force};
    if (mChangingTo) mNextChange = std::move(change);
    else StartRoutine(RunChange(std::move(change)));
}

Routine GameSceneManager::RunChange(Change change) {
    // From here on `mChangingTo` names the detour, not the scene asked for. The detour must have
    // been added too, since `at` throws for an unknown type.
    change.sceneType = mSceneMap.at(change.sceneType)->Detour().value_or(change.sceneType);
    mChangingTo = change.sceneType;
    if (mCurScene) {
        mCurScene->EndVisit();
        co_await mCurScene->ExitScene();
    }
    mCurScene = mSceneMap.at(change.sceneType).get();
    mCurScene->StartCoroutine(mCurScene->EnterScene(std::move(change.stageData)));
    co_await While([this] { return mCurScene->IsLoading(); });

    // Cleared first, as `ChangeScene` would otherwise only park the request again.
    mChangingTo.reset();
    if (auto next = std::exchange(mNextChange, std::nullopt))
        ChangeScene(next->sceneType, std::move(next->stageData), next->force);
}

void GameSceneManager::ChangeTargetScene(GameSceneType targetScene, Callback callback) {
    if (!mCurScene || !mSceneMap.contains(targetScene)) return;
    if (mCurScene->IsEnter()) return mCurScene->ExitGame(targetScene, std::move(callback));
    // A scene that is being left has nothing more to fade: this change follows the running one.
    if (callback) callback();
    ChangeScene(targetScene, StageData::For(targetScene));
}

void GameSceneManager::GamePlayEnd() {
    // A logout that is on its way keeps its target.
    if (GetCurSceneType() == GameSceneType::StageScene && mCurScene->IsEnter() && !mCurScene->mDeparture)
        ChangeTargetScene(GameSceneType::LobbyScene);
}

void GameSceneManager::QuitGame() {
    Engine::Get().RequestQuit();
}

bool GameSceneManager::IsPlaying() {
    return MayMakeManagers() && !Engine::Get().QuitRequested();
}

void GameSceneManager::Update() {
    if (mCurScene && (mCurScene->IsLoading() || !mCurScene->IsEnter())) return;
    while (!mMessageQue.empty()) {
        // Taken out of the queue before it runs, so a handler may post more; those are delivered
        // in this same loop.
        const Callback deliver = std::move(mMessageQue.front());
        mMessageQue.pop_front();
        deliver();
    }
    if (mCurScene) mCurScene->Update();
    else PassOnBackKey();
}

} // namespace game
