/*
 * Lists by name the members of the envelope and session structs for their type descriptions, so a
 * member added to a struct needs a FIELD line here too.
 */
#include "game/protocol/Envelopes.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(PacketBase) {
    FIELD(userKey);
    FIELD(no);
    FIELD(version);
    FIELD(sessionId);
    FIELD(sig);
    FIELD(syncId);
    FIELD(changeMark);
}

DESCRIBE(RSPacketBase) {
    FIELD(code);
    FIELD(syncId);
}

DESCRIBE(RSConnected) {
    FIELD(socketid);
    FIELD(svrip);
    FIELD(realport);
    FIELD(strcypher);
    FIELD(sessionKey);
}

DESCRIBE(RSKickPacket) {
    FIELD(reason);
}

} // namespace game
