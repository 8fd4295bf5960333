#pragma once

#include "engine/core/Routine.h"
#include "engine/net/Http.h"
#include "game/frame/Game.h"

namespace game {

/// Runs the request, for its first moment behind the busy indicator, then calls back. A time-out below a second means
/// that of the tables.
Routine SendWebRequestSync(HttpRequest request, std::function<void(const HttpResponse&)> callback);

} // namespace game
