#pragma once

// On the wire an envelope is one map: these fields, and the body under the key "body".

#include "game/protocol/PacketBody.h"

namespace game {

/// Around each request but the login, the account search and a guest's inquiry.
struct PacketBase {
    int64_t userKey = 0; ///< 0 without an account.
    int64_t no = 0;      ///< Unix milliseconds by the device's clock.
    std::string version;
    std::string sessionId;
    std::string sig;    ///< Empty for all but purchases.
    int64_t syncId = 0; ///< That of the save.
    /// Drawn by the game for what it changes under that id. If the answer is lost, it proves whose change it was.
    int64_t changeMark = 0;

    DESCRIBED(PacketBase);
};

/// Around each answer.
struct RSPacketBase {
    int code = 0;       ///< A `ResponseError`.
    std::string syncId; ///< The new id in decimal, if the request has changed the stored save.

    DESCRIBED(RSPacketBase);
};

/// The server's first words on a new socket. It has no envelope.
struct RSConnected {
    std::string socketid;
    std::string svrip; ///< The host to use from now on; may be empty.
    int realport = 0;
    std::string strcypher;
    int64_t sessionKey = 0;

    DESCRIBED(RSConnected);
};

/// The server ends the session.
struct RSKickPacket {
    int reason = 0;

    DESCRIBED(RSKickPacket);
};

} // namespace game
