#pragma once

namespace game {

/// Asks the server in silence for the mails, and lights the badge if one has come since the player last looked into the
/// mailbox. Without a session, and soon after the last time, it does nothing.
void LookForNewMails();

} // namespace game
