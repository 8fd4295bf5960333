#pragma once

namespace server {

/// Where a server that the game has started finds its listening socket.
constexpr int kBundledSocket = 3;

} // namespace server
