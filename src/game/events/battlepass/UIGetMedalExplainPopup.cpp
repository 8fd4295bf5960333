/*
 * Describes the popup, which has no fields or operations to link.
 */
#include "game/events/battlepass/UIGetMedalExplainPopup.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIGetMedalExplainPopup) {}

} // namespace game
