#pragma once

// What the server link tells those above it, on the `UIEvent` bus.

#include "game/frame/UIEvent.h"

namespace game {

/// The server has greeted a new connection. It has no session yet.
struct ConnectSocketEvent : UIAmbitEventBase<> {};
/// The connection has ended, or a try to connect has failed. The callers that waited hear of it after this.
struct CloseSocketEvent : UIAmbitEventBase<> {};

enum class SessionEnd {
    Kicked,      ///< Log out, stay signed in with the provider, and tell the player when it costs them no stage.
    Refused,     ///< The account is blocked, withdrawn or in use elsewhere: log out and sign out.
    BackToLogin, ///< The player has confirmed the dialog about either: go to the login scene.
};
struct EventSessionEnded : UIAmbitEventBase<SessionEnd> {};

} // namespace game
