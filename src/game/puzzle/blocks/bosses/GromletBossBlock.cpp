/*
 * Feeds the boss after each step and counts down what it still lacks. `Create` takes the wished
 * kind and its number from the patrol tile. After a step, `OnMoveCompleted` gathers the loose
 * blocks in reach and gives each to `Devour`, which lowers the count, removes the block and sends
 * a picture of it to the mouth. The shown number follows once the pictures have arrived, and at 0
 * the stage is lost.
 */
#include "game/puzzle/blocks/bosses/GromletBossBlock.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "game/assets/SpriteExtensions.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

constexpr float kSecondsOfRest = 0.4f;
constexpr float kSecondsToGape = 0.25f;
/// In world units a second.
constexpr float kMorselSpeed = 1.2f;

} // namespace

DESCRIBE(GromletBossBlock) {
    FIELD(mIconSprite);
    FIELD(mMorselFx);
}

void GromletBossBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    PatrolBossBlock::Create(board, birth);
    board.Grid().GetFXPools().AddPool(mMorselFx);
    // Without a patrol tile both are 0, yet that loses nothing: `OnAttack` then never takes a
    // step.
    mCollectBlockID = PatrolTile() ? PatrolTile()->collectBlockID : 0;
    mCollectBlockCount = PatrolTile() ? PatrolTile()->collectBlockCount : 0;
    if (const RowRef<BlockData> wish = BlockTables::GetBlockData(mCollectBlockID))
        SetBlockSprite(mIconSprite, wish->icon);
    UpdateCollectBlock();
}

void GromletBossBlock::UpdateCollectBlock() {
    TileTextRenderer* number = ShieldText();
    if (!number || number->GetShieldCount() == mCollectBlockCount) return;
    number->UpdateShield(mCollectBlockCount, TileTextRenderer::AtZero::Stays);
}

// The row's first x counts tile radii: 3 gives three, and a missing or empty range gives one. An x
// of 0 or less takes twice the level's width, so 18 radii on a level 9 wide.
float GromletBossBlock::CollectRadius() const {
    const auto range = TableStore::GetNullableData<BlockExplodeRangeData>(TileData().explodeRange);
    const float across = range && !range->coordinate1.empty() ? range->coordinate1.front().x : 1;
    return (across > 0 ? across : static_cast<float>(2 * Board().CurrentLevel().width)) * kTileRadius;
}

Routine GromletBossBlock::OnMoveCompleted() {
    co_await Seconds(kSecondsOfRest);
    SetAnimatorBool("Collecting", true);
    co_await Seconds(kSecondsToGape);

    const TileList meal = KeepLooseBlocks(OverlapBlockCollector::GetOverlapCircleTiles(GetPosition(), CollectRadius()));
    float seconds = 0;
    // The pictures fly at the same time, so the wait is the longest flight and not the sum: 0.5
    // and 1 second make 1.
    for (const Ref<Tile> block : meal) seconds = std::max(seconds, Devour(block));
    if (!meal.empty()) co_await Seconds(seconds);
    SetAnimatorBool("Collecting", false);
    UpdateCollectBlock();

    // The stage may have ended during the waits above, and must not be lost on top of that.
    if (meal.empty() || mCollectBlockCount > 0 || Board().IsStageEnd()) co_return;
    PlayCompletedState();
    LoseStage();
}

// The block itself goes at once, so that it is in nobody's way.
float GromletBossBlock::Devour(Ref<Tile> block) {
    if (!GetAvailableTile(block)) return 0;
    // One meal may hold more than it lacks: with 1 to go, three wished blocks leave 0.
    if (block->BaseID() == mCollectBlockID) mCollectBlockCount = std::max(0, mCollectBlockCount - 1);
    const float seconds = block->Distance(GetPosition()) / kMorselSpeed;
    if (const Ref<SceneObject> morsel = Board().PlayTileEffect(mMorselFx, {.position = block->GetPosition()})) {
        SpriteRenderer& picture = *morsel->FindBelow<SpriteRenderer>(Inactive::Include);
        SetBlockSprite(picture, block->TileData().icon);
        // A pooled morsel may still have the half size at which its last flight ended.
        picture.Object().SetScale(1);
        TweenScale(picture.Object(), {0.5f, 0.5f}, seconds).With(Ease::Linear);
        TweenMove(*morsel, GetPosition(), seconds, Space::World).With(Ease::SineInOut).Then([morsel] {
            PuzzlePoolExtension::ReturnOrDestroy(morsel);
        });
    }
    Board().DestroyTile(block, Scoring::Unscored);
    return seconds;
}

} // namespace game
