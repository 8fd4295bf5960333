#pragma once

#include <cstdint>
#include <string>

namespace game {

/// Who is logged in, for the folders that lie beneath account/. Only `GameAccountManager` writes it.
struct LoginState {
    /// The player has come in through the login window, and the server knew them. It outlasts a dropped connection.
    bool loggedIn = false;
    /// The server has accepted a login on the present connection.
    bool hasSession = false;
    /// 0 without a session.
    int64_t userKey = 0;
    std::string sessionId;

    /// The state is "logged out" when an engine begins, and while there is no engine.
    static const LoginState& Current();
    static void Set(LoginState state);
};

} // namespace game
