/*
 * Passes events of an animation on to the camera, or to the tile found above this object. Each
 * handler that needs the tile looks it up again through `FindTile`, so nothing is played once its
 * block is destroyed. The handlers for attack and damage only pick an effect index and leave the
 * playing to `OnPlayEffectEvent`.
 */
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {

/// Lets a piece's animations play the effects of its row. Those rows must say `animEvent`.
class TileKeyEvent final : public Component {
    COMPONENT(TileKeyEvent, Component);

    void OnCameraShakeEvent(int index) { PuzzleCamera::DOCameraShake(index); }
    void OnPlayEffectEvent(int fxIndex) {
        Tile* tile = FindTile();
        if (!tile) return;
        tile->Board().PlayTileEffect(fxIndex,
                                     {.parent = &tile->Object(), .position = tile->GetPosition(), .animEvent = true});
    }
    void OnAttackEffectEvent() {
        if (const Tile* tile = FindTile()) OnPlayEffectEvent(tile->TileData().attackFX);
    }
    void OnDamageEffectEvent() {
        if (const Tile* tile = FindTile()) OnPlayEffectEvent(GetDamageFX(tile->TileData(), 0));
    }
    void OnExplosionEffectEvent() {
        if (Tile* tile = FindTile()) tile->ShowExplosionFx();
    }

    Tile* FindTile() const {
        // Inactive objects are searched too, so a piece that is switched off still counts as the
        // tile.
        Tile* tile = Object().FindAbove<Tile>(Inactive::Include);
        return IsBlockDestroyed(tile) ? nullptr : tile;
    }
};

DESCRIBE(TileKeyEvent) {
    OPERATION(OnCameraShakeEvent);
    OPERATION(OnPlayEffectEvent);
    OPERATION(OnAttackEffectEvent);
    OPERATION(OnDamageEffectEvent);
    OPERATION(OnExplosionEffectEvent);
}

} // namespace game
