/*
 * Passes scene messages on to the manager or the current scene: a change goes through the fade of
 * `ChangeTargetScene`, and a play state is dropped after `End`.
 */
#include "game/scenes/spare/SceneMessages.h"

#include "game/scenes/GameSceneManager.h"

namespace game {

void OnChangeSceneMessage(const ChangeSceneMsg& message) {
    GameSceneManager::Instance()->ChangeTargetScene(message.sceneType);
}

void OnChangePlayStateMessage(const ChangePlayStateMsg& message) {
    GameScene* scene = GameSceneManager::Instance()->GetCurScene();
    if (scene && scene->PlayState() != PlayStateType::End) scene->SetPlayState(message.stateType);
}

} // namespace game
