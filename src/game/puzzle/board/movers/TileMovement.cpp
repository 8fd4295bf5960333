/*
 * Puts the sprites of a piece on one shared draw order, and leaves an object without a Tile as it
 * is.
 */
#include "game/puzzle/board/movers/TileMovement.h"

#include "engine/core/Describe.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

DESCRIBE(TileMovement) {}

void TileMovement::LiftAboveBoard() const {
    constexpr int kFlyingOrder = 200;
    if (!Object().Find<Tile>()) return;
    // Inactive sprites are set too, ready for when they are shown.
    Object().ForEachBelow<SpriteRenderer>(Inactive::Include,
                                          [](SpriteRenderer& sprite) { sprite.SetOrder(kFlyingOrder); });
}

} // namespace game
