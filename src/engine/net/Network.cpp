/*
 * Wraps whatever the newest transport gives, and keeps the overall time limit, which transports
 * leave to their caller. Without a transport, or without a host in the URL, callers get an object
 * that has already failed rather than null.
 */
#include "engine/net/Network.h"

#include "engine/net/Address.h"

namespace engine {

WebRequest::WebRequest(std::unique_ptr<HttpTransfer> transfer, float timeout) : mTransfer(std::move(transfer)) {
    if (timeout > 0) mDeadline = Clock::Get().After(timeout, Time::Real);
}

bool WebRequest::IsDone() {
    if (!mTransfer) return true;
    mResponse = mTransfer->Poll();
    // The deadline counts only if there is no answer yet, so one that comes in the same tick wins.
    if (!mResponse && mDeadline && Clock::Get().Reached(*mDeadline)) mResponse = HttpResponse{HttpError::TimedOut};
    if (!mResponse) return false;
    // Read before the transfer goes, since `ReceivedBytes` falls back on this copy.
    mReceivedBytes = mTransfer->ReceivedBytes();
    mTransfer.reset();
    return true;
}

HttpResponse& WebRequest::Response() {
    ASSERT(mResponse);
    return *mResponse;
}

bool Network::IsReachable(std::string_view url) const {
    return Current() && Current()->IsReachable(url);
}

WebRequest Network::Fetch(HttpRequest request) const {
    if (!Current() || Address::Of(request.url).host.empty()) return {FinishedTransfer({HttpError::Network}), 0};
    if (Address::Of(request.url).scheme.empty()) request.url.insert(0, "http://");
    return {Current()->Fetch(request), request.timeout};
}

std::unique_ptr<SocketLink> Network::Connect(const std::string& url) const {
    return Current() ? Current()->Connect(url) : RefusedLink();
}

} // namespace engine
