/*
 * Keeps what raids leave behind: damage per boss and player, points per season and side, and the
 * boss rewarded on a day. Points are stored negated as a place, so an ascending walk of the index
 * meets the best first; ScoreIn and RaidPointsOf turn the sign back. Scores grow by upserts, and
 * the two Take methods set a flag and return the rows in one statement, so that a score is handed
 * out once for its reward and once for its telling.
 */
#include "server/store/Store.h"

namespace server {
namespace {

// Reads columns by position, so each query that uses it must select season, side, id, guildId and
// place in this order. A place of -120 becomes 120 points.
RaidScore ScoreIn(const Database::Row& row) {
    return {.season = row.Number(0),
            .side = RaidSide{static_cast<int>(row.Number(1))},
            .id = row.Number(2),
            .guildId = row.Number(3),
            .points = static_cast<int>(-row.Number(4))};
}

} // namespace

void Store::AddRaidHits(const RaidHits& hits) {
    // The key is boss and player, so hits of 300 and then 200 leave one row with 500.
    mDatabase.Run("INSERT INTO raidHits VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET damage = damage + excluded.damage",
                  {hits.bossKey, hits.userKey, hits.damage});
}

std::vector<RaidHits> Store::ReadRaidHits(int64_t firstBoss, int64_t lastBoss) {
    std::vector<RaidHits> hits;
    // Both ends of the range count. Equal damage falls back to userKey, which keeps the order the
    // same on each read.
    mDatabase.Run("SELECT bossKey, userKey, damage FROM raidHits WHERE bossKey BETWEEN ? AND ? "
                  "ORDER BY bossKey, damage DESC, userKey",
                  {firstBoss, lastBoss}, [&](const Database::Row& row) {
                      hits.push_back({row.Number(0), row.Number(1), static_cast<int>(row.Number(2))});
                  });
    return hits;
}

void Store::DeleteRaidHits(int64_t firstBoss, int64_t lastBoss) {
    mDatabase.Run("DELETE FROM raidHits WHERE bossKey BETWEEN ? AND ?", {firstBoss, lastBoss});
}

void Store::AddRaidPoints(const RaidScore& score) {
    // A place of -50 that gains 30 points becomes -80. The guild is the latest one, while isPaid
    // and isTold stay as they were, so later points don't reopen a paid score.
    constexpr Sql kAdd = "INSERT INTO raidScores VALUES (?, ?, ?, ?, ?, FALSE, FALSE) ON CONFLICT DO UPDATE SET "
                         "place = place + excluded.place, guildId = excluded.guildId";
    mDatabase.Run(kAdd, {score.season, static_cast<int64_t>(score.side), score.id, score.guildId, -score.points});
}

int Store::RaidPointsOf(int64_t season, RaidSide side, int64_t id) {
    constexpr Sql kPlace = "SELECT place FROM raidScores WHERE id = ? AND side = ? AND season = ?";
    return static_cast<int>(-mDatabase.Number(kPlace, {id, static_cast<int64_t>(side), season}).value_or(0));
}

int Store::RaidRankOf(int64_t season, RaidSide side, int64_t id) {
    constexpr Sql kAhead = "SELECT COUNT(*) FROM (SELECT 1 FROM raidScores WHERE season = ? AND side = ? "
                           "AND (place, id) < (?, ?) LIMIT ?)";
    const int points = RaidPointsOf(season, side, id);
    // No row and no points look alike here, and both mean rank 0, which is no rank.
    if (points == 0) return 0;
    // Counts at most kLastRank - 1 rows ahead, so whoever is further down gets kLastRank without a
    // walk through the rest.
    const auto ahead = mDatabase.Number(kAhead, {season, static_cast<int64_t>(side), -points, id, kLastRank - 1});
    return static_cast<int>(ahead.value_or(0)) + 1;
}

std::vector<RaidScore> Store::BestInRaids(int64_t season, RaidSide side, int count) {
    std::vector<RaidScore> best;
    mDatabase.Run("SELECT season, side, id, guildId, place FROM raidScores WHERE season = ? AND side = ? "
                  "ORDER BY place, id LIMIT ?",
                  {season, static_cast<int64_t>(side), count},
                  [&](const Database::Row& row) { best.push_back(ScoreIn(row)); });
    return best;
}

std::vector<RaidScore> Store::TakeUnpaidRaids(int64_t userKey, int64_t now) {
    constexpr Sql kTake =
        "UPDATE raidScores SET isPaid = TRUE WHERE id = ? AND side = ? AND season <= ? AND NOT isPaid "
        "RETURNING season, side, id, guildId, place";
    std::vector<RaidScore> scores;
    // Seasons are compared with the time itself: those numbered later than now stay unpaid.
    mDatabase.Run(kTake, {userKey, static_cast<int64_t>(RaidSide::Player), now},
                  [&](const Database::Row& row) { scores.push_back(ScoreIn(row)); });
    return scores;
}

std::optional<RaidScore> Store::TakeUntoldRaid(int64_t userKey, int64_t season) {
    constexpr Sql kTake = "UPDATE raidScores SET isTold = TRUE WHERE id = ? AND side = ? AND season = ? AND NOT isTold "
                          "RETURNING season, side, id, guildId, place";
    std::optional<RaidScore> score;
    mDatabase.Run(kTake, {userKey, static_cast<int64_t>(RaidSide::Player), season},
                  [&](const Database::Row& row) { score = ScoreIn(row); });
    return score;
}

std::optional<int64_t> Store::RewardedRaidBoss(int64_t userKey, int64_t day) {
    return mDatabase.Number("SELECT bossKey FROM raidRewards WHERE userKey = ? AND day = ?", {userKey, day});
}

void Store::RewardRaidBoss(int64_t userKey, int64_t day, int64_t bossKey) {
    // With 3 days kept, day 100 deletes up to 97 and leaves 98 and 99. The insert below has no
    // conflict clause, so the day must not have a reward yet.
    mDatabase.Run("DELETE FROM raidRewards WHERE userKey = ? AND day <= ?", {userKey, day - kRaidDaysKept});
    mDatabase.Run("INSERT INTO raidRewards VALUES (?, ?, ?)", {userKey, day, bossKey});
}

void Store::LeaveRaids(int64_t userKey) {
    mDatabase.Run("DELETE FROM raidRewards WHERE userKey = ?", {userKey});
    // The side matters, since an id of another side may equal this userKey.
    mDatabase.Run("DELETE FROM raidScores WHERE id = ? AND side = ?",
                  {userKey, static_cast<int64_t>(RaidSide::Player)});
}

} // namespace server
