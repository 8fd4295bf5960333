/*
 * Begins a one-row level, creates the icons of an assignment spawner by hand and counts the active
 * pictures below the board whose sprite is crate_3. The icons have to be there after a second of
 * ticks and a call to TakePicture, hold neither a tile nor a collider, and be gone once the round
 * restarts.
 */
#include "game/puzzle/board/spare/TileSpawnerIcon.h"

#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "script/Player.h"
#include "support/BoardTest.h"

namespace game {
namespace {

using TileSpawnerIconTest = BoardTest;

TEST_F(TileSpawnerIconTest, EachOpenCellShowsAnInertCopyInItsFirstLookUntilTheLevelCloses) {
    const auto icons = [this] {
        return std::ranges::count_if(Board().Object().FindAllBelow<SpriteRenderer>(Inactive::Skip), [](auto picture) {
            return picture->GetSprite() && picture->GetSprite()->name == "crate_3";
        });
    };
    Level level = LevelOf("#..");
    // Cell 0 is the hole and cell 1 is listed twice, so the four entries come to two icons.
    level.spawnerGroups[2] = {0, 1, 1, 2};
    Begin(std::move(level));
    AssignmentLevelSpawner spawner;
    spawner.groupID = 2;
    spawner.blockID = 403;

    CreateIconObjects(Board(), spawner);
    TickFor(1);
    ASSERT_TRUE(player::TakePicture());
    EXPECT_EQ(icons(), 2);
    for (const TileSpawnerIcon* icon : Board().Object().FindAllBelow<TileSpawnerIcon>(Inactive::Skip)) {
        EXPECT_FALSE(icon->Object().FindBelow<Tile>(Inactive::Include));
        EXPECT_FALSE(icon->Object().FindBelow<Collider>(Inactive::Include));
    }
    mRound.Restart();
    EXPECT_EQ(icons(), 0);
}

} // namespace
} // namespace game
