/*
 * Expects FindLevelTraps to name what makes a level unfair or impossible. One test draws levels
 * that have the trap from the start. The other takes a sound level and spoils a single field, for
 * mistakes that a file written by hand can hold.
 */
#include "inspect/LevelTraps.h"

#include "support/DrawnLevel.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::Contains;
using testing::HasSubstr;

class LevelTraps : public GameTest {
protected:
    // Gives the check the game's own block tables, so numbers such as 401 in the messages are real
    // rows.
    static std::vector<std::string> TrapsOf(const Level& level) {
        return inspect::FindLevelTraps(level, [](int index) { return BlockTables::GetBlockData(index).Get(); });
    }
};

TEST_F(LevelTraps, OfADrawing) {
    // Places are column and row from 0. In the first drawing (2, 0) is open, but has stones to its
    // left, to its right and below, so nothing gets in.
    const std::pair<std::string, const char*> cases[] = {
        {"goals: 5 blue\n .#.#.\n .###.\n .....", "no block can rise or slide into (2, 0)"},
        {"goals: 5 blue\n ...\n ...\n #..", "column 0 is closed at the bottom"},
        {"goals: crates\n 1#.\n .#.\n .#.", "the room around (2, 0)"},
        {"goals: crates\n #111#\n #111#\n #111#\n .....\n .....", "(2, 0) lies more than two deep"},
        {"goals: crates\n 1.1#1\n .....\n .....", "3 crates stand in corners"},
        {"goals: 3 crates\n .1.", "wants 3 of block 401 (crate), but 1 stand"},
        {"goals: 5 blue, 3 blue\n ...", "two goals collect block 101"},
        {"goals: 5 blue, 5 purple\n ...", "no Purple blocks come"},
        {"goals: 5 red\n ...", "the first colour, Blue, which no goal wants"},
        {"...", "without a goal"},
        {"goals: 5 blue\n ..........", "10 columns"},
        {"goals: 5 blue\n ...\n ...", "has 2 rows"},
        {"goals: 5 blue\n ...\n ===\n 1_1\n ...\n ...", "touches the trigger at (1, 1)"},
        {"goals: crates\n .1.\n ===\n 111\n ...\n ...", "piece at (2, 1) is gone when the next phase begins"},
    };
    for (const auto& [drawing, trap] : cases)
        EXPECT_THAT(TrapsOf(DrawnLevel(drawing)), Contains(HasSubstr(trap))) << drawing;
}

TEST_F(LevelTraps, OfAFileThatWasWrittenByHand) {
    // Builds a new level at each call, so the damage of one case can't reach the next.
    const auto sound = [] { return DrawnLevel("goals: 5 blue\n #Lr.\n ====\n #111\n #...\n #..."); };
    // The unspoilt level must have no traps, or those found below might not come from the damage.
    ASSERT_THAT(TrapsOf(sound()), testing::IsEmpty());

    // Being static, it needs no capture. The lambdas below can therefore use it and still become
    // plain function pointers.
    static constexpr auto center = [](Level& level, int cell) { return level.tileLayers[TileLayer::Center][cell]; };
    // Cells are numbered row by row. The board is four wide, so cell 3 is (3, 0) and cell 5 is (1,
    // 1), the first crate.
    const std::pair<void (*)(Level&), const char*> cases[] = {
        {[](Level& level) { center(level, 3)->index = 0; }, "(3, 0) has index 0"},
        {[](Level& level) { center(level, 2)->index = 101; }, "called Red, but its index makes it Blue"},
        {[](Level& level) { center(level, 5)->index = 999; }, "block 999"},
        {[](Level& level) { level.SetSlopeTile(3, BlockAnchor::Left); }, "slope at (3, 0) needs a hole"},
        {[](Level& level) { level.pillarGroups = {}; }, "(0, 3) needs a pillar"},
        {[](Level& level) { level.spawnerGroups[1] = {9, 10}; }, "new blocks enter at"},
        {[](Level& level) { level.spawners[0]->availableCount = 10; }, "sums up to 10, but"},
        {[](Level& level) { level.phases.clear(); }, "rows 0 to 3 are in no phase"},
        {[](Level& level) { level.phases[0]->anchorPos = 3; }, "its middle row, 2"},
        {[](Level& level) { level.triggerGroups = {{2, {5}}}; }, "phase 1 never ends"},
        {[](Level& level) { level.availableProbs[BlockColor::Blue] = 20; }, "first weight"},
        {[](Level& level) { level.goals[0]->As<CollectBlockGoal>()->collect = 203; }, "those never count"},
    };
    for (const auto& [spoil, trap] : cases) {
        Level level = sound();
        spoil(level);
        EXPECT_THAT(TrapsOf(level), Contains(HasSubstr(trap)));
    }
}

} // namespace
} // namespace game
