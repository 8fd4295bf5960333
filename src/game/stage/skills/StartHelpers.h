#pragma once

// What the helpers do that a stage begins with.

#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/RowRef.h"

#include <span>

namespace game {

struct SkillTable;

/// A special block that is to take the place of a colour block.
struct BlockGift {
    RowRef<SkillTable> skill;
    Ref<Tile> target;
};

struct StartGifts {
    std::vector<BlockGift> blocks; ///< Each has a target of its own.
    int turns = 0;
};

/// By the items' rows of the skill table, and the rows that those name as `nextskill`. It changes nothing.
StartGifts ChooseStartGifts(PuzzleBoard& board, std::span<const int> items);
/// If its target has gone meanwhile, it takes the place of another block.
void DeliverGift(PuzzleBoard& board, const BlockGift& gift);
/// Any colour block becomes one of these blocks.
void ReplaceAnyBlock(PuzzleBoard& board, const std::vector<int>& blockIds);

} // namespace game
