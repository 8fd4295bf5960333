#pragma once

// A message to another player. No screen writes one, so our server has no endpoint for it yet.

#include "game/net/RSCallBackData.h"
#include "game/protocol/PacketBody.h"

namespace game {

struct RQBMailSendPacketody {
    static constexpr std::string_view kApi = "api/mail/send";

    std::string receiver; ///< A user key, in decimal.
    std::string content;

    DESCRIBED(RQBMailSendPacketody);
};

struct RSBMailSendPacketody {
    DESCRIBED(RSBMailSendPacketody);
};

Sent RequestMailSend(int64_t receiverID, std::string message, Response<RSBMailSendPacketody> callback);

} // namespace game
