/*
 * Turns the helpers chosen before a stage into extra turns and block replacements. Choosing and
 * delivering are separate steps: `ChooseStartGifts` fixes the targets, and `DeliverGift` makes the
 * change later, which leaves time to show something in between. `ReplaceAnyBlock` shares the same
 * replacement but names neither target nor effect.
 */
#include "game/stage/skills/StartHelpers.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/ReplaceBooster.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/save/Settings.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/Indexing.h"

namespace game {
namespace {

/// For the first two helpers of the window before the stage.
constexpr std::array kReplaceFx{129938, 129939};

TileList Candidates(const PuzzleBoard& board) {
    return CollectTopLayerTilesByColor(board, board.CurrentLevel().availableColors, ColorCheck::OfLevel);
}

/// A row that leads back into the chain ends it.
RowList<SkillTable> ChainOf(int index) {
    RowList<SkillTable> chain;
    // Rows that lead 1, 2, 3 and back to 2 give the chain 1, 2, 3. An index without a row gives an
    // empty chain.
    for (auto row = TableStore::GetNullableData<SkillTable>(index); row && !Contains(chain, row);
         row = TableStore::GetNullableData<SkillTable>(row->nextskill)) {
        chain.push_back(row);
    }
    return chain;
}

// Place 0 in `stagereadyitem` gives 129938 and place 1 gives 129939. A skill at any other place
// gets 0, the value that `ReplaceAnyBlock` passes too.
int ChangeEffectOf(const SkillTable& skill) {
    const int place = GetIndexOf(Settings().stagereadyitem, skill.index);
    return IsInOfRange(kReplaceFx, place) ? kReplaceFx[place] : 0;
}

/// Without a target, any colour block is taken.
void Replace(PuzzleBoard& board, Ref<Tile> target, const std::vector<int>& blockIds, int effect) {
    // The candidates are collected anew, since the board may have changed after the gifts were
    // chosen.
    if (!GetAvailableTile(target)) target = GetRandomItem(Candidates(board), board.Dice());
    ReplaceBooster booster;
    booster.SetResolveData(board, {.actionId = blockIds, .tiles = {target}}, effect);
    booster.Resolve(board, {});
}

} // namespace

StartGifts ChooseStartGifts(PuzzleBoard& board, std::span<const int> items) {
    StartGifts gifts;
    // One pool serves all items, and each draw takes its tile out, so no two gifts share a target.
    TileList candidates = Candidates(board);
    for (const int item : items) {
        for (const RowRef<SkillTable>& skill : ChainOf(item)) {
            if (skill->action == SkillActionType::AddTurn) gifts.turns += skill->actionValue;
            if (skill->action != SkillActionType::Replace) continue;
            // Stops early when the pool runs dry: a value of 3 with two candidates left yields two
            // gifts.
            for (int count = 0; count < skill->actionValue && !candidates.empty(); ++count)
                gifts.blocks.push_back({skill, TakeRandomItem(candidates, board.Dice())});
        }
    }
    return gifts;
}

void DeliverGift(PuzzleBoard& board, const BlockGift& gift) {
    Replace(board, gift.target, gift.skill->actionId, ChangeEffectOf(*gift.skill));
}

void ReplaceAnyBlock(PuzzleBoard& board, const std::vector<int>& blockIds) {
    Replace(board, nullptr, blockIds, 0);
}

} // namespace game
