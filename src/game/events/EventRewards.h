#pragma once

#include <cstdint>

namespace game {

/// Whether analytics hear of a prize in hearts or gold.
enum class TellAnalytics { No, Yes };

/// Gives the player a prize of an event, logs it, and has the save written before anything shows the prize. So it comes
/// last in a command: what the prize has cost must be in the same save.
void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell = TellAnalytics::Yes);

} // namespace game
