/*
 * Gives each endpoint a function that fills a request body and sends it through `Ask` to the
 * shared `WebManager`. The caller's callback goes along unwrapped, and nothing here writes to the
 * save, so whatever follows an answer is up to that callback.
 */
#include "game/net/spare/UnusedRequests.h"

#include "game/net/WebManager.h"

namespace game {
namespace {

using Options = RequestOptions;

// `Rq` and `Rs` are deduced from the body and the callback, so the functions below name neither.
template <class Rq, class Rs> Sent Ask(Rq body, Response<Rs> callback, Options options = {}) {
    return WebManager::Instance()->Request<Rq, Rs>(std::move(body), std::move(callback), options);
}

} // namespace

Sent RequestAccountUnlink(Response<RSBAccountUnlinkPacketBody> callback) {
    return Ask(RQBAccountUnlinkPacket{}, std::move(callback));
}

Sent RequestAccountAll(Response<RSAccountAllPacketBody> callback) {
    return Ask(RQAccountAllPacketBody{}, std::move(callback),
               {.networkPopup = Options::NetworkPopup::Hide, .failedBody = Options::FailedBody::Keep});
}

Sent RequestLogOut(Response<RSAccountLogOutPacket> callback) {
    return Ask(RQAccountLogOutPacket{}, std::move(callback), {.networkPopup = Options::NetworkPopup::Hide});
}

Sent RequestUserWithDraw(Response<RSUserWithDrawPacket> callback) {
    return Ask(RQUserWithDrawPacket{}, std::move(callback));
}

Sent RequestUserFind(std::string nickName, Response<RSUserFindPacketBody> callback) {
    return Ask(RQUserFindPacketBody{std::move(nickName)}, std::move(callback),
               {.failedBody = Options::FailedBody::Keep});
}

Sent RequestPushAgree(PushConsent consent, Response<RSBPushAgree> callback) {
    // Day and night are separate flags: `AtNightOnly` gives `push` false and `night` true,
    // `Always` sets both, `None` neither.
    const RQBPushAgree body{.push = consent == PushConsent::ByDay || consent == PushConsent::Always,
                            .night = consent == PushConsent::AtNightOnly || consent == PushConsent::Always};
    return Ask(body, std::move(callback), {.networkPopup = Options::NetworkPopup::Hide});
}

} // namespace game
