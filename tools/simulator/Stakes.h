#pragma once

#include "game/puzzle/board/BoardTypes.h"

#include <map>

namespace game {
class GameState;
class PuzzleTileGrid;
} // namespace game

namespace simulator {

using namespace game;

/// What the goal-seeker knows of the kinds of pieces: how much it gains by hitting each piece that lies on the board
/// now. A block of a goal's colour is worth 1. A kind that is won otherwise than by hits passes its worth on to the
/// pieces that stand in its way; a new one of those gets a case in `Consider`.
class Stakes {
public:
    Stakes(PuzzleBoard& board, const GameState& state);

    float Worth(const Tile& tile) const;
    /// The obstacles and walls that a hit can do something to, now or soon.
    const TileList& Obstacles() const { return mObstacles; }

private:
    bool IsWanted(const Tile& tile) const;
    bool IsWanted(int blockID) const;
    void Consider(const Tile& tile);
    void Raise(const Tile* tile, float worth);
    void RaiseWayUp(const Tile& balloon);

    const PuzzleBoard& mBoard;
    const PuzzleTileGrid& mGrid;
    const GameState& mState;
    TileList mObstacles;
    std::map<const Tile*, float> mExtra;
};

} // namespace simulator
