#pragma once

#include "engine/core/Routine.h"
#include "game/tables/Table.h"

#include <map>
#include <optional>

namespace game {

class ConfigurationTables;
struct BlockData;
struct BlockMatchData;
struct BlockMixhintData;
struct Match;
struct SystemConfiguration;
enum class BlockColor;
enum class BlockMatchType;
enum class BlockType;
enum class ComplimentType;

class BlockTables {
public:
    static RowRef<BlockData> GetBlockData(int index);
    /// The first Normal block of that colour.
    RowRef<BlockData> GetBlockDataByColor(BlockColor color) const;
    std::optional<int> GetBlockIndexByColor(BlockColor color) const;
    static std::vector<int> GetBlockIndexByType(BlockType type);

    /// None for a match that holds a shield.
    RowRef<BlockMatchData> GetMatchData(const Match& match) const;
    /// Finds the highest priority whose row fits, then draws among all rows of that priority, fitting or not.
    RowRef<BlockMatchData> GetMatchData(BlockMatchType matchType, int matchCounts) const;
    RowRef<BlockMatchData> GetSwapMatchData() const;
    const RowList<BlockMatchData>* GetBlockMatchDatas(BlockMatchType matchType) const;
    /// The first block of `match.matchIndex` whose recipe the matched tiles meet.
    RowRef<BlockData> GetMatchBlockData(const Match& match) const;
    /// The hint for combining two specials, by their base ids in either order.
    static RowRef<BlockMixhintData> GetMixhintData(int mixA, int mixB);

    ComplimentType GetComplimentTypeByCount(int consecutiveCount) const;
    /// The bonus score of a compliment.
    int GetComplimentTypeByScore(ComplimentType type) const;
    /// How many of so many blocks a rainbow turns into special ones.
    int RainbowSpecialBlocksSwapingCount(int totalCount) const;
    /// What they turn into when the rainbow met `blockID`.
    int RainbowSpecialBlocksRandomMatch(int blockID) const;
    int GetContsDefeatsBonusProb(int defeatCount) const;

protected:
    explicit BlockTables(const ConfigurationTables& configuration) : mConfiguration(configuration) {}

    void LoadBlockMatchTable(const AnyTable& matches);
    Routine BlockDataWrapping();

private:
    const SystemConfiguration& Rules() const;

    const ConfigurationTables& mConfiguration;
    std::map<BlockColor, int> mBlockColors;
    std::map<BlockMatchType, RowList<BlockMatchData>> mBlockMatchs;
    std::map<int, RowList<BlockData>> mBlockRecipes; ///< By `matching`.
};

} // namespace game
