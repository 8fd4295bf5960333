/*
 * Ranks the players of a season by one number, the place, which is smaller for more trophies and,
 * among equals, for an earlier time. RankPlayer writes it, and the readers order by place and then
 * userKey, so no two players share a rank. RankOf counts the rows ahead, while Ranking and
 * RankingAround choose a range and let ReadRanking number it.
 */
#include "server/store/Store.h"

namespace server {
namespace {

/// More than a season has seconds, so that one more trophy outweighs any head start.
constexpr int64_t kWeightOfTrophy = 10'000'000;
// Takes userKey before season, the other way round than the ranking queries below.
constexpr Sql kPlace = "SELECT place FROM challengers WHERE userKey = ? AND season = ?";

} // namespace

void Store::RankPlayer(int64_t season, int64_t userKey, const RankData& player, int64_t now) {
    // Unqualified columns are the row's old values. With the same trophies the old place stays, so
    // a new avatar or name doesn't cost the player the earlier time; any other count, also a lower
    // one, brings a new place.
    constexpr Sql kRank = R"(
        INSERT INTO challengers VALUES (?, ?, ?, ?, ?, ?, FALSE) ON CONFLICT DO UPDATE SET
            place = CASE WHEN trophies = excluded.trophies THEN place ELSE excluded.place END,
            trophies = excluded.trophies, avatar = excluded.avatar, name = excluded.name)";
    // 30 trophies at 500 seconds give -299,999,500, and 31 at 900,000 seconds give -309,100,000,
    // which is smaller and so ahead.
    const int64_t place = (now - season) - player.trophy * kWeightOfTrophy;
    mDatabase.Run(kRank, {userKey, season, place, player.trophy, player.avatar, player.name});
}

int Store::RankOf(int64_t season, int64_t userKey) {
    constexpr Sql kAhead =
        "SELECT COUNT(*) FROM (SELECT 1 FROM challengers WHERE season = ? AND (place, userKey) < (?, ?) LIMIT ?)";
    const std::optional<int64_t> place = mDatabase.Number(kPlace, {userKey, season});
    if (!place) return 0;
    return static_cast<int>(mDatabase.Number(kAhead, {season, *place, userKey, kLastRank - 1}).value_or(0)) + 1;
}

std::vector<RankData> Store::Ranking(int64_t season, int count) {
    constexpr Sql kBest =
        "SELECT trophies, avatar, name FROM challengers WHERE season = ? ORDER BY place, userKey LIMIT ?";
    return ReadRanking(1, [&](const auto& eachRow) { mDatabase.Run(kBest, {season, count}, eachRow); });
}

std::vector<RankData> Store::RankingAround(int64_t season, int64_t userKey, int countEachWay) {
    // Walks upwards from the player, so the last row read is the highest one to show.
    constexpr Sql kFirst = "SELECT place, userKey FROM challengers WHERE season = ? AND (place, userKey) <= (?, ?) "
                           "ORDER BY place DESC, userKey DESC LIMIT ?";
    constexpr Sql kFrom =
        "SELECT trophies, avatar, name FROM challengers WHERE season = ? AND (place, userKey) >= (?, ?) "
        "ORDER BY place, userKey LIMIT ?";
    const std::optional<int64_t> place = mDatabase.Number(kPlace, {userKey, season});
    if (!place) return {};
    // Starts at -1 because the query also returns the player's own row. For the second of a season
    // and countEachWay 3, two rows come, above ends as 1, and the list starts at rank 2 - 1 = 1
    // with up to 1 + 1 + 3 = 5 rows.
    int above = -1;
    std::pair<int64_t, int64_t> first;
    mDatabase.Run(kFirst, {season, *place, userKey, countEachWay + 1}, [&](const Database::Row& row) {
        first = {row.Number(0), row.Number(1)};
        ++above;
    });
    return ReadRanking(RankOf(season, userKey) - above, [&](const auto& eachRow) {
        mDatabase.Run(kFrom, {season, first.first, first.second, above + 1 + countEachWay}, eachRow);
    });
}

std::vector<RankData> Store::ReadRanking(int firstRank, const std::function<void(const RowReader& eachRow)>& query) {
    std::vector<RankData> players;
    query([&](const Database::Row& row) {
        // The rank comes from the size before the push, so the first row gets firstRank. Queries
        // must select trophies, avatar and name in this order.
        players.push_back({.rank = firstRank + static_cast<int>(players.size()),
                           .trophy = static_cast<int>(row.Number(0)),
                           .avatar = static_cast<int>(row.Number(1)),
                           .name = std::string(row.Bytes(2))});
    });
    return players;
}

std::vector<int64_t> Store::TakeUnpaidSeasons(int64_t userKey, int64_t now) {
    constexpr Sql kTake =
        "UPDATE challengers SET isPaid = TRUE WHERE userKey = ? AND season <= ? AND NOT isPaid RETURNING season";
    // The update marks and returns the seasons at once, so a second call doesn't return them
    // again.
    std::vector<int64_t> seasons;
    mDatabase.Run(kTake, {userKey, now}, [&](const Database::Row& row) { seasons.push_back(row.Number(0)); });
    return seasons;
}

void Store::LeaveRankings(int64_t userKey) {
    mDatabase.Run("DELETE FROM challengers WHERE userKey = ?", {userKey});
}

} // namespace server
