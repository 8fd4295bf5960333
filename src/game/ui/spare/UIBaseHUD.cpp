/*
 * Exposes the display's layer as a field of the described type.
 */
#include "game/ui/spare/UIBaseHUD.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIBaseHUD) {
    FIELD(mCurrentLayer);
}

} // namespace game
