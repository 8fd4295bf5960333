/*
 * Describes a component that adds no fields of its own.
 */
#include "game/town/world/Scenery.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(Scenery) {}

} // namespace game
