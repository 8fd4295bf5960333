#pragma once

#include "game/frame/Singleton.h"

#include <map>
#include <span>

namespace game {

enum class BlockType;
enum class QuestSubType;

/// A tally of what one stage has seen, in the shape in which quests ask for it. Nothing records into it.
/// Rainbows count as specials.
class StagePlayInfoManager : public Singleton<StagePlayInfoManager> {
public:
    struct DestoryCount {
        int mAwardCount = 0; ///< During the award. Only `TotalCount` tells of these.
        int mCount = 0;

        int TotalCount() const { return mAwardCount + mCount; }
    };
    /// By base id.
    using BlockCounts = std::map<int, DestoryCount>;

    void AddBlockData(int blockTableIndex);
    void AddCombo(int count) { ++mComboData[count]; }
    void AddCeremonys(int compliment) { ++mCeremonyData[compliment]; }
    void AddFlorist(int count) { mFloristDestoryCount += count; }
    void AddWaffle(int count) { mWaffleDestoryCount += count; }
    void Clear();

    const std::map<BlockType, BlockCounts>& GetDestoryBlockData() const { return mBlockData; }
    const std::map<int, int>& GetCeremonyData() const { return mCeremonyData; }
    int GetBlockData(int blockIndex) const;
    int GetBlockCount(BlockType type, int baseId) const;
    /// Of all colour blocks.
    int16_t GetCrashBlockCount() const;
    int GetFloristCount() const { return mFloristDestoryCount; }
    int GetWaffleCount() const { return mWaffleDestoryCount; }

    /// The quests whose conditions the next function is asked with.
    static QuestSubType GetSubTypeForBlockType(BlockType type);
    /// One count for each condition: a base id, or 0 for any. Empty if no block of the type has gone.
    std::vector<int> GetBlockDataForQuestSubType(BlockType type, std::span<const int> conditions) const;
    /// One count for each of these compliments.
    std::vector<int> GetCeremonyData(std::span<const int> conditions) const;

private:
    static constexpr int kAnyBlock = 0;

    int Count(BlockType type, int condition) const;

    std::map<BlockType, BlockCounts> mBlockData;
    std::map<int, int> mComboData; ///< By size.
    std::map<int, int> mCeremonyData;
    int mFloristDestoryCount = 0;
    int mWaffleDestoryCount = 0;
};

} // namespace game
