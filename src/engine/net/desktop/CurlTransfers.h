#pragma once

#include "engine/net/Http.h"

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <optional>

namespace engine {

/// What the main thread sees of a transfer that runs on the network thread.
struct SharedTransfer {
    std::atomic<uint64_t> receivedBytes = 0;
    std::mutex lock;
    std::optional<HttpResponse> response; ///< Under `lock`.
};

/// All HTTP requests that are running. It belongs to the network thread, and no call of it waits for the network.
class CurlTransfers {
public:
    CurlTransfers();
    ~CurlTransfers();

    bool IsIdle() const { return mRunning.empty(); }
    void Start(const HttpRequest& request, std::shared_ptr<SharedTransfer> shared);
    void Abort(const SharedTransfer& shared);
    /// Moves what there is to move, and hands over what has ended.
    void Perform();

private:
    struct Running;

    void* mMulti = nullptr;
    std::map<const SharedTransfer*, std::unique_ptr<Running>> mRunning;
};

} // namespace engine
