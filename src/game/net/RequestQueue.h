#pragma once

#include "engine/core/Clock.h"
#include "game/net/WebRequestEvent.h"

#include <deque>

namespace game {

struct SocketIOEvent;

/// The requests that wait, of which only the first may be on its way. Answers carry no number: it is by that order
/// alone that they find their callers, and that each request knows the sync id of the one before.
class RequestQueue {
public:
    bool IsEmpty() const { return mWaiting.empty() && !mInFlight; }
    bool IsInFlight() const { return mInFlight.has_value(); }
    bool IsOverdue() const { return mInFlight && Clock::Get().Reached(mAnswerDeadline); }

    Sent Add(WebRequestEvent request);
    /// Takes the next request, unless one is on its way or the disk is still busy with the save, and gives its event
    /// with the envelope filled. One that has lost its point is settled instead.
    std::optional<SocketIOEvent> Next();
    /// Whether an event of this name is the answer that is due, or the one before.
    bool IsAnswer(std::string_view name) const;
    /// Hands an answer to its caller. After a failure the connection can no longer be trusted.
    Result<> Answer(const SocketIOEvent& event);

    bool WantsNetworkPopup() const;
    /// Every caller gets `NO_ANSWER`.
    void FailAll();

private:
    /// Enough of a request and its answer to know that answer again.
    struct Exchange {
        std::string_view answerName;
        size_t requestHash = 0;
        size_t answerHash = 0;
    };

    bool IsDuplicatesPacket(const WebRequestEvent& request);

    std::deque<WebRequestEvent> mWaiting;
    std::optional<WebRequestEvent> mInFlight;
    size_t mInFlightHash = 0;
    Deadline mAnswerDeadline;
    Exchange mLastExchange;

    std::string_view mPreviousUrl;
    Deadline mRepeatDeadline;
};

} // namespace game
