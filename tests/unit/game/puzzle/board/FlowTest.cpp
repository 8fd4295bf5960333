/*
 * Builds small floating boards from strings, disturbs them, lets time run and looks at which cells
 * hold a piece. Cells are numbered row by row from the top, so a cell is the width times its row
 * plus its column, and y falls as the row grows. Blocks rise into gaps, so a case steers them by
 * what it destroys, holds or moves. Tests that build several boards in turn destroy one before
 * they make the next.
 */
#include "game/puzzle/board/Flow.h"

#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"
#include "support/FloatingBoard.h"

namespace game {
namespace {

using FlowTest = EngineTest;

// The parameter is a key of MeasuredBoards and also becomes the test's name, for which gtest
// allows letters, digits and underscores.
class FlowBoardTest : public EngineTest, public testing::WithParamInterface<const char*> {};

TEST_P(FlowBoardTest, FillsAndRestsAfterEachOfAHundredPops) {
    const FlowFigures figures = FloatingBoard::Create(MeasuredBoards().at(GetParam()), 1).Measure(100);
    EXPECT_EQ(figures.emptyCells, 0);
    EXPECT_GE(figures.worstShareInPlace, 0.95f);
    EXPECT_EQ(figures.falseNeighbours, 0);
    EXPECT_LT(figures.medianSecondsToRest, 1);
}

INSTANTIATE_TEST_SUITE_P(Seven, FlowBoardTest,
                         testing::Values("open", "bar3", "singles", "ring", "row", "posts", "stage"),
                         [](const auto& info) { return info.param; });

TEST_F(FlowTest, TheSamePopsEndInTheSameBoardWhateverWasPlayedBefore) {
    const auto play = [this](uint64_t seed) {
        FloatingBoard& board = FloatingBoard::Create(MeasuredBoards().at("ring"), seed);
        for (int pop = 0; pop < 20; ++pop) {
            board.PopAGroup();
            TickFor(0.4f);
        }
        std::vector<Vec2> positions = board.Positions();
        board.Object().Destroy();
        return positions;
    };
    const std::vector<Vec2> first = play(1);
    // Another seed has to give another board, or the equality below would prove nothing. This
    // round also runs between the two of seed 1, to leave behind whatever could leak into the
    // next.
    EXPECT_NE(play(2), first);
    EXPECT_EQ(play(1), first);
}

TEST_F(FlowTest, ASlopeLeadsTheBlockBelowItToItsOpenSide) {
    for (const auto& [rows, below, beside] : {std::tuple("L. .. ..", 2, 1), std::tuple(".R .. ..", 3, 0)}) {
        FloatingBoard& board = FloatingBoard::Create(GridOf(rows), 1);
        const SceneObject* glider = board.PieceAt(below);
        // Empties the whole column beside the slope, so that nothing can rise into its top cell
        // before the glider gets there. For "L. .. .." these are cells 1, 3 and 5, and the piece
        // from 2 has to end in 1.
        for (const int cell : {beside, beside + 2, beside + 4}) board.PieceAt(cell)->Destroy();
        TickFor(2);
        EXPECT_EQ(board.PieceAt(beside), glider) << rows;
        EXPECT_EQ(board.CountEmptyCells(), 0) << rows;
        board.Object().Destroy();
    }
}

TEST_F(FlowTest, BlocksThatMeetInAPassageDoNotJam) {
    FloatingBoard& board = FloatingBoard::Create(GridOf("##### ..... .###. ....."), 1);
    const std::array passage{board.PieceAt(5), board.PieceAt(6), board.PieceAt(7), board.PieceAt(8)};
    board.PieceAt(9)->Destroy();
    // Four blocks stand 0.96 cells apart, from column 0.56 to 3.44, centred in a row of five. They
    // are closer than whole cells and leave a part of a gap at both ends.
    for (float column = 0.56f; SceneObject * block : passage) {
        block->SetPosition(Vec2{column, -1} * kCellSize);
        column += 0.96f;
    }
    TickFor(2);
    EXPECT_EQ(board.CountEmptyCells(), 0);
}

TEST_F(FlowTest, ARowWithOneBlockTooManySortsItselfOut) {
    for (const int row : {0, 1, 2}) {
        FloatingBoard& board = FloatingBoard::Create(GridOf("....... ....... ......."), 1);
        TickFor(1);
        std::vector<SceneObject*> crowd;
        for (int column = 0; column < 7; ++column) crowd.push_back(board.PieceAt(7 * row + column));
        // The eighth block comes from another row, which gets the gap: cell 14 for rows 0 and 1,
        // cell 7 for row 2. At 6/7 of a cell apart, eight fit between columns 0 and 6.
        crowd.push_back(board.PieceAt(7 * (row == 2 ? 1 : 2)));
        for (float column = 0; SceneObject * block : crowd) {
            block->SetPosition(Vec2{column, static_cast<float>(-row)} * kCellSize);
            column += 6.0f / 7;
        }
        TickFor(5);
        EXPECT_EQ(board.CountEmptyCells(), 0) << row;
        for (const Vec2 position : board.Positions()) {
            const float column = position.x / kCellSize;
            EXPECT_NEAR(column, std::round(column), 0.1f) << row;
        }
        board.Object().Destroy();
    }
}

TEST_F(FlowTest, OneBlockTooManyFindsTheGapUnderItsRow) {
    FloatingBoard& board = FloatingBoard::Create(GridOf("......... ......... ......... ......... ........."), 1);
    TickFor(1);
    for (int column = 0; column < 9; ++column) // A dam.
        board.PieceAt(9 * 3 + column)->Get<Body>().SetConstraints(Constraints::All);
    std::vector<SceneObject*> crowd;
    for (int column = 0; column < 9; ++column) crowd.push_back(board.PieceAt(column));
    // The extra block leaves a gap at row 2, column 7, and is squeezed in as the third of the top
    // row, near column 1.8. The held row 3 keeps row 4 from filling the gap from below.
    crowd.insert(crowd.begin() + 2, board.PieceAt(9 * 2 + 7));
    for (float column = 0; SceneObject * block : crowd) {
        block->SetPosition(Vec2{column, 0} * kCellSize);
        column += 8.0f / 9;
    }
    TickFor(6);
    EXPECT_TRUE(board.PieceAt(9 * 2 + 7));
}

TEST_F(FlowTest, ACupFillsOnceAFixedPieceGoes) {
    FloatingBoard& board = FloatingBoard::Create(GridOf("..... .#.#. ..#.. ....."), 1);
    TickFor(1);
    // Cell 7 has fixed pieces on both sides and below, so nothing that rises can reach it until
    // cell 6 opens.
    EXPECT_FALSE(board.PieceAt(7));
    board.PieceAt(6)->Destroy();
    board.GetFlow().SetCell(6, FlowCell::Open);
    TickFor(3);
    EXPECT_TRUE(board.PieceAt(7));
    EXPECT_EQ(board.CountEmptyCells(), 0);
    EXPECT_EQ(board.GetFlow().Lack(), 0);
}

TEST_F(FlowTest, AHeldBlockCountsAsFixed) {
    FloatingBoard& board = FloatingBoard::Create(GridOf("... ... ..."), 1);
    SceneObject* held = board.PieceAt(4);
    held->Get<Body>().SetConstraints(Constraints::All);
    board.PieceAt(1)->Destroy();
    TickFor(2);
    EXPECT_EQ(board.CountEmptyCells(), 0);
    EXPECT_EQ(board.PieceAt(4), held);

    held->Get<Body>().SetConstraints(Constraints::Rotation);
    board.PieceAt(1)->Destroy();
    TickFor(2);
    EXPECT_EQ(board.PieceAt(1), held);
    EXPECT_EQ(board.GetFlow().Lack(), 0);
}

TEST_F(FlowTest, OneEntryColumnFillsTheWholeBoard) {
    FlowGrid grid = GridOf("... ... ... #.#");
    grid.entryColumns = {1};
    FloatingBoard& board = FloatingBoard::Create(grid, 1);
    for (const int cell : {0, 2, 3, 8}) board.PieceAt(cell)->Destroy();
    TickFor(3);
    EXPECT_EQ(board.CountEmptyCells(), 0);
    EXPECT_EQ(board.Positions().size(), 12);
}

TEST_F(FlowTest, TheNextBlockEntersBelowAllOthersInTheGroupsNeediestColumn) {
    FloatingBoard& board = FloatingBoard::Create(GridOf(".... .... ...#"), 1);
    for (const int cell : {0, 4, 8, 1}) board.PieceAt(cell)->Destroy();
    Flow& flow = board.GetFlow();
    Random random;
    EXPECT_EQ(flow.Lack(), 4);
    // Column 0 lacks three blocks and column 1 lacks one, so a free choice falls on 0. Limited to
    // columns 1 and 2 it falls on 1, and column 3 lacks nothing, so it gets no entry.
    EXPECT_LT(Distance(flow.NextEntry(random).value(), flow.Middle(0, 5)), 0.05f * kCellSize);
    EXPECT_LT(Distance(flow.NextEntry(random, std::array{1, 2}).value(), flow.Middle(1, 5)), 0.05f * kCellSize);
    EXPECT_FALSE(flow.NextEntry(random, std::array{3}));
}

} // namespace
} // namespace game
