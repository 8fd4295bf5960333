/*
 * Ties the numbers 8 to 14 to layer names. No number or name occurs twice, and the constants are
 * initialized from top to bottom.
 */
#include "game/frame/Layers.h"

namespace game {

const Layer kLobbyLayer = Layer::Define(8, "Lobby");
const Layer kPuzzleBlockLayer = Layer::Define(9, "PuzzleBlock");
const Layer kPuzzleTileLayer = Layer::Define(10, "PuzzleTile");
const Layer kPuzzleFxLayer = Layer::Define(11, "PuzzleFx");
const Layer kPuzzleChainLayer = Layer::Define(12, "PuzzleChain");
const Layer kPuzzleBoardLayer = Layer::Define(13, "PuzzleBoard");
const Layer kTutorialBlockLayer = Layer::Define(14, "TutorialBlock");

} // namespace game
