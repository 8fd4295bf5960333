#pragma once

#include "game/frame/UIEventCatalogue.h"

namespace game {

/// At the start, the play file was there and could not be read. The game goes on from what the server last confirmed,
/// or as a new player's.
struct EventSaveUnreadable : UIAmbitEventBase<> {};

} // namespace game
