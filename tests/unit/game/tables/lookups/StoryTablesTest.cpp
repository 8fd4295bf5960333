/*
 * Checks that story lines are sorted within their group and that tutorials are found by condition,
 * stage and progress. Completed tutorials are told by an installed PlayerFacts.
 */
#include "game/tables/PlayerFacts.h"
#include "game/tables/rows/StoryRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using StoryTablesTest = TablesTest;

TEST_F(StoryTablesTest, TheLinesOfAStoryGoByIndex) {
    AddTable("story.csv", "index,group\n12,1\n10,1\n5,2\n11,1\n");
    Load();
    EXPECT_EQ(IndexesOf(*Tables().GetStoryGroupTable(1)), (std::vector{10, 11, 12}));
    EXPECT_FALSE(Tables().GetStoryGroupTable(3));
}

TEST_F(StoryTablesTest, TutorialsAreFoundByConditionAndStage) {
    AddTable("tutorial.csv", "index,condition,conditionValue\n1,3,8\n2,3,5\n3,4,5\n4,1,3\n");
    Load();
    // Both have condition 3 and are sorted by its value, 5 before 8, not by index.
    EXPECT_EQ(IndexesOf(*Tables().GetStageStartTutorials()), (std::vector{2, 1}));
    // Rows 2 and 3 both name stage 5, and row 3 is the one found. 65541 would turn into 5 if it
    // were cut to 16 bits, so it must find nothing.
    for (const auto [stage, tutorial] : {std::pair{5, 3}, {8, 1}, {3, -1}, {65536 + 5, -1}}) {
        EXPECT_EQ(IndexOf(Tables().GetStageStartTutorial(stage)), tutorial) << stage;
    }
    EXPECT_EQ(IndexOf(Tables().GetLobbyStageConditionTutorial(3)), 4);
    // An unknown stage gives a row with index 0 here, not a missing row as in the next line.
    EXPECT_EQ(IndexOf(Tables().GetLobbyStageConditionTutorial(7)), 0);
    EXPECT_FALSE(Tables().GetStageEndTutorial(3));
}

TEST_F(StoryTablesTest, CompletedLobbyTutorialsArePassedOver) {
    struct Player : PlayerFacts {
        bool IsTutorialComplete(int index) const override { return done.contains(index); }
        std::set<int> done;
    };
    auto facts = std::make_unique<Player>();
    Player& player = *facts;
    PlayerFacts::Install(std::move(facts));
    AddTable("tutorial.csv", "index,condition,conditionValue\n1,2,20\n2,2,10\n");
    Load();
    // The lower condition value, 10, comes first. Each round completes the tutorial just found,
    // until none is left.
    for (const int next : {2, 1, -1}) {
        EXPECT_EQ(IndexOf(Tables().GetLobbyTutorialEndTutorial()), next);
        player.done.insert(next);
    }
}

} // namespace
} // namespace game
