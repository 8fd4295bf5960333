/*
 * Exposes the button's number as a field of the described type.
 */
#include "game/ui/spare/UIButtonMethodArg.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIButtonMethodArg) {
    FIELD(mInt);
}

} // namespace game
