#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

/// Afterwards this device is the way in. One that has an account of its own can't be, and is refused.
Answer<RSBAccountUnlinkPacketBody> Unlink(Call& call, const RQBAccountUnlinkPacket&) {
    const Identity device{LoginType::DeviceID, call.session->device};
    const std::optional<int64_t> holder = call.store.HolderOf(device);
    if (holder && *holder != call.account.userKey) return ResponseError::NOT_ALLOWED_ACCESS;

    if (!holder) call.store.AddIdentity(call.account.userKey, device);
    call.store.RemoveSocialIdentities(call.account.userKey);
    call.store.RemoveVisitsFromElsewhere(device.uid, call.account.userKey);
    call.account.linked = 0;
    call.store.WriteAccount(call.account);
    return RSBAccountUnlinkPacketBody{.loginType = static_cast<int16_t>(LoginType::DeviceID)};
}

const Endpoint kEndpoint(Unlink, Access::Player);

} // namespace
} // namespace server
