#pragma once

#include <cstdint>

namespace game {

struct EventApiData;

/// The player's progress in an event, renewed if a new day has begun. Unlike `CachingManager::GetTodaysEventData` it
/// outlasts the event, so that an advertisement which began in time still pays. Null if there is none.
EventApiData* GetTodaysEventData(int64_t eventId);

/// Whether analytics hear of a prize in hearts or gold.
enum class TellAnalytics { No, Yes };

/// Gives the player a prize of an event, and logs it.
void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell = TellAnalytics::Yes);

} // namespace game
