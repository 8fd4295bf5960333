/*
 * Describes the list row's base component with no fields or operations.
 */
#include "game/ui/list/UIScrollItemBase.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIScrollItemBase) {}

} // namespace game
