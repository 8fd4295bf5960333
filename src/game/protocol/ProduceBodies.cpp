/*
 * Describes the production requests and their answers, which share the fields of `ProduceAnswer`.
 */
#include "game/protocol/ProduceBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(ProduceAnswer) {
    FIELD(state);
    FIELD(left);
    FIELD(expected);
    FIELD(id);
    FIELD(type);
}

DESCRIBE(RQProduceBeginPacketBody) {
    FIELD(id);
    FIELD(type);
}

// Empty because it adds no field; those of `ProduceAnswer` come through the base named in
// `DESCRIBED`.
DESCRIBE(RSProduceBeginPacketBody) {}

DESCRIBE(RQProduceCheckPacketBody) {
    FIELD(id);
    FIELD(type);
    FIELD(expected);
}

DESCRIBE(RSProduceCheckPacketBody) {}

} // namespace game
