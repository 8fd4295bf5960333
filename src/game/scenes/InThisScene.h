#pragma once

#include "game/scenes/GameSceneManager.h"

namespace game {

/// For what opens a window when an answer comes: it runs only while the present scene is current, so that a slow answer
/// doesn't follow the player into a stage.
///
///     RequestMailList(InThisScene([](const auto& list) { ... }));
template <class Callback> auto InThisScene(Callback callback) {
    const GameSceneType scene = GameSceneManager::Instance()->GetCurSceneType();
    return [scene, callback = std::move(callback)](const auto&... answer) {
        if (GameSceneManager::Instance()->GetCurSceneType() == scene) callback(answer...);
    };
}

} // namespace game
