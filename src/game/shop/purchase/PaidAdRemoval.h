#pragma once

#include "game/protocol/MailBodies.h"

namespace game {

// "No ads" may come days after it was bought, once a parent has allowed it. Nobody looks for a letter then, and ads
// would go on. So the game opens it by itself, and tells the player.

/// Asks the server in silence whether there is one. If that fails, the next look for new mails finds it.
void LookForPaidAdRemoval();
/// Opens those among `mailbox`.
void OpenPaidAdRemoval(const std::vector<Mail>& mailbox);

} // namespace game
