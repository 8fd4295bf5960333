#include "game/protocol/spare/UnsentRecords.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RQUserRecoverPacket) {
    FIELD(loginType);
    FIELD(uid);
    FIELD(version);
    FIELD(sig);
}

DESCRIBE(RQAccountDevice) {
    FIELD(udid);
    FIELD(version);
}

DESCRIBE(RSAccountDevice) {
    FIELD(token);
}

DESCRIBE(RQResourceDownloadLogBody) {
    FIELD(type);
    FIELD(time);
    FIELD(size);
    FIELD(duration);
    FIELD(timeZone);
    FIELD(country);
}

DESCRIBE(RSResourceDownloadLogBody) {
    FIELD(isFirst);
}

DESCRIBE(RSServerTime) {
    FIELD(time);
}

DESCRIBE(GiftData) {
    FIELD(day);
    FIELD(item);
    FIELD(quantity);
}

DESCRIBE(EventData) {
    FIELD(name);
    FIELD(last);
    FIELD(id);
    FIELD(time);
    FIELD(data);
}

} // namespace game
