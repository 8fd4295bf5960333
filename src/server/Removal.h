#pragma once

#include "server/store/Store.h"

namespace server {

/// Takes the player out of all that others see: lists, rankings, raids and the guild.
void LeaveOthers(Store& store, int64_t userKey);

/// Removes a player for good, and answers what is gone, in words. No server may run on this store: games that are
/// logged in would go on writing.
Result<std::string> RemovePlayer(Store& store, int64_t userKey);

} // namespace server
