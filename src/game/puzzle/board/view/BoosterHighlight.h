#pragma once

// What is lifted above the dimmed board while a booster or skill is aimed.

#include "game/puzzle/board/BoardTypes.h"

namespace game {

class SkillCastingInput;

void SetBoosterHighlightAllTile(const PuzzleBoard& board, bool isHighlight);
/// A tile of the lowest layer is never lifted.
void BoosterHighlightTiles(bool isHighlight, Ref<Tile> tile);

/// Lifts all that the booster could be aimed at. Null ends the mode.
void OnBoosterInputMode(PuzzleBoard& board, const SkillCastingInput* booster);
/// Lifts only these tiles. An empty list ends the mode.
void OnBoosterShowRangeMode(const PuzzleBoard& board, const TileList& explosionList);
/// While a booster acts, no hints are looked for.
void OnBoosterActionMode(PuzzleBoard& board, bool enable);

} // namespace game
