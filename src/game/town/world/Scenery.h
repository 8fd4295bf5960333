#pragma once

#include "game/town/world/WorldObject.h"

namespace game {

/// A tree, a candle, a lantern post: it only stands there, but residents walk before and behind it.
class Scenery : public WorldObject {
    COMPONENT(Scenery, WorldObject);
};

} // namespace game
