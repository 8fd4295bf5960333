/*
 * Looks through the system's network interfaces for one that is running, has an IPv4 or IPv6
 * address and isn't loopback. The answer is kept for a second, so frequent calls stay cheap.
 */
#include "engine/net/desktop/Reachability.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace engine {
namespace {

bool LeadsOutside(const ifaddrs& interface) {
    // An interface without an address has a null `ifa_addr`.
    const int family = interface.ifa_addr ? interface.ifa_addr->sa_family : AF_UNSPEC;
    return (family == AF_INET || family == AF_INET6) && (interface.ifa_flags & IFF_RUNNING) &&
           !(interface.ifa_flags & IFF_LOOPBACK);
}

bool AskSystem() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return true; // A try will tell.
    bool found = false;
    for (const ifaddrs* interface = first; interface && !found; interface = interface->ifa_next)
        found = LeadsOutside(*interface);
    freeifaddrs(first);
    return found;
}

} // namespace

bool Reachability::HasNetwork() {
    const auto now = std::chrono::steady_clock::now();
    // Asked at 10.0 s, it repeats that answer at 10.9 and asks anew at 11.1.
    if (!mAskedAt || now - *mAskedAt > std::chrono::seconds(1)) {
        mHasNetwork = AskSystem();
        mAskedAt = now;
    }
    return mHasNetwork;
}

} // namespace engine
