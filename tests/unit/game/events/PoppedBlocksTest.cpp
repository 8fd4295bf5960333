/*
 * Follows popped blocks from QuestManager into the events and missions that count them when a
 * stage ends. Blocks are added once and stay counted there, so each later EndStage feeds the same
 * blocks again. Whether a lost stage counts depends on the receiver.
 */
#include "game/events/magicpot/Magicpot.h"
#include "game/events/marble/Marble.h"
#include "game/events/nightshift/Nightshift.h"
#include "game/events/treasure/Treasure.h"
#include "game/save/quests/QuestManager.h"
#include "support/EventTest.h"

namespace game {
namespace {

using PoppedBlocksTest = EventTest;

TEST_F(PoppedBlocksTest, AStageFeedsTheEventsThatCountItsBlocks) {
    constexpr int kBlue = 101;
    constexpr int kMissile = 206;
    // Three blue blocks and two missiles, added before any event has started; the sums below are
    // multiples of these.
    for (const int block : {kBlue, kBlue, kMissile, kBlue, kMissile}) QuestManager::Instance()->AddBlockData(block);

    EventApiData& trail = StartEvent(LimitedEvent::MARBLE);
    EndStage(StageSuccess::No);
    EXPECT_EQ(MarbleProgress::kMissilesToday.Of(trail), 2) << "also when it is lost";

    EventApiData& pot = StartEvent(LimitedEvent::MAGICPOT);
    EndStage(StageSuccess::No);
    EndStage(StageSuccess::Yes);
    // Only the won stage adds its 3; with the lost one it would be 6.
    EXPECT_EQ(MagicpotProgress::kBlocksToday.Of(pot), 3);
    // 32766 + 3 would be 32769, but the count stops at 32767.
    MagicpotProgress::kBlocksToday.Set(pot, 32766);
    EndStage(StageSuccess::Yes);
    EXPECT_EQ(MagicpotProgress::kBlocksToday.Of(pot), 32767);

    EventApiData& watch = StartEvent(LimitedEvent::NIGHTSHIFT);
    // Chooses the quest row by hand, so the kinds of block the three counters take don't depend on
    // the date.
    watch.last = 10001;
    EndStage(StageSuccess::No);
    EndStage(StageSuccess::Yes);
    EXPECT_EQ(watch.data[2], (std::vector<int64_t>{3, 0, 2}));

    EventApiData& isle = StartEvent(LimitedEvent::TREASURE);
    EndStage(StageSuccess::No);
    EndStage(StageSuccess::Yes, 2);
    // Two won stages bring 2 * 3 blue blocks and 2 * 2 missiles, and the lost one brings nothing.
    EXPECT_EQ(isle.data[2], (std::vector<int64_t>{6, 0, 0, 0, 4}));
}

TEST_F(PoppedBlocksTest, AMissionCountsTheBlocksOfWonStages) {
    constexpr int kPopBlue = 301;
    auto& missions = Save().GameCache().questCache.quests;
    missions.clear();
    // The only mission left in the cache, so no other can take up the block.
    missions[kPopBlue] = {.questId = kPopBlue};
    QuestManager::Instance()->AddBlockData(101);
    EndStage(StageSuccess::No, 2);
    EXPECT_EQ(missions[kPopBlue].count, 0) << "giving up and beginning anew would be the quickest way";
    // The win adds its one block and doesn't make up for the two lost stages.
    EndStage(StageSuccess::Yes);
    EXPECT_EQ(missions[kPopBlue].count, 1);
}

} // namespace
} // namespace game
