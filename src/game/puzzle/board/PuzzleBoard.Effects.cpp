/*
 * Shows effects on the board with objects from the grid's pools. Most are started and left to a
 * timer, while the dark screen is kept by the board until it is lifted.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/AutoKill.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/view/BoardFrame.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EffectRows.h"

namespace game {

SceneObject* PuzzleBoard::PlayTileEffect(int fxIndex, const TileEffect& how) {
    const auto row = TableStore::GetNullableData<EffectTable>(fxIndex);
    // The row and the caller must agree on `animEvent`, or nothing plays. Null is a normal answer,
    // also while the award is being skipped.
    if (!row || (row->animEvent == 1) != how.animEvent || CurrentlyAwardingSkiped()) return nullptr;
    SceneObject* effect = mGrid->GetFXPools().GetPoolOrInstanceObject(fxIndex, how.position);
    if (!effect) return nullptr;

    if (row->attach == 1 && how.parent) effect->SetParent(how.parent, Placement::Reset);
    if (how.soundPlay && row->fxSound > 0) SoundManager::PlaySound(row->fxSound);
    if (row->lifeTime > 0) {
        // A pooled object may still carry the timer of its last use, so both values are set anew.
        // Without a life time, no timer is set here.
        auto& timer = effect->GetOrAdd<AutoKillPooled>();
        timer.time = row->lifeTime;
        timer.onUpdate = how.autoKill;
    }
    return effect;
}

void PuzzleBoard::DrawDarkScreen(bool isDraw) {
    // A repeated call must not fetch a second screen, or the first would be lost.
    if (isDraw == static_cast<bool>(mDarkScreen)) return;
    const Vec2 middle = PuzzleCamera::GetPosition();
    if (isDraw) {
        mDarkScreen = mGrid->GetFXPools().GetPoolOrInstanceObject(FxPools::BlockExplosionDark, middle);
    } else {
        PuzzlePoolExtension::ReturnOrDestroy(mDarkScreen);
        PlayTileEffect(FxPools::DarkLiftFx, {.position = middle});
    }
}

void PuzzleBoard::LetNightFall() {
    mFrame->LetNightFall();
}

} // namespace game
