/*
 * Describes `mInt` so that a template can set it by name.
 */
#include "game/ui/widgets/UIButtonMethodArg.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIButtonMethodArg) {
    FIELD(mInt);
}

} // namespace game
