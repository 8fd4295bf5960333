#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The pieces of "ws://host:8080/path?query", as views into that text. Those that it lacks are empty.
struct Address {
    std::string_view scheme;
    std::string_view host; ///< An IPv6 one keeps its brackets.
    std::string_view port;
    std::string_view target; ///< From the first slash on.

    static Address Of(std::string_view url);
    /// As in a Host header.
    std::string HostAndPort() const { return std::string(host) + (port.empty() ? "" : ":") + std::string(port); }
    bool IsLoopback() const { return host == "localhost" || host == "[::1]" || host.starts_with("127."); }
};

} // namespace engine
