#pragma once

// Linking the account to a social identity, or switching to the account that holds one. What happens depends on who
// the player is now, and on who holds the identity that they sign in with:
//
//                nobody            the player   another account
//     device     it is linked      SUCCESS      choice popup, and a typed confirmation
//     social     relink popup      CANCELED     change popup
//
// In the service in use, a name that nobody holds ends in NO_SUCH_GAME. It is a slip, or another player's, and would
// become a second way into the game of the one who is linked.

#include "game/account/AuthProvider.h"

namespace game::AccountLink {

/// The login window's link button. It shows the busy indicator while it waits for the server; the caller hides that
/// at the end. It opens a session, but leaves the player logged out.
void OnAccountSignInWithLink(AuthCallback callback);

/// The current identity stays as it is.
void OnSignInAuth(LoginType loginType, SignInCallback callback);
/// Links it to the account of the session, and makes it the current identity.
void RequestAccountLink(const AuthUserInfo& linkUser, AuthCallback callback);

} // namespace game::AccountLink
