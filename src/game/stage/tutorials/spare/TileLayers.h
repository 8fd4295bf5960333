#pragma once

// Another way for a lesson to single out pieces: by the layer of their objects.

#include <span>

namespace game {

class PuzzleBoard;

/// The centre pieces in these cells go onto the blocks' usual layer, and all others onto that of the lessons.
void ChangeInputLayer(const PuzzleBoard& board, std::span<const int> cells);

enum class OnLayer { Blocks, Lessons };
void ChangeAllTileLayer(const PuzzleBoard& board, OnLayer layer);

} // namespace game
