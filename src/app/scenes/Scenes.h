#pragma once

#include "game/scenes/GameScene.h"

#include <memory>

// The five scenes, in the order in which a player meets them. Each stands in the file of its name, and nobody else
// needs to know its class.
namespace game {

/// Making it sends the first analytics events.
std::unique_ptr<GameScene> MakeStartScene();
std::unique_ptr<GameScene> MakeLoginScene();
std::unique_ptr<GameScene> MakePatchScene();
std::unique_ptr<GameScene> MakeLobbyScene();
std::unique_ptr<GameScene> MakeStageScene();

/// The music of the login and of the patch.
constexpr int kTitleMusic = 110000000;
/// And the atlases of what both show.
inline const std::vector<std::string_view> kTitleAtlases{"splash", "start", "cover"};

/// Clears the screen quickly, if the scene before has left it dark.
void ClearFadeOfLastScene();

} // namespace game
