#pragma once

// Records of the wire that neither the game nor our server sends.

#include "game/protocol/PacketBody.h"

#include <vector>

namespace game {

/// Takes back a withdrawal.
struct RQUserRecoverPacket {
    static constexpr std::string_view kApi = "api/user/recover";

    int16_t loginType = 0;
    std::string uid;
    std::string version;
    std::string sig;

    DESCRIBED(RQUserRecoverPacket);
};

struct RQAccountDevice {
    static constexpr std::string_view kApi = "api/account/device";

    std::string udid;
    std::string version;

    DESCRIBED(RQAccountDevice);
};

struct RSAccountDevice {
    std::string token;

    DESCRIBED(RSAccountDevice);
};

/// The report of a patch.
struct RQResourceDownloadLogBody {
    int16_t type = 0;
    int64_t time = 0;
    uint64_t size = 0;
    int64_t duration = 0;
    std::string timeZone;
    std::string country;

    DESCRIBED(RQResourceDownloadLogBody);
};

struct RSResourceDownloadLogBody {
    int16_t isFirst = 0;

    DESCRIBED(RSResourceDownloadLogBody);
};

/// The game asks for it by HTTP.
struct RSServerTime {
    int64_t time = 0;

    DESCRIBED(RSServerTime);
};

struct GiftData {
    int16_t day = 0;
    int item = 0;
    int quantity = 0;

    DESCRIBED(GiftData);
};

struct EventData {
    std::string name;
    int last = 0;
    int64_t id = 0;
    int64_t time = 0;
    std::vector<std::vector<int>> data;

    DESCRIBED(EventData);
};

} // namespace game
