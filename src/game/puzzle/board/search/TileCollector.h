#pragma once

#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// Asked at the end of each turn for the pieces that have done their job; the board then breaks them.
class TileCollector : public Referable {
public:
    explicit TileCollector(PuzzleBoard& board) : mBoard(board) {}

    /// At each load of a level.
    virtual void AddListeners() {}
    virtual TileList Collect() const = 0;

protected:
    PuzzleBoard& mBoard;
};

/// Pictures that nothing covers any more.
class PieceBlockCollector final : public TileCollector {
public:
    using TileCollector::TileCollector;
    TileList Collect() const override;
};

/// Items that hide under obstacles. Every few turns those that are still hidden hop under another one nearby.
class MoveBlockCollector final : public TileCollector {
public:
    using TileCollector::TileCollector;
    void AddListeners() override;
    TileList Collect() const override;

private:
    void OnLevelWasLoad();
    void OnLevelPostRearranged(Mover mover);
    void Resolve();

    int mMovableCyclicTurn = 1;
    int mCumulativeTurnCount = 0;
};

} // namespace game
