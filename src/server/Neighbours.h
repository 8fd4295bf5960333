#pragma once

#include "server/Call.h"

namespace server {

/// Whether the server has its made-up players: a dozen toys, so that nobody who plays alone finds empty lists.
enum class Neighbours { No, Yes };

void SettleNeighbours(Store& store, Neighbours wanted, int64_t now);
bool IsNeighbour(int64_t userKey);

/// The guilds that they run; empty without neighbours.
std::set<int64_t> NeighbourGuilds(Store& store);
/// They answer the requests for hearts in the chats of their guilds.
void HelpByNeighbours(Call& call, int64_t guildId);

/// What they do of themselves: they invite a new player, and send each friend a heart a day.
void VisitByNeighbours(Call& call);
/// They take part in the weekly challenge that ends at `season`, and climb as the days pass.
void RankNeighbours(Call& call, int64_t season);

} // namespace server
