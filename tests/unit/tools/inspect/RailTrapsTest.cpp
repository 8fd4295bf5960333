/*
 * Checks rails, chains, locks and monkeys at two stages. Some drawings must be refused by
 * ReadLevelDrawing, with the file and the line. Others load, are spoilt where a drawing couldn't
 * hold the mistake, and must then be caught by FindRailTraps.
 */
#include "inspect/RailTraps.h"

#include "game/puzzle/board/level/LevelDrawing.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;

using RailTraps = GameTest;

TEST_F(RailTraps, ADrawingThatCannotWorkIsRefusedWithItsLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"A: train\n A..", "ends nowhere"},
        {"A: train, via 3,0\n A..", "no place on the board"},
        {"A: train, via 2,1\n A..\n ...", "no straight rail"},
        {"A: train, via 2,0\n A#.", "into the stone at 1,0"},
        {"A: train, via 2,0 1,0\n A..", "crosses a rail"},
        {"A: train, via 2,0\n A.1", "the station needs 2,0"},
        {"A: chain\n AAA1", "has no lock"},
        {"A: chain, on 3,0\n AAA.", "has no lock"},
        {"A: chain, on 2,0\n AA1\n A..", "drawn straight"},
        {"B: lock, 0 red\n B..", "asks for something"},
        {"monkeys: columns 3\n ...", "no open column"},
        {"monkeys: columns 1, every 0\n ...", "1 or more"},
    };
    for (const auto& [drawing, reason] : cases) {
        const Result<Level> level = ReadLevelDrawing(drawing, "7.level");
        // Must stop here if the drawing loads after all, because then there is no reason to read.
        ASSERT_FALSE(level) << drawing;
        EXPECT_THAT(level.Reason(), testing::AllOf(HasSubstr("7.level:1:"), HasSubstr(reason)));
    }
}

TEST_F(RailTraps, OfALevelThatLoads) {
    // Static, so the lambdas in the table can call it without a capture. The chain must hold cell
    // 0.
    static constexpr auto chainOf = [](Level& level) {
        return level.tileLayers[TileLayer::Center][0]->As<ChainHolderTile>();
    };
    // An empty function means that the drawing already has the trap. In {0, 2} cell 1 is left out,
    // so the rail jumps over a cell and breaks off.
    const std::tuple<const char*, std::function<void(Level&)>, const char*> cases[] = {
        {"A: express, via 2,0\n A..\n kk.", {}, "needs 3 sleepers"},
        {"A: express, via 2,0\n B: express, via 2,1\n A..\n B..", {}, "gets no rails"},
        {"A: train, via 2,0\n A..", [](Level& level) { level.trainRailGroups[1].pop_back(); }, "ends nowhere"},
        {"A: train, via 2,0\n A..", [](Level& level) { level.trainRailGroups[1] = {0, 2}; }, "breaks off"},
        {"A: chain, on 3,0\n AAA1", [](Level& level) { chainOf(level)->linkAnchor = -1; }, "has no lock"},
        {"A: chain, on 3,0\n AAA1", [](Level& level) { chainOf(level)->startAnchor = 3; }, "starts after its end"},
        {"B: lock, 3 purple\n B..", {}, "no Purple blocks come"},
        {"monkeys: columns 1\n ...\n .#.\n ...", {}, "(1, 1) keeps the monkeys out"},
    };
    for (const auto& [drawing, spoil, trap] : cases) {
        Level level = DrawnLevel(drawing);
        // Calling an empty std::function would throw, hence the question first.
        if (spoil) spoil(level);
        const auto blocks = [](int index) { return BlockTables::GetBlockData(index).Get(); };
        EXPECT_THAT(inspect::FindRailTraps(level, blocks), testing::Contains(HasSubstr(trap))) << drawing;
    }
}

} // namespace
} // namespace game
