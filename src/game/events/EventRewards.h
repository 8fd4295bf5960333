#pragma once

#include <cstdint>

namespace game {

/// Whether analytics hear of a prize in hearts or gold.
enum class TellAnalytics { No, Yes };

/// Gives the player a prize of an event, and logs it.
void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell = TellAnalytics::Yes);

} // namespace game
