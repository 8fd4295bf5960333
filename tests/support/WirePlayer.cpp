/*
 * Plays the client's side of a socket for tests: requests go out as event frames, and answers are
 * picked from the incoming events by name. What the login and later answers bring goes into the
 * envelope, which each packed request carries. `Use` has to set a link before the first frame.
 */
#include "support/WirePlayer.h"

#include "engine/core/Text.h"

#include <thread>

namespace game {

void WirePlayer::Use(std::unique_ptr<SocketLink> newLink) {
    link = std::move(newLink);
    isClosed = false;
    mIsGreeted = false;
}

void WirePlayer::SendLogin(RQLoginPacket request) {
    if (!mIsGreeted) Await(GetPacketName<RSConnected>());
    request.udid = udid;
    SendBare(request);
}

WirePlayer::Reply<RSLoginPacketBody> WirePlayer::ReceiveLogin() {
    Reply<RSLoginPacketBody> reply = Receive<RSLoginPacketBody>();
    if (reply.code != ResponseError::NONE) return reply;
    envelope.userKey = reply.body.userKey;
    envelope.sessionId = reply.body.sessionId;
    return reply;
}

WirePlayer::Reply<RSLoginPacketBody> WirePlayer::LogIn(RQLoginPacket request) {
    SendLogin(std::move(request));
    return ReceiveLogin();
}

// Events of other names are dropped on the way, so answers must be awaited in the order they
// arrive. The clock is asked only when nothing waits, so a patience of 0 still reads what has
// already come.
std::optional<SocketIOEvent> WirePlayer::Await(std::string_view name) {
    const auto latest = std::chrono::steady_clock::now() + std::chrono::duration<double>(patience);
    while (!isClosed) {
        const std::optional<SocketEvent> event = link->Next();
        if (!event) {
            if (std::chrono::steady_clock::now() >= latest) break;
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            continue;
        }
        isClosed = event->kind == SocketEvent::Kind::Closed;
        if (event->kind != SocketEvent::Kind::Text) continue;
        Result<Frame> frame = DecodeFrame(event->text);
        // Noted whatever name is awaited, so that `SendLogin` doesn't wait for a greeting already
        // read.
        mIsGreeted = mIsGreeted || frame->event.name == GetPacketName<RSConnected>();
        if (frame->event.name == name) return std::move(frame->event);
    }
    return std::nullopt;
}

WirePlayer::Reply<std::string> WirePlayer::ReceivePacked(std::string_view name) {
    const std::optional<SocketIOEvent> event = Await(name);
    if (!event) return {};
    const RSPacket packet = *UnpackAnswer(event->data);
    envelope.syncId = ParseNumber<int64_t>(packet.syncId).value_or(envelope.syncId);
    return {static_cast<ResponseError>(packet.code), std::string(packet.body)};
}

} // namespace game
