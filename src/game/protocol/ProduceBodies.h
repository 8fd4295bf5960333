#pragma once

#include "game/protocol/PacketBody.h"

namespace game {

enum class ProduceType : int16_t { Building = 1, Resident = 2 };

/// What both requests are answered. Only buildings are ever asked for.
struct ProduceAnswer {
    static constexpr int16_t kComplete = 1;
    static constexpr int16_t kLeaveAsItIs = -1;

    int16_t state = 0;
    int64_t left = 0;
    int64_t expected = 0; ///< When the next product is ready, by the server's clock.
    int64_t id = 0;
    int16_t type = 0; ///< A `ProduceType`.

    DESCRIBED(ProduceAnswer);
};

struct RQProduceBeginPacketBody {
    static constexpr std::string_view kApi = "api/produce/begin";

    int64_t id = 0;
    int16_t type = 0;

    DESCRIBED(RQProduceBeginPacketBody);
};

struct RSProduceBeginPacketBody : ProduceAnswer {
    DESCRIBED(RSProduceBeginPacketBody, ProduceAnswer);
};

struct RQProduceCheckPacketBody {
    static constexpr std::string_view kApi = "api/produce/check";

    int64_t id = 0;
    int16_t type = 0;
    int64_t expected = 0; ///< When the gift was to be ready, as last answered; 0 in older games.

    DESCRIBED(RQProduceCheckPacketBody);
};

struct RSProduceCheckPacketBody : ProduceAnswer {
    DESCRIBED(RSProduceCheckPacketBody, ProduceAnswer);
};

} // namespace game
