#pragma once

#include "game/frame/Badge.h"

namespace game {

/// The reward of a quest waits to be claimed.
using QuestBadge = Badge<EventQuestBadge>;

} // namespace game
