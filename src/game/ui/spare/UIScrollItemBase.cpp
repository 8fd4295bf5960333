/*
 * Registers a list item that has no fields of its own.
 */
#include "game/ui/spare/UIScrollItemBase.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIScrollItemBase) {}

} // namespace game
