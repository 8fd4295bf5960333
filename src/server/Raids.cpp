/*
 * Derives each guild's boss from its key and the clock, and stores only the damage dealt.
 * FightRaids has CatchUp compare the damage due by now with the stored hits, and ShareDamage books
 * the difference as hits and season points. RaidBossesOf and FindRaidBoss build on those hits, so
 * a boss shows up only after a fight was booked. The draws must stay repeatable: another seed,
 * order of draws or table row changes bosses that are already being fought.
 */
#include "server/Raids.h"

#include "engine/core/Random.h"
#include "game/protocol/ChallengeSeason.h"
#include "server/Greetings.h"
#include "server/Guilds.h"
#include "server/Neighbours.h"

#include <numeric>

namespace server {
namespace {

/// A boss as the tables and the calendar have it.
struct Appearance {
    // Holds guild and day, see KeyOf; all else here follows from it and the tables.
    int64_t key = 0;
    // That of the boss's first moment, even if it stays beyond the season's end.
    int64_t season = 0;
    int64_t begin = 0;
    // When its last health is gone, which is before it would leave.
    int64_t beaten = 0;
    RaidLevelTable level;
};

/// Counted from the first season.
int64_t DayAt(int64_t now) {
    // Times before the first season count as day 0.
    return std::max<int64_t>(now - kStartChallengeModeTime, 0) / kDaySeconds;
}

int64_t KeyOf(int64_t guildId, int64_t day) {
    // Division by kDaysInRaidKeys gives the guild back, the remainder the day. A guild's days are
    // neighbouring keys, so a span of days can be read as a range.
    return guildId * kDaysInRaidKeys + day;
}

RaidLevelTable DrawLevel(const Catalogue& catalogue, Random chance) {
    const std::vector<RaidLevelTable>& levels = catalogue.raidLevels;
    const auto rate = [](int sum, const RaidLevelTable& level) { return sum + level.appearRate; };
    // The upper end is exclusive. With rates 50, 30 and 20, a draw of 60 falls to 10 and then to
    // -20, which picks the second level.
    int drawn = chance.Range(0, std::accumulate(levels.begin(), levels.end(), 0, rate));
    for (const RaidLevelTable& level : levels) {
        drawn -= level.appearRate;
        if (drawn < 0) return level;
    }
    return {};
}

/// A boss is beaten after half of its stay or more, the harder the later.
Appearance AppearanceOf(const Catalogue& catalogue, int64_t key) {
    const int64_t begin = kStartChallengeModeTime + key % kDaysInRaidKeys * kDaySeconds;
    const RaidLevelTable level = DrawLevel(catalogue, Random(static_cast<uint64_t>(key)));
    // With five levels, level 1 falls after 6/11 of its stay and level 5 after 10/11.
    const int64_t levels = std::ssize(catalogue.raidLevels);
    return {.key = key,
            .season = ChallengeSeasonAt(begin),
            .begin = begin,
            .beaten = begin + level.expire * (levels + level.lv) / (2 * levels + 1),
            .level = level};
}

int DamageAt(const Appearance& boss, int64_t now) {
    // Damage grows evenly and stops at the full health: a boss with 10000, beaten after 1000
    // seconds, has lost 2500 after 250.
    const int64_t fought = std::min(now, boss.beaten) - boss.begin;
    return static_cast<int>(boss.level.bossHP * fought / std::max<int64_t>(boss.beaten - boss.begin, 1));
}

/// All members have a hand in it, some a stronger one. Those who came after the boss win no points by it: else one
/// could win them again in a new guild each second, and push all others down in the rankings.
void ShareDamage(Call& call, const Appearance& boss, int damage, std::vector<GuildPlace> members) {
    std::erase_if(members, [&](const GuildPlace& each) { return !each.isMember || each.since >= boss.beaten; });
    const auto strengthOf = [&](const GuildPlace& member) {
        // From 2 to 5, and seeded by boss and member, so it is the same at each call and needs no
        // storing.
        return Random(static_cast<uint64_t>(boss.key + member.userKey)).Range(2, 6);
    };
    int strength = 0;
    for (const GuildPlace& member : members) strength += strengthOf(member);

    const auto winsPoints = [&](const GuildPlace& member) {
        // Who joined after the boss came may deal damage, but wins no points for it. Nor does
        // anybody once the season is over.
        return call.now < boss.season && member.since <= boss.begin;
    };
    // One member who qualifies is enough for the guild to get the whole damage. It also proves
    // that the list isn't empty, as front() requires.
    if (std::ranges::any_of(members, winsPoints))
        call.store.AddRaidPoints({.season = boss.season,
                                  .side = RaidSide::Guild,
                                  .id = members.front().guildId,
                                  .guildId = members.front().guildId,
                                  .points = damage});
    for (const GuildPlace& member : members) {
        // Dividing what is left by the strength that is left loses nothing to rounding: 100 among
        // strengths 3, 2 and 2 gives 42, 29 and 29. The last member takes the rest.
        const int share = damage * strengthOf(member) / strength;
        damage -= share;
        strength -= strengthOf(member);
        call.store.AddRaidHits({boss.key, member.userKey, share});
        if (winsPoints(member) && share > 0)
            call.store.AddRaidPoints({.season = boss.season,
                                      .side = RaidSide::Player,
                                      .id = member.userKey,
                                      .guildId = member.guildId,
                                      .points = share});
    }
}

void CatchUp(Call& call, int64_t guildId) {
    const int64_t today = DayAt(call.now);
    // Today is one of the days kept, hence the + 1.
    const int64_t first = KeyOf(guildId, today - kRaidDaysKept + 1);
    std::map<int64_t, int> dealt;
    for (const RaidHits& hits : call.store.ReadRaidHits(first, KeyOf(guildId, today)))
        dealt[hits.bossKey] += hits.damage;

    std::vector<GuildPlace> members;
    for (int64_t key = first; key <= KeyOf(guildId, today); ++key) {
        const Appearance boss = AppearanceOf(call.catalogue, key);
        // If 2500 is due and 2000 is booked, 500 is shared out. A second look at the same moment
        // finds nothing left and books nothing.
        const int damage = DamageAt(boss, call.now) - dealt[key];
        if (damage < 1) continue;
        // Read only once there is damage to share. ShareDamage gets a copy, because it strikes out
        // other members for each boss.
        if (members.empty()) members = call.store.GuildPlacesIn(guildId);
        ShareDamage(call, boss, damage, members);
    }
    // Clears this guild's days before the ones kept; the range ends short of `first`.
    call.store.DeleteRaidHits(KeyOf(guildId, 0), first - 1);
}

RaidBossData Show(Call& call, const GuildData& guild, std::span<const RaidHits> hits) {
    // The hits must not be empty and must all belong to one boss.
    const Appearance boss = AppearanceOf(call.catalogue, hits.front().bossKey);
    const RaidBossTable* kind = SeasonBoss(call.catalogue, boss.season);
    int64_t damage = 0;
    for (const RaidHits& each : hits) damage += each.damage;
    const int64_t userKey = call.account.userKey;
    // The result goes by the clock, the health by the booked hits. Whether it is rewarded is asked
    // by day, so gifts from another guild's boss of that day count too.
    return {.bossKey = boss.key,
            .season = boss.season,
            .bossId = static_cast<int16_t>(kind ? kind->bossId : 0),
            .lv = static_cast<int16_t>(boss.level.lv),
            .remainHp = std::max<int64_t>(boss.level.bossHP - damage, 0),
            .damageSum = damage,
            .expire = boss.begin + boss.level.expire,
            .summoner = guild.leaderName,
            .result = static_cast<int16_t>(call.now >= boss.beaten),
            .rewarded = call.store.RewardedRaidBoss(userKey, boss.key % kDaysInRaidKeys).has_value(),
            .part = std::ranges::count(hits, userKey, &RaidHits::userKey) > 0};
}

/// Always the same for this player and this boss.
std::vector<RewardItem> DrawGifts(const Call& call, int64_t bossKey) {
    const std::vector<RaidRewardTable>& kinds = call.catalogue.raidRewards;
    const RaidLevelTable level = AppearanceOf(call.catalogue, bossKey).level;
    // The shift comes before the xor: the player's key goes to the upper bits, and the boss's key
    // varies the lower ones.
    Random chance(static_cast<uint64_t>(bossKey ^ call.account.userKey << 32));
    std::vector<RewardItem> gifts;
    // Both ends of the level's range can be drawn. Without kinds there is nothing to pick from, so
    // the number is 0.
    for (int left = kinds.empty() ? 0 : chance.Range(level.rewardMin, level.rewardMax + 1); left > 0; --left) {
        const RaidRewardTable& drawn = kinds[static_cast<size_t>(chance.Range(0, static_cast<int>(kinds.size())))];
        const auto same = std::ranges::find(gifts, drawn.rewardId, &RewardItem::itemId);
        // An item drawn twice with a count of 3 becomes one gift of 6.
        if (same != gifts.end()) same->quantity += drawn.count;
        else gifts.push_back({.byMail = 1, .itemId = drawn.rewardId, .quantity = drawn.count});
    }
    return gifts;
}

} // namespace

void FightRaids(Call& call) {
    if (call.catalogue.raidLevels.empty()) return;
    // A set, so that a caller who has joined a neighbours' guild doesn't make it catch up twice.
    std::set<int64_t> guilds = NeighbourGuilds(call.store);
    const std::optional<GuildPlace> own = call.store.GuildPlaceOf(call.account.userKey);
    if (own && own->isMember) guilds.insert(own->guildId);
    for (const int64_t guildId : guilds) CatchUp(call, guildId);
}

const RaidBossTable* SeasonBoss(const Catalogue& catalogue, int64_t season) {
    if (catalogue.raidBosses.empty()) return nullptr;
    // The bosses take turns by week: of four, week 2801 has the one at index 1.
    return &catalogue.raidBosses[static_cast<size_t>(season / kWeekTime) % catalogue.raidBosses.size()];
}

std::vector<RaidBossData> RaidBossesOf(Call& call, const GuildData& guild) {
    const int64_t today = KeyOf(guild.id, DayAt(call.now));
    const std::vector<RaidHits> hits = call.store.ReadRaidHits(today - kRaidDaysKept + 1, today);
    std::vector<RaidBossData> bosses;
    // Relies on hits that come sorted by boss key. Each run of equal keys is one boss, and putting
    // it in front turns the order to newest first.
    for (auto first = hits.begin(); first != hits.end();) {
        const auto isAnother = [&](const RaidHits& each) { return each.bossKey != first->bossKey; };
        const auto last = std::find_if(first, hits.end(), isAnother);
        bosses.insert(bosses.begin(), Show(call, guild, {first, last}));
        first = last;
    }
    return bosses;
}

std::optional<RaidBossData> FindRaidBoss(Call& call, int64_t bossKey) {
    // The key names the guild, so a boss of a guild that the caller isn't in yields nothing.
    const std::optional<GuildData> guild = JoinedGuild(call, bossKey / kDaysInRaidKeys);
    const std::vector<RaidHits> hits = guild ? call.store.ReadRaidHits(bossKey, bossKey) : std::vector<RaidHits>();
    return hits.empty() ? std::nullopt : std::optional(Show(call, *guild, hits));
}

std::optional<std::vector<RewardItem>> MailRaidGifts(Call& call, const RaidBossData& boss) {
    const int64_t userKey = call.account.userKey;
    const int64_t day = boss.bossKey % kDaysInRaidKeys;
    std::vector<RewardItem> gifts = DrawGifts(call, boss.bossKey);
    // The day has been rewarded: for the same boss the repeated draw gives the same list, with no
    // new letters.
    if (const std::optional<int64_t> rewarded = call.store.RewardedRaidBoss(userKey, day))
        return rewarded == boss.bossKey ? std::optional(std::move(gifts)) : std::nullopt;

    // Noted before the letters go out, so a repeated request ends in the branch above.
    call.store.RewardRaidBoss(userKey, day, boss.bossKey);
    for (const RewardItem& gift : gifts)
        MailGift(call, call.catalogue.settings.raidGiftTitle, gift.itemId, gift.quantity);
    return gifts;
}

void MailRaidPrizes(Call& call) {
    for (const RaidScore& score : call.store.TakeUnpaidRaids(call.account.userKey, call.now)) {
        // The guild is the one noted with the score, whichever the player is in by now. A rank
        // without a row gets no prize.
        const int rank = call.store.RaidRankOf(score.season, RaidSide::Guild, score.guildId);
        if (const RaidRankingRewardTable* prize = FindRow(call.catalogue.raidPrizes, rank))
            MailGift(call, call.catalogue.settings.raidPrizeTitle, prize->rewardId, prize->rewardCount);
    }
}

} // namespace server
