#pragma once

#include "engine/scene/Layer.h"
#include "game/frame/Game.h"

#include <string_view>

namespace game {

// The game's layers and tags. Templates know them by these names.
extern const Layer kLobbyLayer;
extern const Layer kPuzzleBlockLayer;
extern const Layer kPuzzleTileLayer;
extern const Layer kPuzzleFxLayer;
extern const Layer kPuzzleChainLayer;
extern const Layer kPuzzleBoardLayer;
extern const Layer kTutorialBlockLayer;

constexpr std::string_view kTileTag = "Tile";
constexpr std::string_view kGoalPostTag = "GoalPost";

} // namespace game
