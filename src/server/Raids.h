#pragma once

// A guild meets one boss a day. Which one, how hard it is and how far it is worn down follow from the guild, the day
// and the time of day, so nothing has to run between two requests. Only the members' share in it is stored.
//
// Seasons are the weeks of the challenge. What a guild has done by its last look before a season ends counts for that
// season, so no rank changes afterwards.

#include "game/protocol/RaidBodies.h"
#include "server/Call.h"

namespace server {

/// Lets the caller's guild, and those of the neighbours, catch up with the time.
void FightRaids(Call& call);

/// The season's boss; null if the tables have none.
const RaidBossTable* SeasonBoss(const Catalogue& catalogue, int64_t season);
/// Those of the last seven days, the newest first, as the caller's guild has left them.
std::vector<RaidBossData> RaidBossesOf(Call& call, const GuildData& guild);
/// Empty unless the caller's guild has met this boss.
std::optional<RaidBossData> FindRaidBoss(Call& call, int64_t bossKey);

/// Mails what the boss leaves behind for the caller, once; asked again, it answers the same. Empty if the caller has
/// had that day's gifts in another guild.
std::optional<std::vector<RewardItem>> MailRaidGifts(Call& call, const RaidBossData& boss);

/// Mails each member the prize for their guild's rank in each season that has ended, once.
void MailRaidPrizes(Call& call);

} // namespace server
