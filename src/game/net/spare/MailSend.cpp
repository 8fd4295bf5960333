/*
 * Sends a text to the player with the given key, which goes out in decimal, and passes the answer,
 * a body without fields, to the callback.
 */
#include "game/net/spare/MailSend.h"

#include "engine/core/Describe.h"
#include "game/net/WebManager.h"

namespace game {

DESCRIBE(RQBMailSendPacketody) {
    FIELD(receiver);
    FIELD(content);
}

DESCRIBE(RSBMailSendPacketody) {}

Sent RequestMailSend(int64_t receiverID, std::string message, Response<RSBMailSendPacketody> callback) {
    return WebManager::Instance()->Request<RQBMailSendPacketody, RSBMailSendPacketody>(
        RQBMailSendPacketody{std::to_string(receiverID), std::move(message)}, std::move(callback));
}

} // namespace game
