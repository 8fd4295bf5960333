#pragma once

#include <cstdint>
#include <span>

namespace game {

struct RewardItem;

/// Whether analytics hear of a prize in hearts or gold.
enum class TellAnalytics { No, Yes };

/// Gives the player a prize of an event, logs it, and has the save written before anything shows the prize. So it comes
/// last in a command: what the prize has cost must be in the same save.
void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell = TellAnalytics::Yes);
/// Several that belong together: all are saved, or none.
void GrantEventRewards(int64_t eventId, std::span<const RewardItem> rewards);

} // namespace game
