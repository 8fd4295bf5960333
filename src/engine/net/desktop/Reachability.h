#pragma once

#include <chrono>
#include <optional>

namespace engine {

/// Whether the machine has a network besides its own loopback. It asks the system at most once a second.
class Reachability {
public:
    bool HasNetwork();

private:
    std::optional<std::chrono::steady_clock::time_point> mAskedAt;
    bool mHasNetwork = false;
};

} // namespace engine
