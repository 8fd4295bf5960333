/*
 * Checks what bringing back a backup does to the days played since: the saves return to their
 * former state, while purchases, new players, names, friendships and gifts already given are
 * carried over from the present file. Most tests run through BackUp(), some changes, and
 * Restore(), which closes the server, merges both files and opens a new server on the result.
 * Further tests damage the present file, leave no room on the disk, or interrupt the work between
 * two files or by a kill. After each of these the folder must still open, with either the former
 * state or the finished one.
 */
#include "server/Restoring.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/ShopBodies.h"
#include "server/Removal.h"
#include "support/ChildProgram.h"
#include "support/Soak.h"
#include "unit/server/ServerTest.h"

#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>
#include <thread>

namespace server {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Optional;

// An unusual quantity, by which the mails of purchases can be told from gifts and prizes in a
// mailbox.
constexpr int kBasket = 275;

/// A server's owner has a backup, and some days later brings it back.
class RestoringTest : public ServerTest {
protected:
    // Only Ann is logged in here. Each test decides whether Bob and Dora log in before BackUp(),
    // and are thus in the backup, or after it and are new to it.
    RestoringTest() {
        Open();
        LogIn(ann);
    }

    void Open() {
        server = *LocalServer::Make(
            {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [this] { return now * 1000; }});
    }
    void Close() {
        // The links go first, since each keeps the server alive and with it the open files.
        for (WirePlayer* player : {&ann, &bob, &dora}) player->link.reset();
        server.reset();
    }
    void BackUp() {
        // Copied through a connection of its own while the server runs. The day added afterwards
        // makes all that follows later than the backup.
        ASSERT_TRUE(Database::OpenToRead(File())->CopyTo(backup));
        now += kDay;
    }
    /// Answers what the owner is told.
    std::string Restore() {
        // The files are exchanged underneath, so no server may have them open. A new one is opened
        // even after a failure, so that a test can look at what is left. Success and failure both
        // come back as text, and a test has to tell them apart by the words.
        Close();
        const Result<std::string> restored = RestoreBackup(backup, data.Where());
        Open();
        return restored ? *restored : restored.Reason();
    }

    static int64_t KeyOf(const WirePlayer& player) { return player.envelope.userKey; }
    /// It stays in the mailbox.
    void Buy(const WirePlayer& player, int64_t order) {
        // The purchase is booked and its goods are mailed as two separate records. Flush() brings
        // both into the file, from which the restoring reads them.
        server->Stored().AddPurchase(KeyOf(player), fmt::format("order {}", order), {102, now});
        server->Stored().AddMail(KeyOf(player), {.itemId = 6, .quantity = kBasket, .expire = kMailNeverExpires});
        ASSERT_TRUE(server->Stored().Flush());
    }
    static void OpenAll(WirePlayer& player, const std::vector<Mail>& mails) {
        // Opening also uploads the player's gold, so a save has 7 afterwards, whatever it had
        // before.
        RQMailOpenPacketBody opening{.gold = GoldTabData{.gold = 7}};
        for (const Mail& mail : mails) opening.mails.push_back(std::to_string(mail.id));
        EXPECT_EQ(player.Ask<RSMailOpenPacketBody>(opening).code, NONE);
    }
    static void Befriend(WirePlayer& asker, WirePlayer& friendly) {
        const RQFriendRequestPacketBody invitation{std::to_string(KeyOf(friendly)), "0"};
        EXPECT_EQ(asker.Ask<RSFriendRequestPacketBody>(invitation).code, NONE);
        const RQBFriendApprovePacketBody approval{std::to_string(KeyOf(asker)), 1};
        EXPECT_EQ(friendly.Ask<RSBFriendApprovePacketBody>(approval).code, NONE);
    }
    bool AreFriends(int64_t one, int64_t other) const {
        // Looked up from either side, so a friendship restored for one of the two isn't enough.
        return server->Stored().FriendOf(one, other) && server->Stored().FriendOf(other, one);
    }
    static void Rename(WirePlayer& player, const char* name) {
        EXPECT_EQ(player.Ask<RSUserNameChangePacketBody>(RQBUserNameChangePacketBody{name}).code, NONE);
    }
    static ResponseError Redeem(WirePlayer& player, const char* coupon = "HELLOLUMI") {
        return player.Ask<RSCouponUsePacketBody>(RQCouponUsePacketBody{coupon}).code;
    }
    std::vector<int> Waiting(int64_t player) const {
        std::vector<int> quantities;
        for (const Mail& mail : server->MailboxOf(player)) quantities.push_back(mail.quantity);
        return quantities;
    }
    size_t PurchasesOf(int64_t player) const { return server->Stored().PurchasesOf(player).size(); }

    Path File() const { return data / "players.db"; }

    TemporaryFolder data;
    TemporaryFolder backups;
    // Built from backups, which therefore has to be declared before it. It isn't constant, as some
    // tests point it elsewhere.
    Path backup = backups / "night.db";
    WirePlayer bob{"bob-device"};
    WirePlayer dora{"dora-device"};
};

TEST_F(RestoringTest, WhatIsNobodysToChooseStays) {
    LogIn(bob);
    ASSERT_EQ(UploadGold(ann, 700), NONE);
    BackUp();

    ASSERT_EQ(UploadGold(ann, 3), NONE);
    Buy(ann, 1);
    OpenAll(ann, MailboxOf(ann));
    Buy(ann, 2);
    ASSERT_EQ(Link(ann, "maple").code, NONE);
    // Order 1 is opened by now and order 2 still waits. The backup's save knows nothing of what
    // order 1 brought, so that mail must come back: one more than counted here, and two baskets in
    // all.
    const size_t mails = MailboxOf(ann).size();
    LogIn(dora);
    Buy(dora, 3);
    OpenAll(dora, MailboxOf(dora));
    ASSERT_EQ(UploadGold(dora, 55), NONE);
    Buy(dora, 4);
    Befriend(bob, ann);
    Befriend(ann, dora);
    ASSERT_EQ(dora.Ask<RSCustomerSatisfactionBody>(RQCustomerSatisfactionBody{1, "Hello", ""}).code, NONE);

    // The second round restores the same backup over the result of the first, and nothing may be
    // doubled. The player who is new to the backup is Dora; the four purchases are two of Ann's
    // and two of hers.
    for (int i = 0; i < 2; ++i) {
        EXPECT_THAT(Restore(), AllOf(HasSubstr("1 players and 4 purchases"), Not(HasSubstr("again"))));
        EXPECT_EQ(TabsOf(ann).gold.gold, 700) << "as in the backup";
        EXPECT_EQ(MailboxOf(ann).size(), mails + 1) << "the one that was opened since, too";
        EXPECT_EQ(std::ranges::count(Waiting(KeyOf(ann)), kBasket), 2);
        EXPECT_EQ(PurchasesOf(KeyOf(ann)), 2);
        EXPECT_EQ(LogIn(ann, SocialLogin("maple")).userKey, KeyOf(ann));
        // A device that neither file has seen, so the sign-in name alone leads to Ann's game.
        WirePlayer newPhone("new-phone");
        EXPECT_EQ(LogIn(newPhone, SocialLogin("maple")).userKey, KeyOf(ann));
        EXPECT_EQ(LoggedIn("dora-device").envelope.userKey, KeyOf(dora));
        EXPECT_EQ(TabsOf(dora).gold.gold, 55);
        // Dora isn't in the backup, so her save comes over as it is, with what order 3 brought.
        // Only order 4 is left to wait.
        EXPECT_THAT(Waiting(KeyOf(dora)), ElementsAre(kBasket)) << "The save has what the opened mail brought.";
        EXPECT_EQ(server->Stored().Reports(KeyOf(dora), ReportKind::Inquiry).size(), 1);
        EXPECT_TRUE(AreFriends(KeyOf(ann), KeyOf(bob)));
        EXPECT_TRUE(AreFriends(KeyOf(ann), KeyOf(dora)));
    }
}

TEST_F(RestoringTest, WhoHasAnotherNameSinceKeepsItAndWhoTookTheFormerOneToo) {
    LogIn(bob);
    Rename(ann, "Maple");
    Rename(bob, "Quill");
    BackUp();
    LogIn(dora);
    // Each name moves on by one: Bob takes the one that Ann gives up, and Dora takes Bob's. The
    // backup has Ann as Maple and Bob as Quill, so bringing it back must not give a name two
    // bearers.
    Rename(ann, "Acorn");
    Rename(bob, "Maple");
    Rename(dora, "Quill");
    Restore();
    for (const auto& [player, name] : {std::pair(&ann, "Acorn"), std::pair(&bob, "Maple"), std::pair(&dora, "Quill")}) {
        // The name is kept in several places, and all have to agree: the search for its bearer,
        // the card, the save and the answer to a login.
        EXPECT_EQ(server->Stored().BearerOf(name), KeyOf(*player));
        EXPECT_EQ(server->Stored().ReadCard(KeyOf(*player))->name, name);
        EXPECT_EQ(TabsOf(*player).user.name, name);
        EXPECT_EQ(LogIn(*player).name, name);
    }
}

TEST_F(RestoringTest, WhatCameOnceDoesNotComeAgain) {
    const int64_t season = ChallengeSeasonAt(now);
    ASSERT_EQ(Upload(ann, {.challenge = ChallengeTapData{.trophy = 3, .season = season}}), NONE);
    BackUp();
    // The week is over, so the login mails Ann her prize for the three trophies. With the coupon's
    // gift that makes two mails.
    now = season;
    LogIn(ann);
    EXPECT_EQ(Redeem(ann), NONE);
    const std::vector<int> gifts = Waiting(KeyOf(ann));
    EXPECT_EQ(gifts.size(), 2);
    Restore();
    LogIn(ann);
    EXPECT_EQ(Redeem(ann), COUPON_ALREADY_USED);
    // The backup is older than both, yet the login and the coupon add nothing to what was carried
    // over.
    EXPECT_EQ(Waiting(KeyOf(ann)), gifts);
}

TEST_F(RestoringTest, WhoWasRemovedSinceIsNamedAndCanBeRemovedAgain) {
    LogIn(bob);
    Buy(bob, 1);
    const int64_t removed = KeyOf(bob);
    BackUp();
    Buy(bob, 2);
    // In the second round Bob is back from the backup and is removed once more. He has to be named
    // again, and order 2 must outlast this, too.
    for (int i = 0; i < 2; ++i) {
        Close();
        {
            // The inner block closes the store before Restore() works on the same folder.
            Store store = std::move(*Store::Open(data.Where()));
            EXPECT_TRUE(RemovePlayer(store, removed));
            EXPECT_TRUE(store.Flush());
        }
        EXPECT_THAT(Restore(), HasSubstr(fmt::format("removed these players since, do so again: {}", removed)));
        EXPECT_TRUE(server->Stored().IsBooked("order 2")) << "or its receipt would count twice";
    }
}

TEST_F(RestoringTest, WhoeverHasBegunAnewComesBackToTheFormerGameWithWhatTheyHadSince) {
    LogIn(bob);
    // Ann's key in the backup. Further down her device must lead to it again.
    const int64_t former = KeyOf(ann);
    BackUp();
    const auto remove = [&] {
        Store store = std::move(*Store::Open(data.Where()));
        EXPECT_TRUE(RemovePlayer(store, former));
        EXPECT_TRUE(store.Flush());
    };
    // Two ways to lose her game: the player is removed from the file, or the whole file is gone.
    const std::pair<const char*, std::function<void()>> kCases[] = {
        {"after a removal", remove}, {"on an empty server", [this] { std::filesystem::remove(File()); }}};
    for (const auto& [when, lose] : kCases) {
        SCOPED_TRACE(when);
        Close();
        lose();
        Open();
        // The same device gets a new key, so what follows is stored under another player than the
        // backup's.
        ASSERT_NE(LogIn(ann).userKey, former);
        Buy(ann, 1);
        Rename(ann, "Acorn");
        EXPECT_EQ(Redeem(ann), NONE);
        LogIn(dora);
        Befriend(ann, dora);
        // Ann was removed in the first case but has begun to play again herself, so the owner
        // isn't asked to remove her.
        EXPECT_THAT(Restore(), Not(HasSubstr("again")));
        EXPECT_EQ(LogIn(ann).userKey, former);
        // The purchase, the name, the friendship and the used coupon have moved from the new key
        // to the former one, each of them once.
        EXPECT_EQ(std::ranges::count(Waiting(former), kBasket), 1);
        EXPECT_EQ(PurchasesOf(former), 1);
        EXPECT_EQ(TabsOf(ann).user.name, "Acorn");
        EXPECT_TRUE(AreFriends(former, KeyOf(dora)));
        EXPECT_EQ(Redeem(ann), COUPON_ALREADY_USED);
    }
}

TEST_F(RestoringTest, WhoeverHadTwoGamesFindsWhatTheyBoughtInThatOfTheirSignInName) {
    LogIn(dora);
    ASSERT_EQ(Link(ann, "maple").code, NONE);
    BackUp();
    Close();
    // With an empty server Dora's device begins a new game and takes the sign-in name that leads
    // to Ann's in the backup. The new game now matches two old ones, Dora's by its device and
    // Ann's by the name, and the name decides.
    std::filesystem::remove(File());
    Open();
    LogIn(dora);
    ASSERT_EQ(Link(dora, "maple").code, NONE);
    Buy(dora, 1);
    Restore();
    EXPECT_EQ(LogIn(dora, SocialLogin("maple")).userKey, KeyOf(ann));
    EXPECT_EQ(std::ranges::count(Waiting(KeyOf(ann)), kBasket), 1);
}

TEST_F(RestoringTest, WaysInLeadToTheGameThatTheyLedToLast) {
    LogIn(bob);
    ASSERT_EQ(Link(ann, "maple").code, NONE);
    ASSERT_EQ(Link(bob, "quill").code, NONE);
    // Signing in also ties the device to that game. In the backup Dora's device leads to Bob's
    // game, as quill came last.
    LogIn(dora, SocialLogin("maple"));
    LogIn(dora, SocialLogin("quill"));
    BackUp();
    // Since the backup the device has gone over to Ann's game, and then maple from Ann to Bob.
    // Both later changes must win, although the backup says otherwise.
    LogIn(dora, SocialLogin("maple"));
    server->Stored().RemoveSocialIdentities(KeyOf(ann));
    LogIn(bob);
    ASSERT_EQ(Link(bob, "maple").code, NONE);
    Restore();
    EXPECT_EQ(LogIn(dora).userKey, KeyOf(ann));
    EXPECT_EQ(LogIn(dora, SocialLogin("maple")).userKey, KeyOf(bob));
}

/// The newest one turns up late.
TEST_F(RestoringTest, AfterAnOlderBackupANewerOneStillBringsWhatItHas) {
    BackUp();
    // Keeps the first backup's path in older, while the next BackUp() and Restore() use the newer
    // file.
    const Path older = std::exchange(backup, backups / "newer.db");
    Rename(ann, "Maple");
    Rename(ann, "Acorn");
    EXPECT_EQ(Redeem(ann, "HELLOLUMI"), NONE);
    ASSERT_EQ(Link(ann, "maple").code, NONE);
    BackUp();
    Close();
    // The server goes on from the older backup, which knows neither the two names nor the coupon
    // nor the link.
    std::filesystem::copy_file(older, File(), std::filesystem::copy_options::overwrite_existing);
    Open();
    LogIn(ann);
    Rename(ann, "Pebble");
    EXPECT_EQ(Redeem(ann, "COCOA"), NONE);
    Restore();
    // Here the newer backup's name stands, and the one taken on the older state is free again.
    EXPECT_EQ(LogIn(ann).name, "Acorn");
    EXPECT_EQ(server->Stored().ReadCard(KeyOf(ann))->name, "Acorn");
    EXPECT_EQ(server->Stored().BearerOf("Acorn"), KeyOf(ann));
    EXPECT_EQ(server->Stored().BearerOf("Pebble"), std::nullopt);
    // One coupon was used in the newer backup and the other on the older state. Both count
    // afterwards.
    for (const char* coupon : {"HELLOLUMI", "COCOA"}) EXPECT_EQ(Redeem(ann, coupon), COUPON_ALREADY_USED);
    EXPECT_TRUE(server->AccountOf(KeyOf(ann))->hasLinkReward);
}

TEST_F(RestoringTest, ADamagedFileStillGivesWhatCanBeRead) {
    // Enough players for a file of many pages, so that damage hits some purchases and spares
    // others.
    constexpr int kPlayers = 200;
    std::vector<WirePlayer> players;
    for (int i = 0; i < kPlayers; ++i) players.push_back(LoggedIn(fmt::format("player {}", i)));
    // The backup has all the players but no purchase. Each basket found later must have been read
    // from the damaged file.
    BackUp();
    for (int i = 0; i < kPlayers; ++i) Buy(players[static_cast<size_t>(i)], i);
    // Close() lets go of the links of Ann, Bob and Dora only; these would keep the server alive.
    for (WirePlayer& player : players) player.link.reset();
    Close();

    const std::string whole = *ReadFile(File());
    const auto overwritten = [&](size_t firstPage, size_t distance) {
        constexpr size_t kPageBytes = 4096;
        // Pages count from 0 here: overwritten(6, 7) ruins pages 6, 13, 20 and so on. With the
        // file's whole size as the distance the next step is beyond the end, so page 0 alone is
        // hit.
        std::string bytes = whole;
        for (size_t at = firstPage * kPageBytes; at < bytes.size(); at += distance * kPageBytes)
            bytes.replace(at, kPageBytes, kPageBytes, '\x7f');
        return bytes;
    };
    std::string flipped = whole;
    // Starts behind the first page and hits about four bytes in each of the others.
    for (size_t at = 5000; at < flipped.size(); at += 997) flipped[at] = static_cast<char>(~flipped[at]);
    // The last two numbers are the fewest and the most baskets that may come back. At most
    // kPlayers - 1, because some loss is expected in each case; none without the first page, which
    // tells SQLite where the tables are.
    const std::tuple<const char*, std::string, int, int> kCases[] = {
        {"each 997th byte", flipped, 0, kPlayers - 1},
        {"each 7th page", overwritten(6, 7), kPlayers / 2, kPlayers - 1},
        {"the end", whole.substr(0, whole.size() - 20'000), kPlayers / 2, kPlayers - 1},
        {"the beginning", overwritten(0, whole.size()), 0, 0},
    };
    for (const auto& [damage, bytes, least, most] : kCases) {
        SCOPED_TRACE(damage);
        Close();
        ASSERT_TRUE(WriteFile(File(), bytes));
        // Players who can't be read any more must not pass for removed ones, or the owner would be
        // told to remove them again.
        EXPECT_THAT(Restore(), AllOf(HasSubstr("Not all of them could be read"), Not(HasSubstr("again"))));
        int baskets = 0;
        for (const WirePlayer& player : players) {
            // The accounts come from the backup, so they are there whatever the damage.
            EXPECT_TRUE(server->AccountOf(KeyOf(player)));
            baskets += static_cast<int>(MailboxOf(player).size());
        }
        EXPECT_GE(baskets, least);
        EXPECT_LE(baskets, most);
    }
}

/// A disk may also bring a former state of some pages, in which nothing looks wrong.
TEST_F(RestoringTest, WhoIsOnlyGoneFromOneTableWasNotRemoved) {
    LogIn(bob);
    BackUp();
    Close();
    {
        Database file = std::move(*Database::Open(File(), "SELECT 1", Damaged::Refused));
        // Just the account is deleted, behind the server's back. Bob's rows in other tables show
        // that nobody removed him.
        file.Run("DELETE FROM accounts WHERE userKey = ?", {KeyOf(bob)});
        EXPECT_TRUE(file.Commit());
    }
    EXPECT_THAT(Restore(), Not(HasSubstr("again")));
}

TEST_F(RestoringTest, ABackupOfAFormerVersionsServerComesBackToo) {
    std::filesystem::copy(ProjectFolder() / "tests/former/0.1.0/player/server/players.db", backup);
    // Ann isn't in that older file, so she is the one player and hers the one purchase carried
    // over.
    Buy(ann, 1);
    EXPECT_THAT(Restore(), HasSubstr("1 players and 1 purchases"));
    EXPECT_THAT(Waiting(KeyOf(ann)), ElementsAre(kBasket));
    // A player of the older file, whose purchase from that time is still there.
    EXPECT_EQ(server->Stored().PurchasesOf(23'359'418).size(), 1);
}

TEST_F(RestoringTest, WhatIsNoBackupChangesNothing) {
    Buy(ann, 1);
    const std::string stored = AllStoredOf(ann);
    // An empty file, and one that begins like a gzip archive. Both are refused before the present
    // state is touched.
    for (const std::string_view bytes : {"", "\x1f\x8b packed"}) {
        ASSERT_TRUE(WriteFile(backup, bytes));
        EXPECT_THAT(Restore(), HasSubstr("is no unpacked backup"));
        EXPECT_EQ(AllStoredOf(ann), stored);
    }
}

TEST_F(RestoringTest, AFullDiskChangesNothing) {
    BackUp();
    // So many purchases that adding them to a copy of the backup needs more room than the backup
    // itself.
    for (int i = 0; i < 100; ++i) Buy(ann, i);
    const std::string stored = AllStoredOf(ann);
    // A limit on the size of files stands in for a full disk. Only the soft limit is changed, so
    // that it can be raised again, and never above the hard one, which the system would refuse.
    const auto limitFiles = [](rlim_t bytes) {
        rlimit limit{};
        getrlimit(RLIMIT_FSIZE, &limit);
        limit.rlim_cur = std::min(bytes, limit.rlim_max);
        setrlimit(RLIMIT_FSIZE, &limit);
    };
    Close();
    // By default this signal ends the process when a file grows past the limit. Ignored, it leaves
    // the write to fail with an error that the code can answer.
    const auto formerHandler = std::signal(SIGXFSZ, SIG_IGN);
    // The copy of the backup doesn't fit, and then what is added to it.
    for (const rlim_t room : {rlim_t{10'000}, rlim_t{std::filesystem::file_size(backup)}}) {
        limitFiles(room);
        const Result<std::string> restored = RestoreBackup(backup, data.Where());
        limitFiles(RLIM_INFINITY);
        EXPECT_FALSE(restored);
    }
    // Else all that can't be read for lack of room would count as damaged.
    limitFiles(10'000);
    EXPECT_FALSE(Store::OpenFormer(data.Where()));
    limitFiles(RLIM_INFINITY);
    std::signal(SIGXFSZ, formerHandler);
    Open();
    // The half-made new file must not stay, or a later start could take it for a finished one.
    EXPECT_FALSE(std::filesystem::exists(data / "successor"));
    EXPECT_EQ(AllStoredOf(ann), stored);
}

/// The file's log still holds what was bought since, as after a power cut.
TEST_F(RestoringTest, WhatIsInterruptedBetweenTwoFilesIsCompletedByTheNextServer) {
    BackUp();
    const int64_t key = KeyOf(ann);
    int order = 0;
    // Each name stands for one moment of interruption: the file of that name can't be moved away
    // while those before it already have been.
    for (const char* obstacle : {"players.db-wal", "players.db-shm"}) {
        SCOPED_TRACE(obstacle);
        // A new folder for each round, so that the old files go to old/1 both times.
        TemporaryFolder cut;
        Buy(ann, ++order);
        // Copied while the server runs, so the latest purchase may stand in the log file alone. A
        // restoring that read just players.db would lose it.
        for (const char* part : {"players.db", "players.db-wal"}) std::filesystem::copy(data / part, cut / part);
        // A folder that isn't empty can't be replaced by a file, so moving the old file to this
        // place fails.
        std::filesystem::create_directories(cut / "old/1" / obstacle / "in the way");
        EXPECT_THAT(RestoreBackup(backup, cut.Where()).Reason(), HasSubstr("can't be moved"));
        std::filesystem::remove_all(cut / "old/1" / obstacle);
        Store store = std::move(*Store::Open(cut.Where()));
        // Simply opening the folder finishes the work. The running server, which was never
        // restored, shows what must have been carried over, such as two purchases in the second
        // round.
        EXPECT_EQ(store.PurchasesOf(key).size(), PurchasesOf(key));
        EXPECT_EQ(store.Mailbox(key, 0), MailboxOf(ann));
        EXPECT_TRUE(std::filesystem::exists(cut / "old/1/players.db"));
        EXPECT_FALSE(std::filesystem::exists(cut / "successor"));
    }
}

TEST_F(RestoringTest, RootLeavesAllToTheServersUser) {
    constexpr uid_t kServer = 65534;
    if (geteuid() != 0) GTEST_SKIP() << "Only root can give files away.";
    // Inside the data folder, so that the check of owners below includes the backup.
    backup = data / "backup";
    BackUp();
    Close();
    // No file is called "nothing", and removing what isn't there does no harm: the first round has
    // the present file, the second does without.
    for (const char* lost : {"nothing", "players.db"}) {
        SCOPED_TRACE(lost);
        std::filesystem::remove(data / lost);
        std::filesystem::remove(data / "players.db.lock");
        // Root made these files in the test, so they are first given to the server's user. The
        // lock file is gone, so whatever the child creates as root has to be handed over by the
        // child itself.
        for (const Path& path : {data.Where(), File(), backup}) std::ignore = chown(path.c_str(), kServer, kServer);
        const ChildProgram child({"loft-server", "--restore", backup, "--data", data.Where()});
        // Waits until the program says that it is done; before that the owners could still change.
        EXPECT_THAT(child.ReadLine(), Optional(HasSubstr("The backup is back"))) << child.Log();
        for (const auto& file : std::filesystem::recursive_directory_iterator(data.Where())) {
            struct stat status{};
            EXPECT_EQ(stat(file.path().c_str(), &status), 0);
            EXPECT_EQ(status.st_uid, kServer) << file.path();
        }
    }
}

TEST_F(RestoringTest, SoakAfterAKillItIsEitherDoneOrNotAndCanBeDoneAgain) {
    for (int i = 0; i < 50; ++i) LoggedIn(fmt::format("player {}", i));
    ASSERT_EQ(UploadGold(ann, 700), NONE);
    BackUp();
    ASSERT_EQ(UploadGold(ann, 3), NONE);
    Buy(ann, 1);
    const int64_t key = KeyOf(ann);
    Close();
    const std::string former = *ReadFile(File());
    // The wait closes in on the decisive moment: a finished restoring shortens it to 0.85, an
    // unfinished one lengthens it by a fifth. From 50'000 a finished round leads to 42'500, and an
    // unfinished one after that to 51'000.
    double microseconds = 50'000; // It comes ever nearer to the moment at which all is done.
    std::set<int64_t> ends;
    for (int left = IsSoak() ? 1000 : 20; left > 0; --left) {
        // Each round begins with the state of 3 gold, whatever the one before has left.
        ASSERT_TRUE(WriteFile(File(), former));
        {
            const ChildProgram child({"loft-server", "--restore", backup, "--data", data.Where()});
            std::this_thread::sleep_for(std::chrono::duration<double, std::micro>(microseconds));
            // SIGKILL can't be caught, so the program has no chance to tidy up.
            kill(child.Process(), SIGKILL);
        }
        Store store = std::move(*Store::Open(data.Where()));
        const int64_t gold = store.ReadTabs(key)->gold.gold;
        // 700 is the backup's save and 3 the present one. Anything else would be a mixture.
        EXPECT_TRUE(gold == 700 || gold == 3) << gold;
        // The purchase was made after the backup, yet it has to be there in both outcomes: left
        // alone, or carried over.
        EXPECT_EQ(store.CountUnopenedGoods(key), 1);
        ends.insert(gold);
        microseconds *= gold == 700 ? 0.85 : 1.2;
    }
    // Twenty rounds may all end alike. Only the long run is bound to have met both outcomes.
    if (IsSoak()) EXPECT_EQ(ends.size(), 2);
    EXPECT_TRUE(RestoreBackup(backup, data.Where()));
}

} // namespace
} // namespace server
