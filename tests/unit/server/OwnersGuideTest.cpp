/*
 * Runs the very commands that the guide prints, so the guide cannot drift from the database
 * without a test failing. The commands are cut out of the text, filled in and given to SQLite
 * while no server has the file open; then a new server starts on the same folder and the players
 * log in again. Purchases are played by letters in the mailbox, and the tests follow which of them
 * wait, and in whose game, after a mending or a backup.
 */
#include "server/Restoring.h"
#include "unit/server/ServerTest.h"

#include <sqlite3.h>

namespace server {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// What docs/server.md tells the server's owner to do when a player complains, as it stands there.
class OwnersGuideTest : public ServerTest {
protected:
    OwnersGuideTest() { Reopen(); }

    // Ann's link and the old server go first, so that `meanwhile` has the database to itself.
    // Whoever else is connected must drop the link before this call. Ann logs in again by her
    // device, which may lead her to another game than before.
    void Reopen(const std::function<void()>& meanwhile = {}) {
        ann.link.reset();
        server.reset();
        if (meanwhile) meanwhile();
        server = *LocalServer::Make(
            {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [this] { return now * 1000; }});
        LogIn(ann);
    }

    /// Answers what the commands print.
    std::string Run(std::string commands) const {
        // Keeps only the first column of a row, and joins the rows without a separator. Returning
        // 0 tells SQLite to go on.
        const auto addWord = [](void* words, int, char** row, char**) {
            *static_cast<std::string*>(words) += row[0];
            return 0;
        };
        std::string printed;
        sqlite3* file = nullptr;
        EXPECT_EQ(sqlite3_open((data / "players.db").c_str(), &file), SQLITE_OK);
        EXPECT_EQ(sqlite3_exec(file, commands.c_str(), addWord, &printed, nullptr), SQLITE_OK) << sqlite3_errmsg(file);
        sqlite3_close(file);
        return printed;
    }

    /// The commands below these words of the guide, with each "$name" filled in.
    static std::string CommandsFor(std::string_view complaint, const std::map<std::string, std::string>& values) {
        const std::string guide = *ReadFile(ProjectFolder() / "docs/server.md");
        constexpr std::string_view kBegin = "loft-mend <<END\n";
        // Searches from the complaint onwards, so the first block after it is taken. The 1 added
        // below keeps the last line break: "a;\nEND\n" gives "a;\n".
        const size_t begin = guide.find(kBegin, guide.find(complaint)) + kBegin.size();
        std::string commands = guide.substr(begin, guide.find("\nEND\n", begin) + 1 - begin);
        for (const auto& [name, value] : values) {
            // Goes on behind the inserted value, so a value that contains the name is not filled
            // in again without end.
            for (size_t at = 0; (at = commands.find(name, at)) != commands.npos; at += value.size())
                commands.replace(at, name.size(), value);
        }
        return commands;
    }

    static std::string KeyOf(const WirePlayer& player) { return std::to_string(player.envelope.userKey); }
    Mail Sell(const WirePlayer& player, int diamonds) const {
        return server->Stored().AddMail(
            player.envelope.userKey, {.itemId = 6, .quantity = diamonds, .arrived = now, .expire = kMailNeverExpires});
    }
    // The gold is what the game has after opening, not what it gains, and replaces the stored
    // amount.
    static void Open(WirePlayer& player, const Mail& mail, int64_t gold) {
        const RQMailOpenPacketBody opening{.mails = {std::to_string(mail.id)}, .gold = GoldTabData{.gold = gold}};
        EXPECT_EQ(player.Ask<RSMailOpenPacketBody>(opening).code, NONE);
    }
    void Move(const WirePlayer& from, const WirePlayer& to) {
        Reopen(
            [&] { Run(CommandsFor("what I bought on the new phone", {{"$lost", KeyOf(to)}, {"$new", KeyOf(from)}})); });
    }
    std::vector<int> Waiting(const WirePlayer& player) const {
        std::vector<int> counts;
        for (const Mail& mail : MailboxOf(player)) counts.push_back(mail.quantity);
        return counts;
    }

    // Outlives each server, so the next one finds what the last one and the commands have left.
    TemporaryFolder data;
};

TEST_F(OwnersGuideTest, AGameFromABackupFindsWhatWasBoughtSinceInTheMailbox) {
    Open(ann, Sell(ann, 50), 700);
    const std::string backup = data / "backup.db";
    // VACUUM INTO writes a copy of the whole database to a new file. It holds the 700 gold and the
    // opened 50, but not the 275 that come next.
    Reopen([&] { Run(fmt::format("VACUUM INTO '{}'", backup)); });
    Open(ann, Sell(ann, 275), 3);
    Reopen([&] {
        Run(CommandsFor("My progress is gone", {{"/var/backups/loft/former.db", backup}, {"$player", KeyOf(ann)}}));
    });
    EXPECT_EQ(TabsOf(ann).gold.gold, 700);
    // The former game has had its 50 already, so only the 275 come back as a letter.
    EXPECT_THAT(Waiting(ann), ElementsAre(275));
}

TEST_F(OwnersGuideTest, ANewNameIsTheOnlyWayIntoTheGame) {
    ASSERT_EQ(Link(ann, "max").code, NONE);
    const int64_t game = ann.envelope.userKey;
    std::string name;
    // Reopen logs Ann in by her device after the command, and she gets a new game. Her linked
    // "max" no longer leads to the old one either.
    Reopen([&] { name = Run(CommandsFor("My phone is lost", {{"$player", KeyOf(ann)}})); });
    EXPECT_EQ(name.size(), 12);
    EXPECT_NE(ann.envelope.userKey, game) << "by the device";
    EXPECT_NE(LogIn(ann, SocialLogin("max")).userKey, game);
    EXPECT_EQ(LogIn(ann, SocialLogin(name)).userKey, game);
}

TEST_F(OwnersGuideTest, WhoeverGotANewNameForAnothersGameLosesItWithABackup) {
    const int64_t game = ann.envelope.userKey;
    const std::string backup = data / "backup.db";
    std::string name;
    Reopen([&] {
        // The backup is made before the new name, so restoring it undoes the name and whatever the
        // stranger got by it.
        Run(fmt::format("VACUUM INTO '{}'", backup));
        name = Run(CommandsFor("My phone is lost", {{"$player", KeyOf(ann)}}));
    });
    WirePlayer stranger("strangers-phone");
    ASSERT_EQ(LogIn(stranger, SocialLogin(name)).userKey, game);
    stranger.link.reset();
    Reopen([&] {
        const Result<std::string> restored = server::RestoreBackup(backup, data.Where());
        EXPECT_THAT(*restored, testing::HasSubstr(fmt::format("mended these players since, do so again: {}", game)));
    });
    EXPECT_EQ(ann.envelope.userKey, game);
    EXPECT_NE(LogIn(stranger, SocialLogin(name)).userKey, game);
    // Claiming the game by its number must fail as well, or having been in it once would be enough
    // to return.
    EXPECT_NE(LogIn(stranger, {.loginType = 1, .saveOf = game}).userKey, game);
}

TEST_F(OwnersGuideTest, WhoeverWasShutOutByAWrongNumberComesBackWithABackup) {
    const int64_t game = ann.envelope.userKey;
    const std::string backup = data / "backup.db";
    Reopen([&] {
        Run(fmt::format("VACUUM INTO '{}'", backup));
        Run(CommandsFor("My phone is lost", {{"$player", KeyOf(ann)}}));
    });
    const int64_t begunAnew = ann.envelope.userKey;
    ASSERT_NE(begunAnew, game);
    // Bought in the game that Ann had to begin anew, which the backup does not know.
    Open(ann, Sell(ann, 275), 0);
    Reopen([&] { EXPECT_TRUE(server::RestoreBackup(backup, data.Where())); });
    // The phone still names the game begun anew. The server leads it back to the old one, where
    // the 275 wait.
    EXPECT_EQ(LogIn(ann, {.loginType = 1, .saveOf = begunAnew}).userKey, game);
    EXPECT_THAT(Waiting(ann), ElementsAre(275));
}

TEST_F(OwnersGuideTest, WhatWasBoughtOnANewPhoneMovesToTheLostOnesGameAndIsNeverDoubled) {
    WirePlayer bob = LoggedIn("bob-device");
    Open(bob, Sell(bob, 275), 0);
    bob.link.reset();
    Open(ann, Sell(ann, 50), 0);
    // With the same number for both games nothing may move, or Ann's opened 50 would come a second
    // time.
    Move(ann, ann);
    EXPECT_THAT(Waiting(ann), IsEmpty()) << "the number of a letter that came too late";
    Move(bob, ann);
    // Bob had opened his 275 already, and they still arrive as a letter to open, since what they
    // brought him stays in the game he gives up.
    EXPECT_THAT(Waiting(ann), ElementsAre(275));
    EXPECT_THAT(Waiting(bob), IsEmpty());
}

TEST_F(OwnersGuideTest, WhatWasMovedSinceABackupMovesAgainAfterIt) {
    WirePlayer bob = LoggedIn("bob-device");
    const Mail opened = Sell(bob, 275);
    Open(bob, Sell(bob, 50), 0);
    bob.link.reset();
    const std::string backup = data / "backup.db";
    Reopen([&] { Run(fmt::format("VACUUM INTO '{}'", backup)); });
    Move(bob, ann);
    // Opens the 275 under the id that they had with Bob, as a letter keeps its id when it moves.
    Open(ann, opened, 0);
    Reopen([&] { EXPECT_TRUE(server::RestoreBackup(backup, data.Where())); });
    // The restored store has both letters with Bob again, and only Ann's phone knows that she
    // opened the 275. It has to say so before the second move, which then brings just the 50.
    ASSERT_EQ(Upload(ann, {.openedMails = {{opened.id}}}), NONE) << "The phone's game goes on.";
    Move(bob, ann);
    EXPECT_THAT(Waiting(ann), ElementsAre(50));
}

} // namespace
} // namespace server
