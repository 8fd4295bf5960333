#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Service.h"
#include "engine/net/Transport.h"

#include <vector>

namespace engine {

/// A running HTTP request. Destroying it aborts it, so it ends with the routine that holds it:
///
///     WebRequest request = Network::Get().Fetch({.url = address, .timeout = 3});
///     co_await Until([&] { return request.IsDone(); });
class WebRequest {
public:
    WebRequest(std::unique_ptr<HttpTransfer> transfer, float timeout);

    bool IsDone();
    uint64_t ReceivedBytes() const { return mTransfer ? mTransfer->ReceivedBytes() : mReceivedBytes; }
    /// Only once it is done.
    HttpResponse& Response();

private:
    std::unique_ptr<HttpTransfer> mTransfer;
    std::optional<Deadline> mDeadline;
    std::optional<HttpResponse> mResponse;
    uint64_t mReceivedBytes = 0;
};

/// The way to other machines. Until a transport is installed it reaches nothing.
class Network : public Service<Network> {
public:
    /// For all that begins from now on; null for none. What is running stays with the transport before.
    void Install(std::shared_ptr<Transport> transport) { mTransports.push_back(std::move(transport)); }

    /// Whether there is any way, even if nothing can be reached at present.
    bool HasTransport() const { return Current() != nullptr; }
    bool IsReachable(std::string_view url) const;
    WebRequest Fetch(HttpRequest request) const;
    /// "ws://host:port/path"
    std::unique_ptr<SocketLink> Connect(const std::string& url) const;

private:
    Transport* Current() const { return mTransports.empty() ? nullptr : mTransports.back().get(); }

    std::vector<std::shared_ptr<Transport>> mTransports;
};

} // namespace engine
