#pragma once

// Endpoints that the server knows, and that no screen of the game uses.

#include "game/net/RSCallBackData.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/UserBodies.h"

namespace game {

Sent RequestAccountUnlink(Response<RSBAccountUnlinkPacketBody> callback);
Sent RequestAccountAll(Response<RSAccountAllPacketBody> callback);
Sent RequestLogOut(Response<RSAccountLogOutPacket> callback);
Sent RequestUserWithDraw(Response<RSUserWithDrawPacket> callback);
Sent RequestUserFind(std::string nickName, Response<RSUserFindPacketBody> callback);

enum class PushConsent { None, ByDay, AtNightOnly, Always };
Sent RequestPushAgree(PushConsent consent, Response<RSBPushAgree> callback);

} // namespace game
