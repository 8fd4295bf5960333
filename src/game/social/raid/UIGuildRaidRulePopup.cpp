/*
 * Registers the popup, which binds no fields or operations of its own.
 */
#include "game/social/raid/UIGuildRaidRulePopup.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIGuildRaidRulePopup) {}

} // namespace game
