#pragma once

// What a login brings: the timed events, the notices and the gifts.

#include "server/Call.h"

namespace server {

/// This week's and those of the next three, so never two of one kind.
std::vector<EventMasterData> AnnouncedEvents(const Catalogue& catalogue, int64_t now);

/// Those that have not ended.
std::vector<BannerData> AnnouncedNotices(const Catalogue& catalogue, int64_t now);

/// Null for a player who was not away long enough.
const ReturnGiftTable* ReturnGiftAfter(const Catalogue& catalogue, int64_t secondsAway);

/// Puts goods into the mailbox of `call.account`. A title may name a number.
Mail MailGift(Call& call, int title, int itemId, int quantity, int numberInTitle = 0);

} // namespace server
