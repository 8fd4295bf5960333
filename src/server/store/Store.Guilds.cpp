/*
 * Stores guilds, the places of members and applicants, and the guilds' chat. A guild is a
 * MessagePack record beside columns for its id, its name in lower case and its number of members.
 * Changes of places recount that number without touching the record, so reading takes it from the
 * column. The leader's name is filled in from the card when a guild is read.
 */
#include "server/store/Store.h"
#include "engine/core/MessagePack.h"
#include "engine/text/Unicode.h"

namespace server {
namespace {

constexpr int64_t kLinesKept = 200;

GuildData GuildIn(const Database::Row& row) {
    // An unreadable record gives a default guild with its id and count, not a failure. The columns
    // overrule the record: the id wasn't known when AddGuild encoded it, and the count changes
    // without a new record.
    const Result<GuildData> stored = FromMessagePack<GuildData>(row.Bytes(2));
    GuildData guild = stored ? *stored : GuildData();
    guild.id = row.Number(0);
    guild.memberCnt = static_cast<int16_t>(row.Number(1));
    return guild;
}

GuildPlace PlaceIn(const Database::Row& row) {
    return {row.Number(0), row.Number(1), row.Number(2) != 0, row.Number(3)};
}

/// The leader's name is that on their card, and stays nowhere else.
std::string RecordOf(GuildData guild) {
    // The parameter is a copy, so the caller's guild keeps the name.
    guild.leaderName.clear();
    return ToMessagePack(guild);
}

} // namespace

// The guild starts with 0 members, even if it has a leader. The count rises when SetGuildPlace
// stores their place.
int64_t Store::AddGuild(const GuildData& guild) {
    return mDatabase
        .Number("INSERT INTO guilds (name, members, record) VALUES (?, 0, ?) RETURNING id",
                {ToLower(guild.name), Blob{RecordOf(guild)}})
        .value_or(0);
}

// Leaves the count of members alone, whatever the given guild says. Only CountMembers changes it.
void Store::WriteGuild(const GuildData& guild) {
    mDatabase.Run("UPDATE guilds SET name = ?, record = ? WHERE id = ?",
                  {ToLower(guild.name), Blob{RecordOf(guild)}, guild.id});
}

void Store::RemoveGuild(int64_t id) {
    mDatabase.Run("DELETE FROM guilds WHERE id = ?", {id});
    mDatabase.Run("DELETE FROM guildPlaces WHERE guildId = ?", {id});
    mDatabase.Run("DELETE FROM guildLines WHERE guildId = ?", {id});
    // The range covers all days of this guild: for id 12 it is 1,200,000 to 1,299,999, and guild
    // 13 begins right after it.
    DeleteRaidHits(id * kDaysInRaidKeys, (id + 1) * kDaysInRaidKeys - 1);
}

std::optional<GuildData> Store::ReadGuild(int64_t id) {
    std::optional<GuildData> guild;
    mDatabase.Run("SELECT id, members, record FROM guilds WHERE id = ?", {id},
                  [&](const Database::Row& row) { guild = GuildIn(row); });
    if (!guild) return std::nullopt;
    // If the leader has no readable card, the name stays empty, as it was stored.
    if (const std::optional<PlayerCard> leader = ReadCard(guild->leader)) guild->leaderName = leader->name;
    return guild;
}

std::optional<int64_t> Store::FindGuild(std::string_view name) {
    return mDatabase.Number("SELECT id FROM guilds WHERE name = ?", {ToLower(name)});
}

std::vector<int64_t> Store::GuildsWithRoom(int memberLimit, int count) {
    std::vector<int64_t> ids;
    // The first half gives the fullest guilds that still have room. The second looks at the newest
    // `count` guilds and only then drops the full ones, so it never searches further back. UNION
    // removes guilds found by both: a `count` of 10 gives at most 20 ids.
    mDatabase.Run("SELECT id FROM (SELECT id FROM guilds WHERE members < ?1 ORDER BY members DESC LIMIT ?2) "
                  "UNION SELECT id FROM (SELECT id, members FROM guilds ORDER BY id DESC LIMIT ?2) WHERE members < ?1",
                  {int64_t{memberLimit}, int64_t{count}},
                  [&](const Database::Row& row) { ids.push_back(row.Number(0)); });
    return ids;
}

std::optional<GuildPlace> Store::GuildPlaceOf(int64_t userKey) {
    std::optional<GuildPlace> place;
    mDatabase.Run("SELECT * FROM guildPlaces WHERE userKey = ?", {userKey},
                  [&](const Database::Row& row) { place = PlaceIn(row); });
    return place;
}

std::vector<GuildPlace> Store::GuildPlacesIn(int64_t guildId) {
    std::vector<GuildPlace> places;
    // Members come before applicants, and within each group those who have waited or stayed
    // longest come first.
    mDatabase.Run("SELECT * FROM guildPlaces WHERE guildId = ? ORDER BY isMember DESC, since, userKey", {guildId},
                  [&](const Database::Row& row) { places.push_back(PlaceIn(row)); });
    return places;
}

void Store::SetGuildPlace(const GuildPlace& place) {
    mDatabase.Run("REPLACE INTO guildPlaces VALUES (?, ?, ?, ?)",
                  {place.userKey, place.guildId, int64_t{place.isMember}, place.since});
    // Must follow the write, since it counts the stored rows. Only this guild is recounted, so a
    // member of another one has to leave it through RemoveGuildPlace first.
    CountMembers(place.guildId);
}

// The row is found by the player alone. The guild's id serves just for the recount, so it must be
// that of the stored place.
void Store::RemoveGuildPlace(const GuildPlace& place) {
    mDatabase.Run("DELETE FROM guildPlaces WHERE userKey = ?", {place.userKey});
    CountMembers(place.guildId);
}

// Counts anew instead of adding or subtracting one, so storing the same place twice changes
// nothing. Applicants aren't counted.
void Store::CountMembers(int64_t guildId) {
    mDatabase.Run("UPDATE guilds SET members = (SELECT COUNT(*) FROM guildPlaces WHERE guildId = ?1 AND isMember) "
                  "WHERE id = ?1",
                  {guildId});
}

void Store::AddGuildLine(int64_t guildId, const GuildChatData& line) {
    mDatabase.Run("INSERT INTO guildLines (guildId, userKey, time, record) VALUES (?, ?, ?, ?)",
                  {guildId, line.userKey, line.time, Blob{ToMessagePack(line)}});
    // The subquery finds the 201st newest line, and that one goes with all older ones, leaving
    // 200. With fewer lines it yields NULL, which no id matches, so nothing is deleted.
    mDatabase.Run("DELETE FROM guildLines WHERE guildId = ?1 AND id <= "
                  "(SELECT id FROM guildLines WHERE guildId = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
                  {guildId, kLinesKept});
}

std::vector<GuildChatData> Store::GuildLines(int64_t guildId) {
    std::vector<GuildChatData> lines;
    mDatabase.Run("SELECT record FROM guildLines WHERE guildId = ? ORDER BY id", {guildId},
                  [&](const Database::Row& row) {
                      if (Result<GuildChatData> line = FromMessagePack<GuildChatData>(row.Bytes(0)))
                          lines.push_back(std::move(*line));
                  });
    return lines;
}

// Marks a request for a heart as answered and returns it. A second answer finds `send` set and
// gets nullopt, so each request is answered once.
std::optional<GuildChatData> Store::AnswerHeartRequest(int64_t guildId, int64_t userKey, int64_t time) {
    std::optional<GuildChatData> found;
    int64_t id = 0;
    mDatabase.Run("SELECT id, record FROM guildLines WHERE guildId = ? AND userKey = ? AND time = ?",
                  {guildId, userKey, time}, [&](const Database::Row& row) {
                      Result<GuildChatData> line = FromMessagePack<GuildChatData>(row.Bytes(1));
                      // Other kinds of lines may have the same sender and second. They are passed
                      // over, as are unreadable ones.
                      if (!line || GuildChatType{line->type} != GuildChatType::HEART || line->send) return;
                      id = row.Number(0);
                      found = std::move(*line);
                  });
    if (!found) return std::nullopt;
    found->send = true;
    mDatabase.Run("UPDATE guildLines SET record = ? WHERE id = ?", {Blob{ToMessagePack(*found)}, id});
    return found;
}

} // namespace server
