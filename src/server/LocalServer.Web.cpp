/*
 * Answers the game's HTTP requests straight from the site, without a socket. Sound pages are
 * answered at once, missing or cut ones fail at once, and slow or stalled ones become a transfer
 * that the game polls against the server's clock.
 */
#include "server/LocalServer.h"
#include "engine/net/Address.h"

namespace server {
namespace {

constexpr int64_t kSlowMilliseconds = 3000;

/// A download that takes time on the server's clock. If it stalls, it gives up as the real transport does.
class TroubledTransfer final : public HttpTransfer {
public:
    // The start is read from mClock, which is declared, and therefore set, before mStart.
    TroubledTransfer(HttpRequest request, Site::Page page, std::function<int64_t()> clock)
        : mRequest(std::move(request)), mPage(std::move(page)), mClock(std::move(clock)), mStart(mClock()) {}

    std::optional<HttpResponse> Poll() override {
        if (mPage.fault == WebFault::Slow)
            return Elapsed() < kSlowMilliseconds ? std::nullopt : AnsweredTransfer(mRequest, *mPage.body)->Poll();
        // The timeout is in seconds and the clock in milliseconds: 2.5 becomes 2500.
        if (Elapsed() < std::llround(mRequest.stallTimeout * 1000)) return std::nullopt;
        return HttpResponse{.error = HttpError::TimedOut};
    }

    // A stalled download stays at half its size. A slow one grows evenly: 1000 bytes show 500
    // after 1500 ms. The clamp keeps a clock that was set back from giving a huge unsigned count.
    uint64_t ReceivedBytes() const override {
        if (mPage.fault == WebFault::Stall) return mPage.body->size() / 2;
        return mPage.body->size() * std::clamp<int64_t>(Elapsed(), 0, kSlowMilliseconds) / kSlowMilliseconds;
    }

private:
    int64_t Elapsed() const { return mClock() - mStart; }

    HttpRequest mRequest;
    Site::Page mPage;
    std::function<int64_t()> mClock;
    int64_t mStart;
};

} // namespace

std::unique_ptr<HttpTransfer> LocalServer::Fetch(const HttpRequest& request) {
    if (!mServer) return FinishedTransfer({.error = HttpError::Network});
    const Address address = Address::Of(request.url);
    const std::string host = address.HostAndPort();
    Site::Page page = mSite.Get({.host = host, .languages = request.language}, address.target);
    // This comes before the faults, since all that follows may read the body.
    if (!page.body) return FinishedTransfer({.error = HttpError::Status, .status = 404});
    if (page.fault == WebFault::Cut) return FinishedTransfer({.error = HttpError::Network});
    if (page.fault == WebFault::Stall || page.fault == WebFault::Slow)
        return std::make_unique<TroubledTransfer>(request, std::move(page), mClock);
    return AnsweredTransfer(request, *page.body);
}

} // namespace server
