#pragma once

#include "server/Server.h"
#include "server/web/Site.h"

namespace server {

struct ListenerOptions {
    std::string address = "127.0.0.1";
    uint16_t port = 8080; ///< 0: any that is free.
    /// Tells where phones find the game.
    bool invitesPhones = false;
    /// The game has started us: it hands over a socket that listens already, and our standard input is a socket to it.
    /// That stays open for as long as it lives, and takes a byte a second as the sign that we aren't frozen.
    bool isBundled = false;
};

/// Serves HTTP and WebSocket on one port and on this one thread, until a signal asks it to end. A bundled one also ends
/// with its game, and once the store is damaged; a shared one still serves those whose data can be read.
/// `log` first hears that it is ready, and where.
Result<> Listen(const ListenerOptions& options, Server& server, Site& site, std::function<void(std::string_view)> log);

} // namespace server
