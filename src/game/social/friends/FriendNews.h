#pragma once

namespace game {

/// Asks the server in silence for invitations, new friends and hearts, and lights the lobby's badge if one has come
/// since the player last looked. Without a session, before friends open, and soon after the last time, it does nothing.
void LookForFriendNews();

} // namespace game
