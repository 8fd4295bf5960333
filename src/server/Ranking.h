#pragma once

// The weekly challenge's ranking, by the trophies that players upload.

#include "server/Call.h"

namespace server {

/// The player's trophies of this week take their place. Those of a week that is over come too late.
void RankTrophies(Call& call, const AllTabs& tabs);

/// Mails the prize of each week that has ended with `call.account` in its ranking, once.
void MailRankingPrizes(Call& call);

} // namespace server
