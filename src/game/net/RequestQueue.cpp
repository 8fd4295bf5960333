/*
 * Sends requests to the server one at a time and brings each answer, or the lack of one, back to
 * its caller. `Add` stamps a request with the user and lets it wait; `Next` takes it from the
 * front, packs it and makes it the one in flight; `Answer` matches it with the event that comes
 * back. `FailAll` is the way out when no answer can be hoped for. A request has left the queue
 * before its callback runs, so a callback may add new ones.
 */
#include "game/net/RequestQueue.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/net/ErrorPopups.h"
#include "game/protocol/Frames.h"
#include "game/protocol/Packets.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

using Options = RequestOptions;

constexpr float kRepeatSeconds = 0.5f;
// The tables can only lengthen the wait: 3 there still gives 10 seconds, 25 gives 25.
constexpr int kLeastSecondsForAnswer = 10;

size_t HashOf(std::string_view bytes) {
    return std::hash<std::string_view>()(bytes);
}

void Settle(const WebRequestEvent& request, ResponseError code) {
    (*request.unpack({code}))();
}

/// Whether the player who asked is still the one who is logged in.
bool HasItsUser(const WebRequestEvent& request) {
    if (request.options.envelope != Options::Envelope::NeedsUser) return true;
    // Key 0 stands for no session. `Add` has just copied the current key, so there only the 0 can
    // fail; by the time of `Next` the player may have changed.
    return request.userKey != 0 && request.userKey == LoginState::Current().userKey;
}

/// Fills it, unless that is done and the save is still the same. The mark is written with the state that the body tells
/// of: an older state that knew it could take the place of what the server has stored since.
void Prepare(WebRequestEvent& request) {
    CachingManager& save = *CachingManager::Instance();
    // A request that `Next` had to put back comes here again with its body. It is packed anew only
    // if it is a change whose mark the save no longer has.
    if (request.body && (!request.isChange || save.HasChangeMark(request.changeMark))) return;
    if (request.isChange) request.changeMark = save.DrawChangeMark();
    request.body = request.pack();
}

PacketBase FillEnvelope(std::string sig, int64_t changeMark) {
    // Read when the request is sent, not when it is asked for, since the answer before it may have
    // brought a new sync id.
    return {.userKey = LoginState::Current().userKey,
            .no = TimeManager::DeviceMilliseconds(),
            .version = Device::Get().AppVersion(),
            .sessionId = LoginState::Current().sessionId,
            .sig = std::move(sig),
            .syncId = CachingManager::Instance()->GetCachingSID(),
            .changeMark = changeMark};
}

bool ShowsDialog(Options::Dialogs dialogs, ResponseError code) {
    return dialogs == Options::Dialogs::All || (dialogs == Options::Dialogs::AccountErrors && IsAccountError(code));
}

} // namespace

Sent RequestQueue::Add(WebRequestEvent request) {
    request.userKey = LoginState::Current().userKey;
    if (!HasItsUser(request) || IsDuplicatesPacket(request)) return Sent::Dropped;
    mWaiting.push_back(std::move(request));
    return Sent::Yes;
}

bool RequestQueue::IsDuplicatesPacket(const WebRequestEvent& request) {
    if (request.options.repeats == Options::Repeats::Allow) return false;
    // A dropped repeat doesn't prolong the time: of three taps at 0, 0.3 and 0.6 seconds the first
    // and the third go through. Only the latest address is kept, so a request to another one in
    // between lets the first through again.
    if (request.url == mPreviousUrl && !Clock::Get().Reached(mRepeatDeadline)) return true;
    mPreviousUrl = request.url;
    mRepeatDeadline = Clock::Get().After(kRepeatSeconds, Time::Real);
    return false;
}

std::optional<SocketIOEvent> RequestQueue::Next() {
    if (mInFlight || mWaiting.empty()) return std::nullopt;
    WebRequestEvent request = std::move(mWaiting.front());
    mWaiting.pop_front();

    if (!HasItsUser(request)) {
        Settle(request, ResponseError::NO_ANSWER);
        return std::nullopt;
    }
    Prepare(request);
    if (!request.body) {
        Settle(request, ResponseError::NONE);
        return std::nullopt;
    }
    // A crash must not forget what the request builds on.
    if (CachingManager::Instance()->IsWriting()) {
        // Back to the front, with its body, or a later request would overtake it.
        mWaiting.push_front(std::move(request));
        return std::nullopt;
    }

    std::optional<WebRequestEvent::PackedBody> body = std::exchange(request.body, std::nullopt);
    mInFlightHash = HashOf(body->bytes);
    const int seconds = std::max(GameTableManager::Instance()->WebRequestTimeOut(), kLeastSecondsForAnswer);
    mAnswerDeadline = Clock::Get().After(static_cast<float>(seconds), Time::Real);
    mInFlight = std::move(request);
    const bool isBare = mInFlight->options.envelope == Options::Envelope::None;
    return SocketIOEvent{std::string(mInFlight->name),
                         isBare ? std::move(body->bytes)
                                : PackRequest(FillEnvelope(std::move(body->sig), mInFlight->changeMark), body->bytes)};
}

bool RequestQueue::IsAnswer(std::string_view name) const {
    return name == mLastExchange.answerName || (mInFlight && name == mInFlight->answerName);
}

Result<> RequestQueue::Answer(const SocketIOEvent& event) {
    // Each failure from here on leaves the request in flight, so that `FailAll` can still settle
    // it.
    if (!mInFlight || event.name != mInFlight->answerName) return Fail("it has come twice.");
    const Result<RSPacket> packet = UnpackAnswer(event.data);
    if (!packet) return packet.Why();
    const auto code = static_cast<ResponseError>(packet->code);
    if (code == ResponseError::NONE && packet->body.empty()) return Fail("it has no body.");

    // No two changes get the same sync id. Taken for this request's answer, the old one would confirm what the server
    // may never have stored.
    const Exchange exchange{mInFlight->answerName, mInFlightHash, HashOf(event.data)};
    // The same answer to the same request is let through; only a different request makes it an old
    // one. Answers without a sync id may well be alike and aren't compared.
    if (!packet->syncId.empty() && exchange.answerName == mLastExchange.answerName &&
        exchange.answerHash == mLastExchange.answerHash && exchange.requestHash != mLastExchange.requestHash)
        return Fail("it has come twice.");

    const Options options = mInFlight->options;
    PackedOutcome outcome{code};
    if (!packet->IsError()) outcome.syncId = ParseNumber<int64_t>(packet->syncId).value_or(0);
    if (!packet->IsError() || options.failedBody == Options::FailedBody::Keep) outcome.body = packet->body;
    const Result<std::function<void()>> callBack = mInFlight->unpack(outcome);
    if (!callBack) return callBack.Why();

    // The dialog may end the session, and this caller must still get its own code.
    mInFlight.reset();
    // Stored before the dialog and the callback: should either lead to `FailAll`, what that clears
    // must stay cleared.
    mLastExchange = exchange;
    if (ShowsDialog(options.dialogs, code)) ShowErrorPopup(code);
    (*callBack)();
    return {};
}

bool RequestQueue::WantsNetworkPopup() const {
    return std::ranges::any_of(mWaiting, [](const WebRequestEvent& request) {
        return request.options.networkPopup == Options::NetworkPopup::Show;
    });
}

void RequestQueue::FailAll() {
    mLastExchange = {};
    // Emptied first, so that what a callback adds stays queued and isn't failed in this round.
    std::deque<WebRequestEvent> failed = std::exchange(mWaiting, {});
    if (mInFlight) failed.push_front(*std::exchange(mInFlight, std::nullopt));
    for (const WebRequestEvent& request : failed) Settle(request, ResponseError::NO_ANSWER);
}

} // namespace game
