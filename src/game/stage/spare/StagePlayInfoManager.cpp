/*
 * Tallies blocks by quest kind and then by base id. AddBlockData puts each block under the award
 * or the ordinary count, and the block queries here go through Count, which sums only the ordinary
 * one. Clear has to run between stages, or their tallies add up.
 */
#include "game/stage/spare/StagePlayInfoManager.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/save/quests/QuestBlocks.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/tables/rows/BlockRows.h"

namespace game {
namespace {

// False without a stage or a board, so blocks are then tallied as ordinary ones.
bool IsAwarding() {
    if (!PuzzleStageManager::IsInstance()) return false;
    const PuzzleBoard* board = PuzzleStageManager::Instance()->CurrentPhaseBoard();
    return board && board->HasPBCondition(PBCondiType::Awarding | PBCondiType::AwardSkiped);
}

} // namespace

void StagePlayInfoManager::AddBlockData(int blockTableIndex) {
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockTableIndex);
    if (!block) return;
    // Both lookups create a missing entry with zero counts, so the first block of a kind needs no
    // preparation.
    DestoryCount& count = mBlockData[QuestKindOf(*block)][block->baseID];
    ++(IsAwarding() ? count.mAwardCount : count.mCount);
}

void StagePlayInfoManager::Clear() {
    mBlockData.clear();
    mComboData.clear();
    mCeremonyData.clear();
    mFloristDestoryCount = 0;
    mWaffleDestoryCount = 0;
}

int StagePlayInfoManager::Count(BlockType type, int condition) const {
    const auto blocks = mBlockData.find(type);
    if (blocks == mBlockData.end()) return 0;
    int sum = 0;
    // With 3 blocks of base id 1 and 4 of base id 2, condition 0 gives 7 and condition 2 gives 4.
    for (const auto& [baseId, count] : blocks->second) {
        if (condition == kAnyBlock || condition == baseId) sum += count.mCount;
    }
    return sum;
}

int StagePlayInfoManager::GetBlockData(int blockIndex) const {
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockIndex);
    return block ? GetBlockCount(QuestKindOf(*block), block->baseID) : 0;
}

int StagePlayInfoManager::GetBlockCount(BlockType type, int baseId) const {
    // Count takes 0 to mean any block, so a base id of 0 is turned away here; it would otherwise
    // return the sum of the whole type.
    return baseId == kAnyBlock ? 0 : Count(type, baseId);
}

int16_t StagePlayInfoManager::GetCrashBlockCount() const {
    return static_cast<int16_t>(Count(BlockType::Normal, kAnyBlock));
}

QuestSubType StagePlayInfoManager::GetSubTypeForBlockType(BlockType type) {
    return QuestSubTypeOf(type);
}

std::vector<int> StagePlayInfoManager::GetBlockDataForQuestSubType(BlockType type,
                                                                   std::span<const int> conditions) const {
    std::vector<int> counts;
    // A type without an entry gives an empty list. One that has an entry gives a 0 for each
    // condition without a match, even if its blocks went only during the award.
    if (!mBlockData.contains(type)) return counts;
    for (const int condition : conditions) counts.push_back(Count(type, condition));
    return counts;
}

std::vector<int> StagePlayInfoManager::GetCeremonyData(std::span<const int> conditions) const {
    std::vector<int> counts;
    // A compliment that was never shown still adds a 0, so the counts line up with the conditions
    // by index.
    for (const int condition : conditions) {
        const auto shown = mCeremonyData.find(condition);
        counts.push_back(shown == mCeremonyData.end() ? 0 : shown->second);
    }
    return counts;
}

} // namespace game
