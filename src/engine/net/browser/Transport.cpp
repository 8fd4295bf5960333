/*
 * Carries requests and sockets through the page's `PageNet` object, in which each has a number.
 * Nothing calls back into the game: chunks and events queue up on the page until `Poll` or `Next`
 * fetches them. A transfer passes its chunks to an `HttpSink` and judges the status only once the
 * queue is empty. The destructors give the numbers back, after which they must not be used.
 */
#include "engine/net/Transport.h"

#include "engine/core/Clock.h"
#include "engine/core/browser/PageText.h"
#include "engine/net/HttpSink.h"

#include <emscripten/em_js.h>

namespace engine {
namespace {

// clang-format off
EM_JS(int, StartFetch, (const char* url, const char* method, const char* body, size_t size, const char* headers,
                        bool isFile), {
    const pairs = UTF8ToString(headers).split("\n").filter(line => line).map(line => {
        const colon = line.indexOf(":");
        return [line.slice(0, colon), line.slice(colon + 1).trim()];
    });
    return PageNet.fetch(UTF8ToString(url), UTF8ToString(method), HEAPU8.slice(body, body + size), pairs, isFile);
});
// A double counts bytes exactly up to 2^53, where an int would end at 2 GiB.
EM_JS(double, FetchedBytes, (int request), { return PageNet.requests.get(request).received; });
/// All share the line, and one may have to wait until others are whole. So files count for each, the page's too.
EM_JS(double, BytesOnTheLine, (int request), {
    return PageNet.requests.get(request).received + PageNet.filesReceived + PageCover.bytes;
});
/// -1 until it ends, 0 when it failed.
EM_JS(int, FetchStatus, (int request), {
    const { state, status } = PageNet.requests.get(request);
    return state === "done" ? status : state === "failed" ? 0 : -1;
});
EM_JS(size_t, NextChunkSize, (int request), {
    const { chunks } = PageNet.requests.get(request);
    return chunks.length ? chunks[0].length : 0;
});
// `to` must have room for what `NextChunkSize` has just told, as the whole chunk is copied and
// leaves the queue.
EM_JS(void, TakeChunk, (int request, char* to), { HEAPU8.set(PageNet.requests.get(request).chunks.shift(), to); });
// Aborts before forgetting, since the entry holds the means to abort. The other calls look the
// number up without a check, so this has to be the last one.
EM_JS(void, DropFetch, (int request), {
    PageNet.requests.get(request).abort.abort();
    PageNet.requests.delete(request);
});

EM_JS(int, OpenSocket, (const char* url), { return PageNet.connect(UTF8ToString(url)); });
EM_JS(void, SendToSocket, (int link, const char* frame), { PageNet.send(link, UTF8ToString(frame)); });
/// 0: none, 1: opened, 2: text, 3: closed.
EM_JS(int, NextSocketEvent, (int link, char** text), {
    const event = PageNet.sockets.get(link).events.shift();
    if (!event) return 0;
    const copy = stringToNewUTF8(event[1]); // Before HEAPU32 is named: a long one may give the game another memory.
    HEAPU32[text >> 2] = copy;
    return ["opened", "text", "closed"].indexOf(event[0]) + 1;
});
EM_JS(void, CloseSocket, (int link), { PageNet.close(link); });
EM_JS(bool, IsOnline, (), { return navigator.onLine; });
// clang-format on

constexpr std::array kMethods{"GET", "HEAD", "POST"};

class PageTransfer final : public HttpTransfer {
public:
    // The order of `kMethods` must follow `HttpMethod`: `Head` is 1 and gives "HEAD". The script
    // copies the strings and slices the body out of the game's memory, so neither the request nor
    // the joined headers need to outlive this call.
    explicit PageTransfer(const HttpRequest& request)
        : mSink(request),
          mStallTimeout(request.stallTimeout),
          mNumber(StartFetch(request.url.c_str(), kMethods.at(static_cast<size_t>(request.method)), request.body.data(),
                             request.body.size(), fmt::format("{}", fmt::join(AllHeaders(request), "\n")).c_str(),
                             !request.file.empty())) {}
    ~PageTransfer() override { DropFetch(mNumber); }

    std::optional<HttpResponse> Poll() override {
        const int status = FetchStatus(mNumber);
        // Empties the queue even when the fetch has ended, or the last bytes of an answer would be
        // lost.
        while (const size_t size = NextChunkSize(mNumber)) {
            mChunk.resize(size);
            TakeChunk(mNumber, mChunk.data());
            // The sink has refused and puts its own error in place of `None`. The fetch may still
            // be running, in which case -1 becomes status 0.
            if (!mSink.Take(mChunk)) return mSink.Finish(HttpError::None, std::max(status, 0));
        }
        if (status < 0) return HasStalled() ? std::optional(mSink.Finish(HttpError::TimedOut, 0)) : std::nullopt;
        // 0 becomes `Network`, 404 becomes `Status`, and 200 is no error.
        return mSink.Finish(status == 0     ? HttpError::Network
                            : status >= 400 ? HttpError::Status
                                            : HttpError::None,
                            status);
    }
    uint64_t ReceivedBytes() const override { return static_cast<uint64_t>(FetchedBytes(mNumber)); }

private:
    /// By the time of the ticks, which stands still while the page is hidden or waits for its disk.
    bool HasStalled() {
        const double received = BytesOnTheLine(mNumber);
        // Any change in the count starts the wait afresh. With a timeout of 20, bytes seen at
        // second 15 move the deadline from 20 to 35.
        if (std::exchange(mLastReceived, received) != received) mStall = Clock::Get().After(mStallTimeout, Time::Real);
        return Clock::Get().Reached(mStall);
    }

    // The order of these members matters: the sink opens its file before the request starts, and
    // `mStall` is worked out from `mStallTimeout`.
    HttpSink mSink;
    float mStallTimeout;
    Deadline mStall = Clock::Get().After(mStallTimeout, Time::Real);
    double mLastReceived = 0;
    int mNumber;
    std::string mChunk;
};

class PageLink final : public SocketLink {
public:
    explicit PageLink(const std::string& url) : mNumber(OpenSocket(url.c_str())) {}
    ~PageLink() override { CloseSocket(mNumber); }

    void Send(std::string frame) override { SendToSocket(mNumber, frame.c_str()); }
    std::optional<SocketEvent> Next() override {
        char* text = nullptr;
        const int kind = NextSocketEvent(mNumber, &text);
        if (kind == 0) return std::nullopt;
        // The script's 1, 2 and 3 become `Opened`, `Text` and `Closed`, so its list of names must
        // keep the order of the enum.
        return SocketEvent{static_cast<SocketEvent::Kind>(kind - 1), TakeText(text)};
    }

private:
    int mNumber;
};

class PageTransport final : public Transport {
public:
    // The browser tells only of the device as a whole, so the URL makes no difference.
    bool IsReachable(std::string_view) override { return IsOnline(); }
    std::unique_ptr<HttpTransfer> Fetch(const HttpRequest& request) override {
        return std::make_unique<PageTransfer>(request);
    }
    std::unique_ptr<SocketLink> Connect(const std::string& url) override { return std::make_unique<PageLink>(url); }
};

} // namespace

std::shared_ptr<Transport> MakeSystemTransport() {
    return std::make_shared<PageTransport>();
}

} // namespace engine
