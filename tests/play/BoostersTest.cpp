#include "app/Session.h"
#include "app/stages/StageList.h"
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "script/Player.h"
#include "simulator/Casting.h"
#include "simulator/Play.h"
#include "support/DrawnLevel.h"
#include "support/NoErrors.h"

namespace app {
namespace {

constexpr int kMoves = 9;

class Boosters : public testing::Test {
protected:
    static StageList& List() { return *World::Get().FindFirst<StageList>(Inactive::Skip); }
    static Round& CurrentRound() { return *List().CurrentRound(); }
    static PuzzleBoard& Board() { return CurrentRound().Board(); }
    static void Settle() { ASSERT_TRUE(simulator::WaitForMoves(CurrentRound())); }

    static void Begin(std::string_view drawing) {
        List().Play(RoundPlan::ForLevel(DrawnLevel(drawing)).WithMoves(kMoves));
        Settle();
    }

    static void Press(std::string_view button) {
        const Vec2 place = List().Object().FindChild(button, Depth::Descendants)->WorldPosition();
        player::Tap(UIRoot::Get().GetCamera().WorldToScreen(place));
        player::Wait(0.3f);
    }

    static void TapCell(Cell cell) {
        player::Tap(PuzzleCamera::Instance()->WorldToScreen(Board().Grid().GetTilePos(cell)));
    }
    static size_t Count(BlockType type) { return CollectTilesByType(Board(), type).size(); }

private:
    Session mSession{{.developerTools = false}};
    NoErrors mNoErrors;
};

TEST_F(Boosters, EachStrikesWhereItIsAimedAndCostsNoMove) {
    const struct {
        const char* button;
        Cell target;
        size_t crates;
        size_t specials;
    } kCases[] = {
        {"boosters/hammer", {0, 0}, 3, 0},
        {"boosters/bomb", {1, 1}, 1, 0},
        {"boosters/brush", {1, 1}, 4, 1},
    };
    for (const auto& each : kCases) {
        Begin("goals: crates\n 1111\n rbgy\n bbgg");
        Press(each.button);
        TapCell(each.target);
        Settle();
        EXPECT_EQ(Count(BlockType::Obstacle), each.crates) << each.button;
        EXPECT_EQ(Count(BlockType::Special), each.specials) << each.button;
        EXPECT_EQ(CurrentRound().CurrentLimit(), kMoves) << each.button;
    }
}

TEST_F(Boosters, OneStaysInHandUntilItFindsATargetOrIsPutDown) {
    Begin("goals: crates\n 1#11\n rbgy\n bbgg");
    Press("boosters/hammer");
    Press("boosters/brush");
    for (const Cell miss : {Cell{0, 0}, {1, 0}, {0, 3}}) TapCell(miss);
    EXPECT_TRUE(player::WaitForWords("Tap a block to make it special", player::Words::Shown));
    EXPECT_EQ(CurrentRound().Boosters().ToolInHand(), Tool::Brush);

    Press("boosters/brush");
    TapCell({0, 2});
    EXPECT_EQ(CurrentRound().CurrentLimit(), kMoves - 1);
}

TEST_F(Boosters, OneCanWinTheStage) {
    Begin("goals: crates\n 1r\n bb");
    Press("boosters/hammer");
    TapCell({0, 0});
    ASSERT_TRUE(player::WaitForWords("Well done!", player::Words::Shown));
}

TEST_F(Boosters, TheSwitchUnderTheListPutsFlowersOnBlocks) {
    Press("event/flowers");
    Begin("goals: crates\n 1111\n rbgy\n bbgg");
    EXPECT_GE(CollectEventBlocks(Board()).size(), 6);
}

TEST_F(Boosters, DropsComeOneAtATimeAndJamNothing) {
    constexpr int kBomb = 203;
    Begin("goals: 999 red\n drops: 2 *\n #...#\n #...#\n #...#");
    for (int drop = 0; drop < 2; ++drop) {
        const TileList bombs = CollectTilesByID(Board(), kBomb, IdKind::Block);
        ASSERT_EQ(bombs.size(), 1);
        Board().DestroyTile(bombs.front(), Scoring::Unscored);
        Board().StartApplyGravityWaitAsync();
        Settle();
    }
    EXPECT_EQ(Count(BlockType::Special), 0);
}

} // namespace
} // namespace app
