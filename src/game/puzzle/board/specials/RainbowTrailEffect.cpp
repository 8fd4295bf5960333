/*
 * Steers one ribbon to a tile, following it while it exists and heading for its last known place
 * otherwise, then hands the object back to its pool.
 */
#include "game/puzzle/board/specials/RainbowTrailEffect.h"

#include "engine/core/Describe.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {
namespace {

constexpr float kDuration = 0.5f;
constexpr float kLifeSeconds = 0.46f;

} // namespace

DESCRIBE(RainbowTrailEffect) {
    OPERATION(OnSelfKillPool);
}

void RainbowTrailEffect::Move(Tile& tile) {
    mIsMovement = true;
    mElapseTime = 0;
    SetDestTile(&tile);
    // A ribbon used before would otherwise still show its previous streak.
    if (auto* ribbon = Object().FindBelow<TrailRenderer>(Inactive::Skip)) ribbon->Clear();
}

void RainbowTrailEffect::SetDestTile(Tile* tile) {
    mDestTile = Ref<Tile>(tile);
    if (tile) mDestPosition = tile->GetPosition();
}

void RainbowTrailEffect::LateUpdate() {
    const float delta = Clock::Get().Delta(Time::Game);
    if (!mIsMovement || delta == 0) return;
    SetDestTile(mDestTile.Get());
    mElapseTime += delta;
    // The share is of the distance still left, not of the whole: 10% at 0.05 s, 50% at 0.25 s. The
    // ribbon ends from 0.46 s on, where one step covers at least 92% of the rest.
    Object().SetWorldPosition(Lerp(Object().WorldPosition(), mDestPosition, Clamp01(mElapseTime / kDuration)));
    if (mElapseTime >= kLifeSeconds) OnSelfKillPool();
}

void RainbowTrailEffect::OnSelfKillPool() {
    mIsMovement = false;
    PuzzlePoolExtension::ReturnOrDestroy(&Object());
}

} // namespace game
