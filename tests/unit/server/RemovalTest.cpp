/*
 * Checks that removing a player wipes each trace of her from the server's files while the others
 * keep their game. PlayAMonth() first spreads her key, names, words and device over the tables,
 * also through what other players send. With the server closed, Tables() then looks for these
 * traces row by row through SQLite, and TracesInFiles() in the raw bytes, where deleted rows may
 * linger. The removal itself runs as the real program, which refuses while a server is using the
 * folder.
 */
#include "game/frame/Encodings.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/PlayerLine.h"
#include "game/protocol/RaidBodies.h"
#include "support/ChildProgram.h"
#include "unit/server/ServerTest.h"

#include <sqlite3.h>

namespace server {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// As a number stands in SQLite's columns, and at the end of one in MessagePack.
std::string BytesOf(int64_t number) {
    // The highest byte comes first, without leading zeros: 300 first gives 2c, then 01 is put
    // before it. Zero would give an empty string, which is found in any text, so a key must be
    // positive.
    std::string bytes;
    for (; number > 0; number >>= 8) bytes.insert(bytes.begin(), static_cast<char>(number));
    return bytes;
}

/// As SQLite writes the number of a row.
std::string RowKeyOf(int64_t number) {
    // Seven bits to a byte, the highest first, and all but the last byte marked with 0x80. The
    // length is fixed at four bytes, which fits keys from 2^21 up to 2^28 - 1; for smaller ones
    // SQLite writes fewer bytes, and the search would miss them.
    std::string bytes;
    for (int shift = 21; shift > 0; shift -= 7) bytes += static_cast<char>(0x80 | (number >> shift & 0x7f));
    return bytes + static_cast<char>(number & 0x7f);
}

/// Ann will have left something of hers wherever a player can.
class RemovalTest : public ServerTest {
protected:
    // Bob and Dora are logged in here and not by initialisers, because the server on this data
    // folder has to be open first.
    RemovalTest() {
        OpenServer();
        LogIn(ann);
        bob = LoggedIn("bob-device");
        dora = LoggedIn("dora-device");
        key = KeyOf(ann);
        // Her key in each form in which it may be stored, her name as written and in lower case,
        // the start of her address, her words, and the keyed hash of her device.
        traces = {BytesOf(key),   RowKeyOf(key), std::to_string(key), "quillfeather",
                  "Quillfeather", "quill@",      "her own words",     GetHmacSHA256(ann.udid, "device")};
    }

    static int64_t KeyOf(const WirePlayer& player) { return player.envelope.userKey; }

    void OpenServer() {
        server = *LocalServer::Make(
            {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [this] { return now * 1000; }});
        // Content is loaded anew with each server, so this has to be set again after each opening.
        server->Content().contents.teamStart = 0;
    }
    void CloseServer() {
        // Each link holds the server, so it would live on and keep its files open if one of them
        // were left.
        for (WirePlayer* player : {&ann, &bob, &dora}) player->link.reset();
        server.reset();
    }

    // The type of the answer must be named, that of the request follows from the argument. A
    // failure shows which request it was.
    template <class Body, class Request> static void Do(WirePlayer& player, const Request& request) {
        EXPECT_EQ(player.Ask<Body>(request).code, NONE) << Request::kApi;
    }
    void Befriend(WirePlayer& player) {
        Do<RSFriendRequestPacketBody>(player, RQFriendRequestPacketBody{std::to_string(key), "0"});
        Do<RSBFriendApprovePacketBody>(ann, RQBFriendApprovePacketBody{std::to_string(KeyOf(player)), 1});
    }
    void SendHearts() { Do<RSBFriendHeartSendPacketBody>(ann, RQBFriendHeartSendPacketBody{"0"}); }
    // The help names the asker and the time of the message. Both happen at the same now, so the
    // helper needs no look at the chat.
    void HelpWithHeart(WirePlayer& asker, WirePlayer& helper) {
        const auto heart = static_cast<int16_t>(GuildChatType::HEART);
        Do<RSGuildChatSendPacketBody>(asker, RQGuildChatSendPacketBody{.id = attic, .type = heart});
        Do<RSGuildHeartHelpPacketBody>(helper, RQGuildHeartHelpPacketBody{attic, KeyOf(asker), now});
    }

    void PlayAMonth() {
        Do<RSGuildCreatePacketBody>(ann, RQGuildCreatePacketBody{.name = "The Attic"});
        // Known only once the guild is founded; the requests below need it.
        attic = server->Stored().GuildPlaceOf(key)->guildId;
        Do<RSGuildRequestPacketBody>(bob, RQGuildRequestPacketBody{.id = attic});
        HelpWithHeart(ann, bob);
        Do<RSUserNameChangePacketBody>(ann, RQBUserNameChangePacketBody{"Quillfeather"});
        now += kDay;
        HelpWithHeart(ann, bob);
        HelpWithHeart(bob, ann);
        Do<RSGuildChatSendPacketBody>(ann, RQGuildChatSendPacketBody{attic, "her own words", 1});

        Befriend(bob);
        Befriend(dora);
        SendHearts();
        // Dora is dropped and asks again, which leaves an open request beside the friendship with
        // Bob.
        Do<RSBFriendDeletePacketBody>(ann, RQBFriendDeletePacketBody{{std::to_string(KeyOf(dora))}});
        Do<RSFriendRequestPacketBody>(dora, RQFriendRequestPacketBody{std::to_string(key), "0"});
        EXPECT_EQ(Link(ann, "quill@loft.test").code, NONE);
        Do<RSCustomerSatisfactionBody>(ann, RQCustomerSatisfactionBody{1, "her own words", "quill@loft.test"});
        // A letter from someone who isn't logged in, sent over Bob's link but with Ann's key in
        // its text.
        bob.SendBare(RQCustomerSatisfactionGuestBody{.request = "I can't log in\n" + PlayerLine(key)});
        EXPECT_EQ(bob.Receive<RSCustomerSatisfactionGuestBody>().code, NONE);
        Do<RSLogsUploadPacket>(ann, RQLogsUploadPacket());
        // Her key now also stands in what Bob has uploaded.
        Do<RSLogsUploadPacket>(bob, RQLogsUploadPacket{.savefailLogs = {{.userKey = std::to_string(key)}}});
        EXPECT_EQ(Upload(ann, {.user = UserTabData{.tutorials = "her own words"},
                               .challenge = ChallengeTapData{.trophy = 3, .season = ChallengeSeasonAt(now)}}),
                  NONE);
        // These two go straight into the store, without a request.
        server->Stored().AddPurchase(key, Order(), {102, now});
        server->Stored().SetProductionEnd(key, 1, now);
        now += 3 * kDay;
        SendHearts();
        // Only beaten bosses are asked for; the one still being fought would be refused.
        for (const RaidBossData& boss : ann.Ask<RSRaidListPacketBody>(RQRaidListPacketBody()).body.raidbosss)
            if (boss.result == 1) Do<RSRaidRewardPacketBody>(ann, RQRaidRewardPacketBody{.bossKey = boss.bossKey});
    }

    // The key is part of the order's number. After the removal it may stand nowhere as text, and
    // still IsBooked() must know the order.
    std::string Order() const { return fmt::format("stand-in.{}.1", key); }

    bool HasTrace(std::string_view bytes) const {
        return std::ranges::any_of(traces, [&](const std::string& trace) { return bytes.find(trace) != bytes.npos; });
    }
    /// What SQLite doesn't wipe, it leaves lying in the file.
    void DeleteHerMailsCarelessly() {
        sqlite3* file = nullptr;
        EXPECT_EQ(sqlite3_open((data / "players.db").c_str(), &file), SQLITE_OK);
        const std::string deletion =
            fmt::format("PRAGMA secure_delete = OFF; DELETE FROM mails WHERE userKey = {}", key);
        EXPECT_EQ(sqlite3_exec(file, deletion.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(file);
    }
    /// Those with a trace of her in any row, and then those without.
    std::pair<std::set<std::string>, std::set<std::string>> Tables() {
        std::pair<std::set<std::string>, std::set<std::string>> tables;
        sqlite3* file = nullptr;
        EXPECT_EQ(sqlite3_open((data / "players.db").c_str(), &file), SQLITE_OK);
        // Calls itself in effect: while the names of the tables are being read, a second statement
        // on the same connection goes through each table's rows.
        const auto eachRow = [&](const std::string& query, const std::function<void(sqlite3_stmt*)>& read) {
            sqlite3_stmt* rows = nullptr;
            EXPECT_EQ(sqlite3_prepare_v2(file, query.c_str(), -1, &rows, nullptr), SQLITE_OK);
            while (sqlite3_step(rows) == SQLITE_ROW) read(rows);
            sqlite3_finalize(rows);
        };
        const auto textOf = [](sqlite3_stmt* row, int column) {
            // SQLite turns a number into its decimal digits when asked for a blob, so a key in a
            // number column is found as text. The length is asked for afterwards, as this
            // conversion sets it.
            const auto* bytes = static_cast<const char*>(sqlite3_column_blob(row, column));
            return std::string(bytes, static_cast<size_t>(sqlite3_column_bytes(row, column)));
        };
        eachRow("SELECT name FROM sqlite_schema WHERE type = 'table'", [&](sqlite3_stmt* schema) {
            const std::string table = textOf(schema, 0);
            bool isTraced = false;
            eachRow("SELECT * FROM " + table, [&](sqlite3_stmt* row) {
                for (int i = 0; i < sqlite3_column_count(row); ++i) isTraced = isTraced || HasTrace(textOf(row, i));
            });
            (isTraced ? tables.first : tables.second).insert(table);
        });
        sqlite3_close(file);
        return tables;
    }

    /// Those traces that stand anywhere in the server's files, also where SQLite would find nothing.
    std::vector<std::string> TracesInFiles() const {
        std::string bytes;
        for (const auto& file : std::filesystem::directory_iterator(data.Where())) bytes += *ReadFile(file.path());
        std::vector<std::string> found = traces;
        // Keeps the order of traces, so the result equals traces exactly if each of them was
        // found.
        std::erase_if(found, [&](const std::string& trace) { return bytes.find(trace) == bytes.npos; });
        return found;
    }

    std::string Remove(int64_t player) const {
        const ChildProgram program({"loft-server", "--remove", std::to_string(player), "--data", data.Where()});
        const std::string said = program.ReadToEnd();
        return said + program.Log();
    }

    TemporaryFolder data;
    // Without a device until the constructor replaces them by players who are logged in.
    WirePlayer bob{""};
    WirePlayer dora{""};
    int64_t key = 0;
    int64_t attic = 0;
    std::vector<std::string> traces;
};

TEST_F(RemovalTest, NothingOfAPlayerIsLeftInTheWholeFileAndTheOthersPlayOn) {
    PlayAMonth();
    const int64_t season = ChallengeSeasonAt(now);
    const int points = server->Stored().RaidPointsOf(season, RaidSide::Guild, attic);
    EXPECT_THAT(Remove(key), HasSubstr("Stop it"));
    CloseServer();
    DeleteHerMailsCarelessly();
    // Whoever adds a table must let PlayAMonth() leave something of hers in it, or this fails.
    // Otherwise the checks after the removal would prove nothing for that table.
    EXPECT_THAT(Tables().second, ElementsAre("newcomers", "sqlite_sequence")) << "she must be in all others";

    // Each form of each trace can be found beforehand, so finding none of them later means
    // something.
    EXPECT_EQ(TracesInFiles(), traces);

    EXPECT_THAT(Remove(key + 2), HasSubstr("There is no player"));
    EXPECT_THAT(Remove(key), HasSubstr("\"Quillfeather\", is removed. Letters: 1. Friends: 1."));
    EXPECT_THAT(Tables().first, IsEmpty());
    EXPECT_THAT(TracesInFiles(), IsEmpty());

    OpenServer();
    LogIn(bob);
    // Ann founded the guild, and now its only other member leads it.
    EXPECT_EQ(server->Stored().ReadGuild(attic)->leader, KeyOf(bob));
    // Four days have passed since the founding, which makes five bosses with that of the first
    // day.
    EXPECT_EQ(bob.Ask<RSRaidListPacketBody>(RQRaidListPacketBody()).body.raidbosss.size(), 5U);
    EXPECT_EQ(server->Stored().RaidPointsOf(season, RaidSide::Guild, attic), points);
    EXPECT_TRUE(server->Stored().IsBooked(Order()));

    EXPECT_EQ(LogIn(ann).isJoin, 1) << "her game sends all that it has";
    // The same device begins a new game under a new key, and may take the former name again.
    EXPECT_NE(KeyOf(ann), key);
    EXPECT_EQ(ann.Ask<RSCacheAllUploadPacket>(RQCacheUploadAllPacket{{.user = {.name = "Quillfeather"}}}).code, NONE);
    EXPECT_EQ(server->Stored().BearerOf("quillfeather"), KeyOf(ann));
}

} // namespace
} // namespace server
