#include "server/HomeAddresses.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <memory>

namespace server {
namespace {

std::string TextOf(const in_addr& address) {
    std::array<char, INET_ADDRSTRLEN> text{};
    return inet_ntop(AF_INET, &address, text.data(), text.size()) ? text.data() : "";
}

/// By which we would leave for the world. A machine has further ones for its containers and virtual machines, where no
/// phone is. This only asks the system for the way: nothing is sent.
std::string AddressTowardsTheWorld() {
    sockaddr_in there{.sin_family = AF_INET, .sin_port = htons(9), .sin_addr = {}, .sin_zero = {}};
    inet_pton(AF_INET, "192.0.2.1", &there.sin_addr); // One that is kept free for examples.
    sockaddr_in here{};
    socklen_t size = sizeof here;
    const int socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (socket < 0) return "";
    const bool isKnown = connect(socket, reinterpret_cast<sockaddr*>(&there), sizeof there) == 0 &&
                         getsockname(socket, reinterpret_cast<sockaddr*>(&here), &size) == 0;
    close(socket);
    return isKnown ? TextOf(here.sin_addr) : "";
}

} // namespace

std::vector<std::string> HomeAddresses() {
    std::vector<std::string> addresses;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return addresses;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, freeifaddrs);
    for (const ifaddrs* entry = all; entry; entry = entry->ifa_next) {
        const bool isUsable = (entry->ifa_flags & IFF_UP) != 0 && (entry->ifa_flags & IFF_LOOPBACK) == 0;
        if (!isUsable || !entry->ifa_addr || entry->ifa_addr->sa_family != AF_INET) continue;
        addresses.push_back(TextOf(reinterpret_cast<const sockaddr_in*>(entry->ifa_addr)->sin_addr));
    }
    const auto likely = std::ranges::find(addresses, AddressTowardsTheWorld());
    if (likely != addresses.end()) std::rotate(addresses.begin(), likely, likely + 1);
    return addresses;
}

} // namespace server
