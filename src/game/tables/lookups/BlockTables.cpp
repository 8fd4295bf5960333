/*
 * Answers questions about blocks: which one has a color, which match row or special block a match
 * earns, and what the configured rules give for combos, rainbow blocks and repeated defeats. Match
 * rows are grouped by type, and blocks by color or by the match that makes them; both loading
 * methods clear their lookups first, so they can run again. The other answers are worked out from
 * the stored rows or the configuration at each call.
 */
#include "game/tables/lookups/BlockTables.h"

#include "game/frame/Collections.h"
#include "game/tables/Match.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/ConfigurationTables.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {
namespace {

constexpr int kSmallestCountMatch = 3;
constexpr float kDefaultRainbowRatio = 0.2f;
constexpr int kDefaultRainbowLimit = 7;

bool HasRange(const BlockMatchData& row) {
    return row.count.size() >= 2;
}

// With the counts 3 and 5, a row for counts fits 3 to 5 tiles. A swap row has no upper end: it
// fits as soon as the smaller of its two numbers is reached.
bool Fits(const BlockMatchData& row, int tiles) {
    if (!HasRange(row)) return false;
    if (row.type == BlockMatchType::Swap) return tiles >= row.count[0] || tiles >= row.count[1];
    return row.type == BlockMatchType::Count && tiles >= row.count[0] && tiles <= row.count[1];
}

// Order and surplus tiles don't matter, but repeats do: the recipe 1, 1, 2 is met by the tiles 2,
// 1, 3, 1 and not by 1, 2, 3. A first entry below 1 accepts any tiles. The recipe must not be
// empty, which `BlockDataWrapping` sees to.
bool MeetsRecipe(const std::vector<int>& tiles, const std::vector<int>& recipe) {
    const auto isThereOftenEnough = [&](int block) {
        return std::ranges::count(tiles, block) >= std::ranges::count(recipe, block);
    };
    return recipe.front() < 1 || std::ranges::all_of(recipe, isThereOftenEnough);
}

} // namespace

// A group comes into being with its first row, so no group is ever empty.
void BlockTables::LoadBlockMatchTable(const AnyTable& matches) {
    mBlockMatchs.clear();
    for (const AnyTable::Entry& entry : matches.Entries()) {
        const auto row = RowRef<BlockMatchData>::Sharing(entry.row.Get());
        mBlockMatchs[row->type].push_back(row);
    }
}

// Spreads the work over several frames. Until it has finished, the lookups hold only some of the
// blocks.
Routine BlockTables::BlockDataWrapping() {
    mBlockColors.clear();
    mBlockRecipes.clear();
    int indexed = 0;
    for (const RowRef<BlockData>& block : ListOf<BlockData>()) {
        // The first normal block of a color stays; later ones of that color are not entered.
        if (block->type == BlockType::Normal) mBlockColors.emplace(block->color, block->index);
        else if (block->matching >= 1 && !block->recipe.empty()) mBlockRecipes[block->matching].push_back(block);
        if (++indexed % kRowsIndexedInOneStep == 0) co_await NextFrame();
    }
}

RowRef<BlockData> BlockTables::GetBlockData(int index) {
    return TableStore::GetNullableData<BlockData>(index);
}

RowRef<BlockData> BlockTables::GetBlockDataByColor(BlockColor color) const {
    const int* index = FindIn(mBlockColors, color);
    return index ? GetBlockData(*index) : nullptr;
}

std::optional<int> BlockTables::GetBlockIndexByColor(BlockColor color) const {
    const int* index = FindIn(mBlockColors, color);
    return index ? std::optional(*index) : std::nullopt;
}

// Goes through all block rows at each call, since there is no lookup by type.
std::vector<int> BlockTables::GetBlockIndexByType(BlockType type) {
    std::vector<int> indexes;
    for (const RowRef<BlockData>& block : TableStore::Rows<BlockData>()) {
        if (block->type == type) indexes.push_back(block->index);
    }
    return indexes;
}

// A match that includes a shield has no row.
RowRef<BlockMatchData> BlockTables::GetMatchData(const Match& match) const {
    return match.includeShield ? nullptr : GetMatchData(match.matchType, match.matchCounts);
}

RowRef<BlockMatchData> BlockTables::GetMatchData(BlockMatchType matchType, int matchCounts) const {
    const RowList<BlockMatchData>* rows = GetBlockMatchDatas(matchType);
    if (!rows || (matchType == BlockMatchType::Count && matchCounts < kSmallestCountMatch)) return nullptr;

    // First the highest priority among the fitting rows is found, then one row is drawn from those
    // that have it.
    int best = -1;
    for (const auto& row : *rows) {
        if (Fits(*row, matchCounts)) best = std::max(best, row->priority);
    }
    // Weights are only 1 or 0, so rows of the best priority have equal chances.
    return DrawByWeight(*rows,
                        [best](const BlockMatchData& row) { return HasRange(row) && row.priority == best ? 1 : 0; });
}

RowRef<BlockMatchData> BlockTables::GetSwapMatchData() const {
    const RowList<BlockMatchData>* rows = GetBlockMatchDatas(BlockMatchType::Swap);
    return rows ? rows->front() : nullptr;
}

const RowList<BlockMatchData>* BlockTables::GetBlockMatchDatas(BlockMatchType matchType) const {
    return FindIn(mBlockMatchs, matchType);
}

RowRef<BlockData> BlockTables::GetMatchBlockData(const Match& match) const {
    return FirstOf(FindIn(mBlockRecipes, match.matchIndex),
                   [&](const BlockData& block) { return MeetsRecipe(match.tileIndies, block.recipe); });
}

RowRef<BlockMixhintData> BlockTables::GetMixhintData(int mixA, int mixB) {
    // Sorting both pairs makes the order of the two blocks irrelevant: 2 and 5 find the row for 5
    // and 2.
    return TableStore::Rows<BlockMixhintData>().FindFirst(
        [&](const BlockMixhintData& row) { return std::minmax(row.mixA, row.mixB) == std::minmax(mixA, mixB); });
}

const SystemConfiguration& BlockTables::Rules() const {
    return OrBlank(mConfiguration.SystemConf());
}

ComplimentType BlockTables::GetComplimentTypeByCount(int consecutiveCount) const {
    const std::vector<int>& thresholds = Rules().complimentComboCounts;
    int grade = static_cast<int>(ComplimentType::Awesome);
    // The list must reach up to the highest grade, since the loop starts there and steps down
    // while the count is below the threshold of the grade. With 3 and 5 as the lowest thresholds
    // and larger ones above, a count of 4 stops at grade 1 and a count of 2 at grade 0.
    if (consecutiveCount <= 0 || !IsInOfCount(thresholds, grade)) return ComplimentType::None;
    while (grade > 0 && consecutiveCount < thresholds[grade - 1]) --grade;
    return static_cast<ComplimentType>(grade);
}

int BlockTables::GetComplimentTypeByScore(ComplimentType type) const {
    const std::vector<int>& scores = Rules().complimentComboScores;
    // Grade 1 has the first score. Grade 0 gives position -1, which is out of range and so scores
    // 0.
    const int position = static_cast<int>(type) - 1;
    return IsInOfRange(scores, position) ? scores[position] : 0;
}

int BlockTables::RainbowSpecialBlocksSwapingCount(int totalCount) const {
    if (totalCount < 1) return 0;
    const SystemConfiguration& rules = Rules();
    const float ratio = rules.rainbowSpecialBlocksRatio > 0 ? rules.rainbowSpecialBlocksRatio : kDefaultRainbowRatio;
    const int limit = rules.rainbowSpecialBlocksCount >= 1 ? rules.rainbowSpecialBlocksCount : kDefaultRainbowLimit;
    // With a ratio of 0.2 and a limit of 7, 12 blocks give 2.4 and so 2, a single block is raised
    // to 1, and 50 are cut from 10 to 7. The limit is at least 1 here, as `std::clamp` needs.
    return std::clamp(static_cast<int>(std::lround(ratio * static_cast<float>(totalCount))), 1, limit);
}

int BlockTables::RainbowSpecialBlocksRandomMatch(int blockID) const {
    const std::vector<int>& blocks = Rules().rainbowSpecialBlocksMatchs;
    // Blocks outside the list come back unchanged; 0 and listed ones are replaced by a random one
    // from the list.
    return blockID == 0 || Contains(blocks, blockID) ? GetRandomItem(blocks) : blockID;
}

int BlockTables::GetContsDefeatsBonusProb(int defeatCount) const {
    const SystemConfiguration& rules = Rules();
    const std::vector<int>& bonus = rules.contsDefeatsBonusProb;
    if (bonus.size() < 2 || defeatCount < rules.contsDefeatsCntRange) return 0;
    // The first step counts as soon as the range is reached. With a range of 3, a step of 2 and a
    // bonus of 10 up to 50, 3 defeats give 10, 7 give 30, and 20 would give 90 but are held at 50.
    // A step below 1 is taken as 1, which avoids dividing by zero, and 64 bits keep the product
    // from overflowing.
    const int64_t steps = (int64_t{defeatCount} - rules.contsDefeatsCntRange) / std::max(rules.contsDefeatsCnt, 1) + 1;
    return static_cast<int>(std::min<int64_t>(bonus[0] * steps, bonus[1]));
}

} // namespace game
