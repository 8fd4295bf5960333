#pragma once

// The seam between the engine and the wires. `MakeSystemTransport` gives the real one; tests and scripts put a server
// of their own process, or faults, in its place. All of it is called on the main thread, and nothing may block.

#include "engine/net/Http.h"

#include <memory>
#include <optional>

namespace engine {

/// One HTTP request on its way. Destroying it aborts it.
class HttpTransfer {
public:
    virtual ~HttpTransfer() = default;

    /// The outcome, once it is there. It is not asked for again.
    virtual std::optional<HttpResponse> Poll() = 0;
    virtual uint64_t ReceivedBytes() const { return 0; }
};

struct SocketEvent {
    enum class Kind {
        Opened,
        Text,
        Closed, ///< The last event; the only one where no connection came about.
    };

    Kind kind = Kind::Text;
    /// The frame, or the reason for closing.
    std::string text;
};

/// One WebSocket connection, for text frames. Destroying it closes it: what was sent may still go out, and what has
/// arrived is dropped.
class SocketLink {
public:
    /// A longer frame closes the link.
    static constexpr size_t kLongestFrame = 8 << 20;

    virtual ~SocketLink() = default;

    /// Lost unless the link is open.
    virtual void Send(std::string frame) = 0;
    /// The oldest event that has not been taken.
    virtual std::optional<SocketEvent> Next() = 0;
};

class Transport {
public:
    virtual ~Transport() = default;

    /// Whether the device has a network by which it might get there. Cheap enough for every tick.
    virtual bool IsReachable(std::string_view url) = 0;
    // Neither answers null. `HttpRequest::timeout`, and the time that a socket may take to open, are the caller's to
    // keep: a transfer or link that never says anything is a silent server.
    virtual std::unique_ptr<HttpTransfer> Fetch(const HttpRequest& request) = 0;
    virtual std::unique_ptr<SocketLink> Connect(const std::string& url) = 0;
};

/// Real sockets, served by one thread of its own.
std::shared_ptr<Transport> MakeSystemTransport();

/// All that a request brings along, as "Name: value".
std::vector<std::string> AllHeaders(const HttpRequest& request);

/// For a transport that has the outcome at once.
std::unique_ptr<HttpTransfer> FinishedTransfer(HttpResponse response);
/// The same for a whole answer with status 200: it keeps the request's size limit, and writes its file.
std::unique_ptr<HttpTransfer> AnsweredTransfer(const HttpRequest& request, std::string_view body);
/// A link that says `Closed` and nothing else.
std::unique_ptr<SocketLink> RefusedLink();

} // namespace engine
