#pragma once

#include "game/puzzle/board/boosters/Booster.h"

namespace game {

enum class BlockType;

/// What is replaced, and by what.
struct ReplaceData {
    /// Without an `actionId`, a piece of one of these types becomes another of its type.
    std::vector<BlockType> replaceTypeArray;
    /// Until there are so many targets, uncovered pieces with one of the ids `blockIndex` are drawn.
    int replaceCount = 0;
    std::vector<int> blockIndex;
    /// Each target becomes one of these blocks.
    std::vector<int> actionId;
    /// All of them, whatever the count.
    TileList tiles;
};

/// Turns pieces into other blocks. They count for neither score nor goals.
class ReplaceBooster final : public Booster {
public:
    void SetResolveData(PuzzleBoard& board, const ReplaceData& data, int effectIndex);
    void Resolve(PuzzleBoard& board, Callback callback) const;

private:
    void Add(PuzzleBoard& board, const ReplaceData& data, Ref<Tile> tile);

    std::vector<int> mNewBlocks; ///< One for each target.
    int mChangeFx = 0;
};

} // namespace game
