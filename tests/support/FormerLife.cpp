/*
 * Writes the folder that preserves what a version of the game has stored and sent. One function
 * copies a finished player's files and shrinks the database copy, one listens to a running server
 * and keeps the first frame of each kind, and one lists the fields of the records by walking the
 * type information. KeepPlayer empties the folder first, so it has to run before the other two.
 */
#include "support/FormerLife.h"

#include "engine/core/TypeInfo.h"
#include "server/Endpoint.h"
#include "server/LocalServer.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace game::FormerLife {
namespace {

namespace fs = std::filesystem;

void Write(const Path& file, std::string_view text) {
    const Result<> written = WriteFile(file, text);
    // A failed assertion leaves only this function; the caller goes on, though the test has
    // failed.
    ASSERT_TRUE(written) << written.Reason();
}

/// Most of it are logs, which only analysts read, and pages that are nearly empty.
void Shrink(const Path& database) {
    // The order matters: SQLite can't change the page size in WAL mode, and the new size takes
    // effect only when VACUUM rewrites the file.
    constexpr server::Sql kShrink =
        "DELETE FROM reports; PRAGMA journal_mode = DELETE; PRAGMA page_size = 512; VACUUM;";
    const auto shrunk = server::Database::Open(database, kShrink, server::Damaged::Refused);
    ASSERT_TRUE(shrunk) << shrunk.Reason();
}

/// Adds the record, and all that it holds.
void AddRecord(const TypeInfo& type, std::map<std::string_view, std::vector<std::string_view>>& records) {
    // The name is entered before the fields are followed, so a record that contains itself ends
    // the recursion here.
    if (!records.emplace(type.name, type.FieldNames()).second) return;
    for (const Field& field : type.fields) {
        const ValueType* value = field.type;
        while (value->element) value = value->element;
        if (value->kind == ValueKind::Record) AddRecord(value->record(), records);
    }
}

} // namespace

void KeepPlayer(const Path& life, const Path& player, std::string_view options, std::string_view goods) {
    fs::remove_all(life);
    fs::create_directories(life / "player");
    for (const char* name : {"preferences.txt", "local", "server"})
        fs::copy(player / name, life / "player" / name, fs::copy_options::recursive);
    Shrink(life / "player/server/players.db");
    Write(life / "moment.txt", fmt::format("{}\n{}\n", options, goods));
}

void KeepRequests(const Path& life, server::LocalServer& server) {
    using Passage = server::LocalServer::Passage;
    // Owns its state and a copy of the path, since it is called long after this function has
    // returned.
    const auto keep = [life, kinds = std::set<std::string>(),
                       frames = std::string()](const Passage& passage) mutable -> server::LocalServer::Fault {
        if (passage.way != Passage::Way::ToServer || !kinds.emplace(passage.event).second) return {};
        frames += fmt::format("{}\n", passage.frame);
        // Writes all frames anew for each new kind, so the file is complete whenever the game
        // stops.
        Write(life / "requests.txt", frames);
        return {};
    };
    server.SetFaults(keep);
}

void KeepRecords(const Path& life) {
    std::map<std::string_view, std::vector<std::string_view>> records;
    for (const std::string_view name : TypeNames()) {
        const server::Endpoint* endpoint = server::Endpoint::Find(name);
        if (!endpoint) continue;
        AddRecord(*FindType(name), records);
        AddRecord(*FindType(endpoint->answerName), records);
    }
    for (const char* name :
         {"PacketBase", "RSPacketBase", "RSConnected", "RSKickPacket", "DomainInfo", "BundleManifest", "GameTableFile",
          "GamePlayFile", "GameLogFile", "Account", "PlayerCard", "GuildData"})
        AddRecord(*FindType(name), records);

    std::string text;
    // The map is sorted by name, so the file doesn't depend on the order in which types are
    // listed.
    for (const auto& [name, fields] : records) text += fmt::format("{}: {}\n", name, fmt::join(fields, " "));
    Write(life / "records.txt", text);
}

} // namespace game::FormerLife
