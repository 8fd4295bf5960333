/*
 * Describes a popup that adds no fields or operations of its own.
 */
#include "game/events/treasure/spare/UITreasureRewardPopup.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UITreasureRewardPopup) {}

} // namespace game
