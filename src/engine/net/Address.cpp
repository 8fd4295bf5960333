/*
 * Splits a URL into views of the caller's text, copying and checking nothing.
 */
#include "engine/net/Address.h"

#include <algorithm>

namespace engine {

Address Address::Of(std::string_view url) {
    Address address;
    if (const size_t end = url.find("://"); end < url.find('/')) {
        address.scheme = url.substr(0, end);
        url.remove_prefix(end + 3);
    }
    const size_t slash = std::min(url.find('/'), url.size());
    address.target = url.substr(slash);
    address.host = url.substr(0, slash);
    // The colons within "[::1]" are no port.
    if (const size_t colon = address.host.rfind(':'); colon != url.npos && !address.host.ends_with(']')) {
        address.port = address.host.substr(colon + 1);
        address.host = address.host.substr(0, colon);
    }
    return address;
}

} // namespace engine
