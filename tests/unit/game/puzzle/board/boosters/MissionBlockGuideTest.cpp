/*
 * Has the guide pick targets on small boards and spells them as letters in the order of choice, so
 * one string checks both which pieces were taken and which came first.
 */
#include "game/puzzle/board/boosters/MissionBlockGuide.h"

#include "support/BoardTest.h"

namespace game {
namespace {

class MissionBlockGuideTest : public BoardTest {
protected:
    void Lay(std::string_view goals, std::string_view rows) {
        Begin(WithoutRefill(LevelOf(rows, fmt::format("colors: red blue green yellow\ngoals: {}\n", goals))));
    }

    /// The letters of the targets, in the order in which they were chosen.
    std::string Targets(int count) {
        const std::string board = Shown();
        std::string letters;
        MissionBlockGuide guide(Board());
        for (const Ref<Tile> tile : guide.FoundTargetBlock(count)) {
            const Cell cell = Grid().NearestCell(tile->GetPosition());
            // Shown() has a slash between rows, hence the width + 1: in a level 3 wide, cell {1,
            // 2} is letter 1 + 2 * 4 = 9.
            letters += tile->IsCenterLayer() ? board[cell.x + cell.y * (Board().CurrentLevel().width + 1)] : 'c';
        }
        return letters;
    }
};

TEST_F(MissionBlockGuideTest, GoalsComeFirstAndTheCheapestOfThemThenObstaclesThenAnyBlock) {
    const struct {
        const char* goals;
        const char* rows;
        int count;
        const char* targets;
    } kCases[] = {
        {"crates", "3r1b21", 4, "1123"}, {"9 red", "b2rbrb", 4, "rr2b"}, {"carpets", "bbgb ..c.", 1, "g"},
        {"9 red", "r2b", 9, "r2b"},      {"9 red", "r2b", 0, ""},        {"9 red", "_#_", 1, ""},
    };
    for (const auto& each : kCases) {
        Lay(each.goals, each.rows);
        // Crates go from the lowest shield up, and a carpet is reached through the block that lies
        // on it, here the g.
        EXPECT_EQ(Targets(each.count), each.targets) << each.goals << ": " << each.rows;
    }
}

TEST_F(MissionBlockGuideTest, AGoalThatIsMetNoLongerCounts) {
    Lay("1 red, 9 blue", "rrrrrb");
    Board().ExplodeTile(Cause::Blast, At({0, 0}), Compliment::Ignored);
    // Four reds are left, but their goal of one is met. Ten tries keep a lucky draw from passing.
    for (int again = 0; again < 10; ++again) EXPECT_EQ(Targets(1), "b");
}

TEST_F(MissionBlockGuideTest, PassesOverSpecialBlocksAndWhatIsClaimed) {
    Lay("9 red", "r*r@b");
    At({0, 0})->ExplodeLocked();
    At({2, 0})->AddFlag(TileFlags::Matching);
    EXPECT_EQ(Targets(5), "b");
}

TEST_F(MissionBlockGuideTest, StaysInTheCurrentPhase) {
    Lay("9 red", "rrr\n=====\n222\nbbb");
    // The part below the line is played first, so the reds above it are passed over although they
    // are the goal, and six of the nine are found.
    EXPECT_EQ(Targets(9), "222bbb");
}

} // namespace
} // namespace game
