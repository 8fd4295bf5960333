#pragma once

#include "game/frame/Singleton.h"
#include "game/save/quests/Quest.h"

#include <map>

namespace game {

enum class BlockType;

/// Counts what the player does for the missions of the day and for the quilt's quests, and what happens on the board
/// for these and for the timed events. The quests themselves are in the save: ask anew rather than keep them.
class QuestManager : public Singleton<QuestManager> {
public:
    /// Something that a quest may count has happened so often. `condition` is what it happened to, as in the quests'
    /// `target`. Nothing counts before the gate.
    void UpdateQuest(QuestSubType subType, int64_t count = 1, int condition = 0);
    /// The player has so much more of an item, or less.
    void UpdateItemQuest(int itemId, int64_t change);

    // The try that is being played, or the last one. What the closing show blows up doesn't count.
    void BlockDataClear();
    void AddBlockData(int blockId);
    void AddCeremonyData(int complimentType) { ++mCompliments[complimentType]; }
    void AddFloristCount(int count) { mFloristCount += count; }
    void AddWaffleCount(int count) { mWaffleCount += count; }
    /// How many of the block's family have gone.
    int GetBlockData(int blockId) const;
    /// All colour blocks.
    int GetCrashBlockCount() const;
    int GetFloristCount() const { return mFloristCount; }
    int GetWaffleCount() const { return mWaffleCount; }
    /// The try has ended, and its blocks and compliments count for the quests.
    void StageEndUpdateQuest();

    /// Draws the missions of a new day, and one for each group that has come since.
    void QuestInfoExpireRefrsh();
    /// Today's, those first that can be claimed, then by how near they are. Of a group that holds several, the next
    /// shows up once the reward before it is taken.
    std::vector<Mission> GetMissionQuest() const;
    /// Whether a tap gives the reward of a mission. One that must be watched for is no news.
    bool IsFindDoneQuest() const;
    /// False unless its reward waits. From now on it is taken.
    bool QuestChageReward(int questId);

    /// Those of today's quilt, in the order of its patches. None while that event doesn't run.
    std::vector<BingoQuest> GetBingoQuest() const;

private:
    void CountForMissions(QuestSubType subType, int64_t count, int condition);
    void CountForBingo(QuestSubType subType, int64_t count, int condition);

    std::map<std::pair<BlockType, int>, int> mBlocks; ///< By kind and family.
    std::map<int, int> mCompliments;
    int mFloristCount = 0;
    int mWaffleCount = 0;
};

} // namespace game
