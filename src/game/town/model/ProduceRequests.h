#pragma once

#include "game/net/WebManager.h"
#include "game/protocol/ProduceBodies.h"

namespace game {

// The answer reaches the building before `callback` runs. None comes outside the lobby, nor does one come twice.
/// When a building's first product is ready.
Sent RequestProduceBegin(int64_t buildingId, Response<RSProduceBeginPacketBody> callback = {});
/// Whether the well may give its gift now.
Sent RequestProduceCheck(int64_t buildingId, Response<RSProduceCheckPacketBody> callback = {});

} // namespace game
