/*
 * Lists the fields of both structs for the engine's type descriptions; a field left out here stays
 * undescribed.
 */
#include "game/frame/DomainInfo.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(Version) {
    FIELD(isReview);
    FIELD(version);
    FIELD(resource);
}

DESCRIBE(DomainInfo) {
    FIELD(state);
    FIELD(timeout);
    FIELD(beginDown);
    FIELD(endDown);
    FIELD(service);
    FIELD(apk);
    FIELD(resource);
    FIELD(versions);
    FIELD(lastStage);
}

} // namespace game
