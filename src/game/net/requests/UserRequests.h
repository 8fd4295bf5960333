#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/UserBodies.h"

namespace game {

/// The save changes, and pays, only when the server has agreed.
Sent RequestUserNameChange(std::string nickName, Response<RSUserNameChangePacketBody> callback);
/// The time of the change is saved whatever the answer.
Sent RequestUserTimeZone(std::string timeZone, Response<RSUserTimeZonePacketBody> callback);

/// An inquiry to the service centre; `type` is its category. A report on the device is added to `content`.
Sent RequestCustomerSatisfactionSend(int16_t type, std::string_view content, std::string email,
                                     Response<RSCustomerSatisfactionBody> callback);
void RequestCustomerSatisfactionGuestSend(int16_t type, std::string_view content, std::string email,
                                          Response<RSCustomerSatisfactionGuestBody> callback);

} // namespace game
