#pragma once

#include <cstdint>

namespace game {

/// Whether analytics hear of a prize in hearts or gold.
enum class TellAnalytics { No, Yes };

/// Gives the player a prize of an event, logs it, and marks the save as changed.
void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell = TellAnalytics::Yes);

} // namespace game
