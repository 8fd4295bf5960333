#pragma once

#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"

namespace game {

struct RQBUserNameChangePacketBody {
    static constexpr std::string_view kApi = "api/user/name/change";
    static constexpr bool kIsChange = true;

    std::string name;
    std::optional<GoldTabData> gold; ///< After the price; absent if it isn't paid in this.
    std::optional<DiaTabData> diamond;

    DESCRIBED(RQBUserNameChangePacketBody);
};

struct RSUserNameChangePacketBody {
    int16_t nameCnt = 0; ///< Changes so far, this one included.
    std::string name;

    DESCRIBED(RSUserNameChangePacketBody);
};

struct RQUserTimeZonePacketBody {
    static constexpr std::string_view kApi = "api/user/timezone";

    std::string timeZone;
    int64_t tzTime = 0; ///< When it was changed.

    DESCRIBED(RQUserTimeZonePacketBody);
};

struct RSUserTimeZonePacketBody {
    int64_t timeGap = 0; ///< Seconds east of UTC.
    std::string timeZone;

    DESCRIBED(RSUserTimeZonePacketBody);
};

/// An inquiry to the service centre.
struct RQCustomerSatisfactionBody {
    static constexpr std::string_view kApi = "api/user/cs/request";

    int16_t type = 0;
    std::string request;
    std::string email;

    DESCRIBED(RQCustomerSatisfactionBody);
};

struct RSCustomerSatisfactionBody {
    DESCRIBED(RSCustomerSatisfactionBody);
};

/// The same without an account, and without an envelope.
struct RQCustomerSatisfactionGuestBody {
    static constexpr std::string_view kApi = "api/user/cs/request/guest";

    int16_t type = 0;
    std::string request;
    std::string email;
    std::string udid;
    std::string os;
    std::string device;
    std::string country;
    std::string language;
    std::string timeZone;
    std::string version;

    DESCRIBED(RQCustomerSatisfactionGuestBody);
};

struct RSCustomerSatisfactionGuestBody {
    DESCRIBED(RSCustomerSatisfactionGuestBody);
};

struct RQBPushAgree {
    static constexpr std::string_view kApi = "api/user/push/agree";

    int16_t push = 0;
    int16_t night = 0;

    DESCRIBED(RQBPushAgree);
};

struct RSBPushAgree {
    DESCRIBED(RSBPushAgree);
};

} // namespace game
