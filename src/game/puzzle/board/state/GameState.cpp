/*
 * Tallies what the player collects in one round and answers how far the level's goals have come.
 * SetGoals seeds two tallies, one keyed by block and one by family, with a zero for what is asked
 * for. Later counting raises just those entries, so the keys also serve as the list of wanted
 * pieces. Reset has to come before a new level's goals, since SetGoals adds to what is already
 * there.
 */
#include "game/puzzle/board/state/GameState.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {
namespace {

int CountIn(const std::map<int, int>& counts, int key) {
    const auto found = counts.find(key);
    return found == counts.end() ? 0 : found->second;
}

void RaiseIfAskedFor(std::map<int, int>& counts, int key) {
    if (const auto found = counts.find(key); found != counts.end()) ++found->second;
}

} // namespace

void GameState::SetBoardScroller(PuzzleBoardScroller& scroller) {
    mScroller = scroller;
}

void GameState::Reset() {
    score = consecutiveMaxCombo = 0;
    mCollectGoals.clear();
    mCollectedByBlock.clear();
    mCollectedByBase.clear();
}

// Without a scroller or a board the goals stay as they are.
void GameState::InitLevel() {
    if (mScroller && mScroller->CurrentBoard()) SetGoals(mScroller->CurrentBoard()->CurrentLevel());
}

void GameState::SetGoals(const Level& level) {
    for (const auto& each : level.goals) {
        const auto goal = std::dynamic_pointer_cast<CollectBlockGoal>(each);
        const RowRef<BlockData> block = goal ? BlockTables::GetBlockData(goal->collect) : nullptr;
        // A goal of another kind has a null row here and gets no tally; CheckCollectGoalsComplete
        // still asks it, as that walks the level's own list.
        if (!block || FindGoal(goal->collect)) continue;
        mCollectGoals.push_back(goal);
        if (goal->isBase) mCollectedByBase.try_emplace(block->baseID);
        else mCollectedByBlock.try_emplace(goal->collect);
    }
}

// One piece raises both tallies when one goal names its block and another its family.
void GameState::GoalCollectCount(int blockIndex, int baseIndex) {
    RaiseIfAskedFor(mCollectedByBlock, blockIndex);
    RaiseIfAskedFor(mCollectedByBase, baseIndex);
}

int GameState::GetCollectBlockAmount(int blockID, bool isBaseID) const {
    if (!isBaseID) return CountIn(mCollectedByBlock, blockID);
    // The family tally is keyed by base, so the block's number is translated first.
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockID);
    return block ? CountIn(mCollectedByBase, block->baseID) : 0;
}

int GameState::GetCollectBlockAmount(const CollectBlockGoal& goal) const {
    return GetCollectBlockAmount(goal.collect, goal.isBase);
}

CollectBlockGoal* GameState::FindGoal(int collect) const {
    const auto found = std::ranges::find(mCollectGoals, collect, &CollectBlockGoal::collect);
    return found == mCollectGoals.end() ? nullptr : found->get();
}

// A goal for the exact block wins over one for the family, even when the exact one is past its
// amount. Equality passes: with an amount of 3, a count of 3 still gives the goal and a count of 4
// gives null.
CollectBlockGoal* GameState::TryGoalCollectable(int baseID, int tileID) const {
    CollectBlockGoal* goal = FindGoal(tileID);
    if (CollectBlockGoal* ofFamily = FindGoal(baseID); !goal && ofFamily && ofFamily->isBase) goal = ofFamily;
    return goal && GetCollectBlockAmount(*goal) <= goal->amount ? goal : nullptr;
}

CollectBlockGoal* GameState::TryGoalCollectable(const Tile& tile) const {
    return TryGoalCollectable(tile.BaseID(), tile.BlockID());
}

std::vector<CollectBlockGoal*> GameState::TryGoalCollectBlocks(Which which) const {
    std::vector<CollectBlockGoal*> goals;
    for (const auto& goal : mCollectGoals) {
        // Stricter than TryGoalCollectable: at 3 of 3 a goal is no longer incomplete.
        if (which == Which::All || GetCollectBlockAmount(*goal) < goal->amount) goals.push_back(goal.get());
    }
    return goals;
}

bool GameState::CheckCollectGoalsComplete(const Level& level) const {
    return std::ranges::all_of(level.goals, [this](const auto& goal) { return IsComplete(*goal); });
}

int CalcStageClearBonusScore(int turnCount) {
    const RowRef<SystemConfiguration>& rules = GameTableManager::Instance()->SystemConf();
    // A negative count gives 0. Without a configuration a move is worth one point, so 5 moves give
    // 5.
    return static_cast<int>(static_cast<float>(std::max(turnCount, 0)) * (rules ? rules->awardBonusScore : 1));
}

} // namespace game
