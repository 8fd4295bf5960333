#pragma once

// The messages of the scene machine itself. Nothing sends them.

#include "game/scenes/GameScene.h"
#include "game/scenes/Messages.h"

namespace game {

void OnChangeSceneMessage(const struct ChangeSceneMsg&);
struct ChangeSceneMsg {
    GameSceneType sceneType = GameSceneType::None;
    static constexpr auto kHandler = OnChangeSceneMessage;
};

inline void PostChangeScene(GameSceneType scene) {
    Post(ChangeSceneMsg{scene});
}

enum class PlayStateParam { Default };

/// `End` is final until the scene is entered again.
void OnChangePlayStateMessage(const struct ChangePlayStateMsg&);
struct ChangePlayStateMsg {
    PlayStateType stateType = PlayStateType::Idle;
    PlayStateParam stateParam = PlayStateParam::Default;
    static constexpr auto kHandler = OnChangePlayStateMessage;
};

struct ErrorConnect {
    int code = 0;
    static constexpr auto kHandler = nullptr;
};

} // namespace game
