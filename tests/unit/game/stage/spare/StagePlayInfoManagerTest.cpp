/*
 * Feeds a tally of destroyed blocks with ids and reads the sums back by block, by kind and in the
 * order of a quest's list. What is added while the board is Awarding is held apart from the
 * player's own blocks.
 */
#include "game/stage/spare/StagePlayInfoManager.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/tables/rows/BlockRows.h"
#include "support/StageTest.h"

namespace game {
namespace {

using StagePlayInfoManagerTest = StageTest;

constexpr int kRed = 105;
constexpr int kBlue = 101;

TEST_F(StagePlayInfoManagerTest, CountsInTheShapeOfQuestsAndKeepsTheAwardApart) {
    StagePlayInfoManager& tally = *StagePlayInfoManager::Instance();
    const auto rainbow =
        TableStore::Rows<BlockData>().FindFirst([](auto& row) { return row.type == BlockType::Rainbow; });
    for (const int block : {kRed, kRed, kBlue, rainbow->index, -1}) tally.AddBlockData(block);
    tally.AddCeremonys(2);
    // Beginning a stage does not empty the tally; the sums below still hold these blocks.
    Begin({kNoMoveWins});
    Board().Conditions().AddPBCondition(PBCondiType::Awarding);
    tally.AddBlockData(kRed);

    EXPECT_EQ(tally.GetBlockData(kRed), 2);
    EXPECT_EQ(tally.GetDestoryBlockData().at(BlockType::Normal).at(kRed).TotalCount(), 3);
    EXPECT_EQ(tally.GetBlockCount(BlockType::Special, rainbow->baseID), 1);
    // 0 stands for the whole kind: two red and one blue make 3, without the red of the award. An
    // id that was not hit gives 0.
    EXPECT_EQ(tally.GetBlockDataForQuestSubType(BlockType::Normal, std::array{0, kBlue, 7}), (std::vector{3, 1, 0}));
    EXPECT_TRUE(tally.GetBlockDataForQuestSubType(BlockType::Obstacle, std::array{0}).empty());
    EXPECT_EQ(tally.GetCeremonyData(std::array{1, 2}), (std::vector{0, 1}));
    tally.Clear();
    EXPECT_EQ(tally.GetCrashBlockCount(), 0);
}

} // namespace
} // namespace game
