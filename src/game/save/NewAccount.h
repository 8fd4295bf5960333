#pragma once

#include "game/save/SaveFiles.h"

namespace game {

struct AccountConfiguration;

/// What an account begins with at `now` (Unix seconds): goods, items, the first town and the avatar. Needs no engine.
/// An item is stored under its row's `baseId` if the item table is loaded, and else under its own id.
GameTableFile NewAccount(const AccountConfiguration& configuration, int64_t now);

} // namespace game
