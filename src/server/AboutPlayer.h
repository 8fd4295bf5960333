#pragma once

#include "engine/core/Result.h"

#include <string>

namespace server {

class Store;

/// What the owner of the server must know to help a player: what they have, have bought and sign in with.
engine::Result<std::string> AboutPlayer(Store& store, int64_t userKey);

} // namespace server
