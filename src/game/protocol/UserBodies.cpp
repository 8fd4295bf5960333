/*
 * Lists the fields of the bodies for changes of name and time zone, inquiries and push consent, so
 * that the describing code can reach them by name. The empty descriptions belong to answers
 * without fields.
 */
#include "game/protocol/UserBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RQBUserNameChangePacketBody) {
    FIELD(name);
    FIELD(gold);
    FIELD(diamond);
}

DESCRIBE(RSUserNameChangePacketBody) {
    FIELD(nameCnt);
    FIELD(name);
}

DESCRIBE(RQUserTimeZonePacketBody) {
    FIELD(timeZone);
    FIELD(tzTime);
}

DESCRIBE(RSUserTimeZonePacketBody) {
    FIELD(timeGap);
    FIELD(timeZone);
}

DESCRIBE(RQCustomerSatisfactionBody) {
    FIELD(type);
    FIELD(request);
    FIELD(email);
}

DESCRIBE(RSCustomerSatisfactionBody) {}

// It has no base in common with `RQCustomerSatisfactionBody`, so a change to the three fields they
// share has to be made in both.
DESCRIBE(RQCustomerSatisfactionGuestBody) {
    FIELD(type);
    FIELD(request);
    FIELD(email);
    FIELD(udid);
    FIELD(os);
    FIELD(device);
    FIELD(country);
    FIELD(language);
    FIELD(timeZone);
    FIELD(version);
}

DESCRIBE(RSCustomerSatisfactionGuestBody) {}

DESCRIBE(RQBPushAgree) {
    FIELD(push);
    FIELD(night);
}

DESCRIBE(RSBPushAgree) {}

} // namespace game
