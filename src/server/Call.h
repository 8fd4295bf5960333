#pragma once

#include "game/protocol/ResponseError.h"
#include "server/Catalogue.h"
#include "server/NameTries.h"
#include "server/store/Store.h"

namespace server {

/// A login. It belongs to its socket, and ends with it.
struct Session {
    int64_t userKey = 0;
    std::string id;     ///< A secret.
    std::string device; ///< The fingerprint of the device's id.
};

/// What the rules need of the machine that they run on.
struct Surroundings {
    /// Unix seconds.
    std::function<int64_t()> now;
    /// A text that nobody can guess.
    std::function<std::string()> newSecret;
    /// Hears one line for each login, refusal and dropped peer. No line holds a secret or a player's words.
    std::function<void(std::string_view)> log;
    /// It came with a game and keeps a copy for that alone, so that the game's own save counts for more.
    bool isBundled = false;
};

/// One request while its endpoint serves it. If the endpoint refuses, all that it has done through this is undone.
struct Call {
    Store& store;
    const Catalogue& catalogue;
    const Surroundings& surroundings;
    NameTries& nameTries;
    int64_t now = 0;
    /// Stands for the network address of the socket: 0 is this machine, and all others lie below.
    int64_t origin = 0;

    /// That of the socket. An endpoint may begin or end it.
    std::optional<Session> session;
    /// The request's body. Read once more over what is stored, it leaves alone all that an older game doesn't know.
    std::string_view packed;
    /// The session's, for `Access::Player` and `Access::Change`.
    Account account;
    /// The sync id in the envelope; 0 if it is none of ours.
    int64_t sentId = 0;
    int64_t changeMark = 0;
    /// The envelope's; only a purchase has one.
    std::string signature;
    /// The sync id for the answer, or 0.
    int64_t answeredId = 0;

    /// Whose reports these are: no guest's crowd out another's.
    int64_t Reporter() const { return account.userKey != 0 ? account.userKey : origin; }
};

/// An endpoint's body, or the code of its refusal.
template <class Body> using Answer = std::variant<Body, ResponseError>;

/// Who may call an endpoint.
enum class Access {
    Bare,   ///< Anyone, without an envelope.
    Guest,  ///< A player, or an envelope with the user key 0.
    Player, ///< The socket's session, under its own user key.
    Change, ///< A player whose envelope has the account's current sync id.
};

} // namespace server
