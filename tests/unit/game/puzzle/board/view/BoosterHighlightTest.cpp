/*
 * Checks which tiles are raised to the middle sorting layer while a booster is being aimed. One
 * test goes through the modes in turn: targets chosen by a booster, then an explicit range, then
 * none. Each mode must replace the lifting of the one before.
 */
#include "game/puzzle/board/view/BoosterHighlight.h"

#include "engine/render/Renderer.h"
#include "game/puzzle/board/SkillCastingInput.h"
#include "support/BoardTest.h"

namespace game {
namespace {

// Accepts red tiles and ignores the input itself, as only the choice of targets matters.
struct AimsAtRed final : SkillCastingInput {
    double InputStartTime() const override { return 0; }
    bool WantsPosition() const override { return false; }
    bool InputAvaliave(const Tile& tile) const override { return tile.TileData().color == BlockColor::Red; }
    void OnInput(Tile&) override {}
    void OnInput(Vec2) override {}
};

using BoosterHighlightTest = BoardTest;

TEST_F(BoosterHighlightTest, LiftsTheTargetsThatCanBeSeenAndLeavesNoneLifted) {
    Begin(LevelOf("rb1r", "colors: red\ngoals: 99 red\n"));
    const auto lifted = [this] {
        std::vector<int> cells;
        for (const Ref<Tile> tile : Grid().CenterLayer()) {
            if (tile && tile->GetSortingLayerID() == SortingLayer::Middle) cells.push_back(tile->GetCoord());
        }
        return cells;
    };
    const AimsAtRed booster;
    OnBoosterInputMode(Board(), &booster);
    EXPECT_EQ(lifted(), (std::vector{0, 3})) << "more reds wait behind the clouds";
    // The red at cell 3 must sink back, and the crate at cell 2 is lifted although the booster
    // would not accept it.
    OnBoosterShowRangeMode(Board(), {At({0, 0}), At({2, 0})});
    EXPECT_EQ(lifted(), (std::vector{0, 2}));

    // One is struck while it is lifted, and its object comes back with the refill.
    Board().DestroyTile(At({0, 0}), Scoring::Unscored);
    TickFor(1);
    // The block that refills cell 0 must not inherit the lifted layer.
    EXPECT_EQ(lifted(), std::vector{2});
    OnBoosterInputMode(Board(), nullptr);
    EXPECT_TRUE(lifted().empty());
}

} // namespace
} // namespace game
