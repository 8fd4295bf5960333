#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/MailBodies.h"

namespace game {

/// With success the saved mailbox is the server's.
Sent RequestMailList(Response<RSMailListPacketBody> callback);
/// The saved mailbox stays as it is, and the player sees nothing of it, even if it fails.
Sent RequestMailsInSilence(Response<RSMailListPacketBody> callback);

/// With success the goods are in the save, and the answer's `rewardItems` lists them. Mails that have left the saved
/// mailbox by the request's turn are left out. It is `Dropped` without mails, and while the server's time is unknown.
Sent RequestMailOpen(std::vector<Mail> mails, Response<RSMailOpenPacketBody> callback);
/// The same for mails that the game opens by itself: the player sees nothing of it if it fails.
Sent RequestMailOpenInSilence(std::vector<Mail> mails, Response<RSMailOpenPacketBody> callback);

} // namespace game
