/*
 * Turns one socket link into a stream of events and keeps it alive. The caller's `NextEvent`
 * drives it: it reads frames from the link, `OnFrame` deals with those of the protocol itself and
 * passes events out, and once there is nothing more to give in a tick, `KeepAlive` looks after the
 * pings. `mNextPing` is set from the link's opening to its end, and so tells an open link from one
 * still being made.
 */
#include "game/net/SocketIOComponent.h"

#include "engine/core/Log.h"
#include "engine/net/Network.h"

namespace game {
namespace {

// In milliseconds. It also keeps `KeepAlive` from dividing by 0 when the server names 0 as its
// interval.
constexpr int kShortestPingInterval = 1000;
constexpr float kSecondsForLastPong = 1;
/// A flood of frames must not hold up the picture.
constexpr int kMostFramesInTick = 64;

} // namespace

void SocketIOComponent::Connect(const std::string& url) {
    if (mLink) return;
    mLink = Network::Get().Connect(url);
    mPingAccCount = 0;
    mHasLoggedBadFrame = false;
}

void SocketIOComponent::Close() {
    // Only an open link gets the farewell; one still being made is just dropped.
    if (mNextPing) mLink->Send(std::string(kDisconnectFrame));
    mNextPing.reset();
    mLink.reset();
}

void SocketIOComponent::EmitEncodedData(const SocketIOEvent& event) {
    if (mLink) mLink->Send(EventFrame(event.name, event.data));
}

std::optional<SocketIOEvent> SocketIOComponent::NextEvent() {
    // The count spans all calls within a tick, since the caller asks again after each event.
    if (std::exchange(mCountedTick, Clock::Get().Frame()) != Clock::Get().Frame()) mFramesInTick = 0;
    while (mLink && mFramesInTick++ < kMostFramesInTick) {
        const std::optional<SocketEvent> event = mLink->Next();
        if (!event) break;
        switch (event->kind) {
        case SocketEvent::Kind::Opened: mNextPing = Deadline{Time::Real}; break;
        case SocketEvent::Kind::Text:
            if (std::optional<SocketIOEvent> message = OnFrame(event->text)) return message;
            break;
        case SocketEvent::Kind::Closed:
            // A server that is away refuses each second, which is not worth a line.
            if (mNextPing) LogWarning("The connection to the server has ended: {}.", event->text);
            mNextPing.reset();
            mLink.reset();
        }
    }
    KeepAlive();
    return std::nullopt;
}

std::optional<SocketIOEvent> SocketIOComponent::OnFrame(std::string_view text) {
    Result<Frame> frame = DecodeFrame(text);
    if (!frame) {
        if (!std::exchange(mHasLoggedBadFrame, true))
            LogWarning("The server sent a bad frame of {} bytes: {}.", text.size(), frame.Reason());
        return std::nullopt;
    }
    switch (frame->kind) {
    case Frame::Kind::Event: return std::move(frame->event);
    case Frame::Kind::Open:
        mPingInterval = std::max(frame->open.pingInterval, kShortestPingInterval);
        mPingTimeout = frame->open.pingTimeout;
        mPingAccCount = 0;
        break;
    case Frame::Kind::Close: Close(); break;
    case Frame::Kind::Ping: mLink->Send(std::string(kPongFrame)); break;
    case Frame::Kind::Pong: mPingAccCount = std::max(mPingAccCount - 1, 0); break;
    case Frame::Kind::Disconnect:
    case Frame::Kind::Ignored: break;
    }
    return std::nullopt;
}

void SocketIOComponent::KeepAlive() {
    if (!mNextPing || !Clock::Get().Reached(*mNextPing)) return;
    // With a time-out of 60000 and an interval of 25000, two may be unanswered. Pings go out 0, 25
    // and 50 seconds after the first; the third leaves just one more second for a pong, and at 51
    // the link is closed.
    const int mostUnanswered = std::max(mPingTimeout / mPingInterval, 1);
    if (mPingAccCount > mostUnanswered) {
        LogWarning("The server has left {} pings unanswered.", mPingAccCount);
        return Close();
    }
    mLink->Send(std::string(kPingFrame));
    ++mPingAccCount;
    const float seconds =
        mPingAccCount > mostUnanswered ? kSecondsForLastPong : static_cast<float>(mPingInterval) / 1000;
    mNextPing = Clock::Get().After(seconds, Time::Real);
}

} // namespace game
