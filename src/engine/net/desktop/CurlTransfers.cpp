/*
 * Runs HTTP requests on one libcurl multi handle. `Start` makes a `Running` for each, which ties
 * the easy handle, its headers and an `HttpSink` together; `Perform` moves the bytes into the
 * sinks and puts each outcome into the `SharedTransfer`, where another thread may fetch it.
 * Somebody has to call `Perform` again and again, as nothing advances between calls.
 */
#include "engine/net/desktop/CurlTransfers.h"

#include "engine/net/Address.h"
#include "engine/net/HttpSink.h"
#include "engine/net/Transport.h"

#include <curl/curl.h>

#include <cmath>

namespace engine {
namespace {

constexpr long kMostRedirects = 5;
constexpr long kBufferBytes = 256 << 10;

// A write that the sink refuses also lands in `Network` here, but the sink's own error replaces it
// in `Finish`.
HttpError ErrorOf(CURLcode code) {
    switch (code) {
    case CURLE_OK: return HttpError::None;
    case CURLE_HTTP_RETURNED_ERROR: return HttpError::Status;
    case CURLE_OPERATION_TIMEDOUT: return HttpError::TimedOut;
    default: return HttpError::Network;
    }
}

void Configure(CURL* easy, const HttpRequest& request) {
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, request.headers.empty() ? 1L : 0L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, kMostRedirects);
    curl_easy_setopt(easy, CURLOPT_FAILONERROR, 1L);
    // Without this libcurl may use signals for its timeouts, which doesn't suit a process with
    // several threads.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, kBufferBytes);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, std::lround(request.connectTimeout * 1000));
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    // libcurl takes whole seconds and reads 0 as no limit. Rounding up turns 0.4 into 1, where the
    // nearest number would switch the check off.
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, std::lround(std::ceil(request.stallTimeout)));
    // A proxy from the environment would look for the loopback address on its own machine.
    if (Address::Of(request.url).IsLoopback()) curl_easy_setopt(easy, CURLOPT_NOPROXY, "*");
    if (request.method == HttpMethod::Head) curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
    if (request.method == HttpMethod::Post) {
        // The size has to come first: the next option copies the body at once, and without a size
        // would stop at a zero byte.
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
        curl_easy_setopt(easy, CURLOPT_COPYPOSTFIELDS, request.body.data());
    }
}

} // namespace

// libcurl keeps this object's address for `Take` and `Perform`, so it must stay where it is; hence
// the `unique_ptr` in the map.
struct CurlTransfers::Running {
    Running(CURLM* owner, const HttpRequest& request, std::shared_ptr<SharedTransfer> transfer)
        : multi(owner), shared(std::move(transfer)), sink(request) {
        ASSERT(easy);
        Configure(easy, request);
        for (const std::string& header : AllHeaders(request)) headers = curl_slist_append(headers, header.c_str());
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
        curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, Take);
        curl_multi_add_handle(multi, easy);
    }

    ~Running() {
        // The handle leaves the multi handle before it is freed, and the headers go last because
        // the handle points to them.
        curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    static size_t Take(char* bytes, size_t /*always1*/, size_t count, void* running) {
        Running& self = *static_cast<Running*>(running);
        self.shared->receivedBytes += count;
        // Any number other than `count` makes libcurl break off the transfer.
        return self.sink.Take({bytes, count}) ? count : 0;
    }

    void Finish(CURLcode code) {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        // Done before locking: flushing a file to the disk can take long, and `Poll` on the main
        // thread waits for the same lock.
        HttpResponse response = sink.Finish(ErrorOf(code), static_cast<int>(status));
        const std::scoped_lock lock(shared->lock);
        shared->response = std::move(response);
    }

    CURLM* multi;
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr; ///< The transfer reads them while it runs.
    std::shared_ptr<SharedTransfer> shared;
    HttpSink sink;
};

CurlTransfers::CurlTransfers() = default;

CurlTransfers::~CurlTransfers() {
    // Each `Running` takes itself off the multi handle, which must therefore still exist.
    mRunning.clear();
    curl_multi_cleanup(mMulti);
}

void CurlTransfers::Start(const HttpRequest& request, std::shared_ptr<SharedTransfer> shared) {
    // The library starts here, where the time that it takes costs no frame.
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    ASSERT(started == CURLE_OK);
    if (!mMulti) mMulti = curl_multi_init();
    // Read before the pointer is moved away. The address identifies the transfer until it ends or
    // is aborted.
    const SharedTransfer* key = shared.get();
    mRunning[key] = std::make_unique<Running>(mMulti, request, std::move(shared));
}

void CurlTransfers::Abort(const SharedTransfer& shared) {
    // A transfer that has already ended is no longer in the map, and erasing it again does
    // nothing.
    mRunning.erase(&shared);
}

void CurlTransfers::Perform() {
    int ignored = 0;
    curl_multi_perform(mMulti, &ignored);
    while (const CURLMsg* ended = curl_multi_info_read(mMulti, &ignored)) {
        void* owner = nullptr;
        curl_easy_getinfo(ended->easy_handle, CURLINFO_PRIVATE, &owner);
        Running& running = *static_cast<Running*>(owner);
        // The result is read before the erase, since removing the handle makes `ended` invalid.
        running.Finish(ended->data.result);
        mRunning.erase(running.shared.get());
    }
}

} // namespace engine
