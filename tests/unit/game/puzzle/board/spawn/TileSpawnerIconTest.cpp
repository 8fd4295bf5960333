/*
 * Begins a one-row level, creates the icons of an assignment spawner and counts the active
 * pictures whose sprite is special_rainbow. They have to be there at once, without a tick, and be
 * gone after a restart.
 */
#include "game/puzzle/board/spawn/TileSpawnerIcon.h"

#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "support/BoardTest.h"

namespace game {
namespace {

using TileSpawnerIconTest = BoardTest;

TEST_F(TileSpawnerIconTest, EachOpenCellHasOneUntilTheLevelCloses) {
    const auto icons = [this] {
        return std::ranges::count_if(Board().Object().FindAllBelow<SpriteRenderer>(Inactive::Skip), [](auto picture) {
            return picture->GetSprite() && picture->GetSprite()->name == "special_rainbow";
        });
    };
    Level level = LevelOf("#..");
    // Four entries, but cell 0 is a hole and cell 1 comes twice, which leaves two icons.
    level.spawnerGroups[2] = {0, 1, 1, 2};
    Begin(std::move(level));
    AssignmentLevelSpawner spawner;
    spawner.groupID = 2;
    spawner.blockID = 301;

    CreateIconObjects(Board(), spawner);
    EXPECT_EQ(icons(), 2);
    mRound.Restart();
    EXPECT_EQ(icons(), 0);
}

} // namespace
} // namespace game
