/*
 * Exercises the server's accounts, mostly over sockets: logins, linked identities, names, gifts,
 * reports, letters and the limits on them. A WirePlayer connects with a device id, and its login
 * fills the envelope whose user key and session go with later requests; a newer login to the same
 * account makes the older session answer SESSION_WRONG. The tests share the logged-in player ann,
 * the server and the clock now, which they move by hand. Comparing AllStoredOf before and after a
 * refused request shows that nothing was written.
 */
#include "game/protocol/FriendBodies.h"
#include "server/AboutPlayer.h"
#include "server/Identities.h"
#include "server/Letters.h"
#include "server/TimeZones.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

using ServerAccountsTest = ServerTest;

TEST_F(ServerAccountsTest, ASecondLoginKicksTheFirst) {
    // The same device id leads to the same account, so ann's session ends and she is told so by a
    // kick.
    WirePlayer again = LoggedIn(ann.udid);
    EXPECT_EQ(again.envelope.userKey, ann.envelope.userKey);
    EXPECT_EQ(ann.Receive<RSKickPacket>().code, NONE);
    EXPECT_EQ(UploadGold(ann, 1), SESSION_WRONG);

    // With ann's socket gone, a kick could only come from again's own earlier session, and
    // NO_ANSWER shows that none is sent.
    ann.link.reset();
    EXPECT_EQ(again.LogIn().code, NONE) << "a login on the same socket kicks nobody";
    EXPECT_EQ(again.Receive<RSKickPacket>().code, NO_ANSWER);
    EXPECT_EQ(UploadGold(again, 1), NONE);
}

TEST_F(ServerAccountsTest, ALoginThatADeadLineHeldBackChangesNothingOnceItsGameHasAnotherConnection) {
    WirePlayer tablet("tablet");
    Connect(tablet);
    // This connection has ann's device id. Its login is held back while ann connects and logs in
    // anew, so when it is let through it belongs to an outdated connection: it gets no answer,
    // loses its socket and leaves the stored data alone.
    WirePlayer former(ann.udid);
    Connect(former);
    server->FailOnce("RQLoginPacket", {.delay = 60});
    former.SendLogin();
    LogIn(ann);
    Link(ann, "ann");
    const std::string stored = AllStoredOf(ann);

    server->EndDelays();
    EXPECT_EQ(former.ReceiveLogin().code, NO_ANSWER);
    EXPECT_TRUE(former.isClosed);
    EXPECT_EQ(AllStoredOf(ann), stored);
    EXPECT_EQ(UploadGold(ann, 1), NONE) << "she was not kicked";
    // The tablet connected even earlier, yet its login takes the account over. The age of a
    // connection counts only against a newer one of the same device.
    EXPECT_EQ(tablet.LogIn(SocialLogin("ann")).code, NONE);
    EXPECT_EQ(UploadGold(ann, 1), SESSION_WRONG) << "another device may have connected long before its player comes";
}

TEST_F(ServerAccountsTest, WhoSignsInWithEverNewDeviceIdsFillsNoDisk) {
    Link(ann, "ann");
    WirePlayer stranger("");
    Connect(stranger);
    // Logs in to ann's account under a new device id and tells whether the server noted that
    // visit. The login has to succeed even when no note is made.
    const auto isKnown = [&](int device) {
        stranger.udid = std::to_string(device);
        EXPECT_EQ(stranger.LogIn(SocialLogin("ann")).code, NONE);
        return server->Stored().HasVisited(DeviceIdentity(stranger.udid)->uid, ann.envelope.userKey);
    };
    EXPECT_TRUE(isKnown(0));
    int device = 1;
    while (device < 1000 && isKnown(device)) ++device;
    EXPECT_LT(device, 1000);
    // A full list turns newcomers away and keeps the device that was noted first.
    EXPECT_TRUE(isKnown(0));
}

TEST_F(ServerAccountsTest, ASessionServesOnlyItsOwnPlayerOnItsOwnSocket) {
    WirePlayer bob = LoggedIn("bob-device");
    const std::string stored = AllStoredOf(ann);
    const PacketBase bobs = bob.envelope;
    // Three mixtures are tried on bob's socket: ann's key with his session, his key with a guessed
    // session, and ann's complete envelope. The last one shows that even a matching key and
    // session are worth nothing on another socket.
    for (const PacketBase& forged : {PacketBase{.userKey = ann.envelope.userKey, .sessionId = bobs.sessionId},
                                     PacketBase{.userKey = bobs.userKey, .sessionId = "guess"}, ann.envelope}) {
        bob.envelope = forged;
        EXPECT_EQ(UploadAll(bob, 1), SESSION_WRONG);
        EXPECT_EQ(bob.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket()).code, SESSION_WRONG);
        EXPECT_EQ(bob.Ask<RSLogsUploadPacket>(RQLogsUploadPacket()).code, SESSION_WRONG);
    }
    EXPECT_EQ(AllStoredOf(ann), stored);

    // Logging out ends the session although the socket stays open.
    EXPECT_EQ(ann.Ask<RSAccountLogOutPacket>(RQAccountLogOutPacket()).code, NONE);
    EXPECT_EQ(UploadGold(ann, 1), SESSION_WRONG);
}

TEST_F(ServerAccountsTest, ALinkedIdentityLeadsAnotherDeviceToTheAccount) {
    Upload(ann, {.gold = GoldTabData{900}, .diamond = DiaTabData{50}, .star = StarTabData{.finalStage = 10012}});
    // A link that succeeds answers with lv -1. If the identity already belongs to another account,
    // lv is that account's level instead: stage 10012 gives the 12 the tablet gets below.
    EXPECT_EQ(Link(ann, "ann").body.lv, -1);
    EXPECT_EQ(Link(ann, "ann's other").body.lv, -1);
    // Two identities were linked, but the reward is mailed only once.
    EXPECT_THAT(MailboxOf(ann), ElementsAre(Field(&Mail::quantity, server->Content().contents.accountLinkReward[1])));

    WirePlayer tablet = LoggedIn("tablet");
    EXPECT_EQ(Link(tablet, "ann").body.lv, 12) << "it is taken";
    // The card is overwritten with one that holds nothing but the key, so the 900 gold and 50
    // diamonds found below have to come from the player's stored tabs.
    server->Stored().WriteCard({.userKey = ann.envelope.userKey}); // As servers left it that kept no goods there.
    // The same name is searched under two link types. Only type 3 was linked, so the second result
    // is 0.
    const RQFindLoginPacket search{.finds = {{3, "ann"}, {2, "ann"}}};
    tablet.SendBare(search);
    const std::vector<AccountFindResData> found = tablet.Receive<RSFindLoginPacketBody>().body.accounts;
    ASSERT_EQ(found.size(), 2U);
    EXPECT_EQ(std::tuple(found[0].result, found[0].lv, found[0].gold, found[0].diamonds), std::tuple(1, 12, 900, 50));
    EXPECT_EQ(found[1].result, 0);
    WirePlayer stranger("stranger");
    // Connected but not logged in, the stranger is refused the very search that the tablet was
    // allowed.
    Connect(stranger);
    stranger.SendBare(search);
    EXPECT_EQ(stranger.Receive<RSFindLoginPacketBody>().code, SESSION_WRONG);

    const RSLoginPacketBody login = LogIn(tablet, SocialLogin("ann"));
    EXPECT_EQ(std::tuple(login.userKey, login.uid, login.linked), std::tuple(ann.envelope.userKey, "ann", now));
    // Whoever came in through the linked identity may not unlink it; the account's own device may,
    // after its login below.
    EXPECT_EQ(tablet.Ask<RSBAccountUnlinkPacketBody>(RQBAccountUnlinkPacket()).code, NOT_ALLOWED_ACCESS);
    LogIn(ann);
    EXPECT_THAT(ann.Ask<RSAccountAllPacketBody>(RQAccountAllPacketBody()).body.accounts,
                ElementsAre(Field(&AccountData::uid, ""), Field(&AccountData::uid, "")))
        << "The names stay secret from whoever sits at the device.";
    EXPECT_EQ(ann.Ask<RSBAccountUnlinkPacketBody>(RQBAccountUnlinkPacket()).code, NONE);
    // Once unlinked, the same sign-in no longer leads to ann's account.
    EXPECT_NE(LogIn(tablet, SocialLogin("ann")).userKey, ann.envelope.userKey);
}

TEST_F(ServerAccountsTest, ADeviceLeadsToTheGameThatWasPlayedThereLast) {
    constexpr int64_t kNobody = RQLoginPacket::kNobody;
    Link(ann, "ann");
    WirePlayer tablet = LoggedIn("tablet");
    const int64_t anns = ann.envelope.userKey;
    const int64_t own = tablet.envelope.userKey;
    const int64_t bobs = LoggedIn("bob-device").envelope.userKey;
    // The key asks for a certain game, 0 for the device's own, and kNobody for the one played
    // there last. A key counts only if that account has been played on this device; otherwise the
    // device's own game opens, as it does for bob's key.
    const auto openedWith = [&](int64_t saveOf) { return LogIn(tablet, {.loginType = 1, .saveOf = saveOf}).userKey; };

    EXPECT_EQ(openedWith(anns), own) << "she was never here";
    LogIn(tablet, SocialLogin("ann"));
    EXPECT_EQ(openedWith(kNobody), anns);
    EXPECT_EQ(openedWith(0), own);
    // The login with 0 just above made the tablet's own game the latest, so kNobody now gives that
    // one instead of ann's.
    EXPECT_EQ(openedWith(kNobody), own) << "it was played last";
    EXPECT_EQ(openedWith(bobs), own);
    EXPECT_EQ(openedWith(anns), anns);
    EXPECT_EQ(LogIn(ann).userKey, anns);

    // Unlinking takes back the tablet's right to open ann's game by its key. The steps after it
    // restore that right, to show that a withdrawal ends it too.
    EXPECT_EQ(ann.Ask<RSBAccountUnlinkPacketBody>(RQBAccountUnlinkPacket()).code, NONE);
    EXPECT_EQ(openedWith(anns), own) << "no other device is a way in any more";
    Link(ann, "ann");
    LogIn(tablet, SocialLogin("ann"));
    LogIn(ann);
    EXPECT_EQ(ann.Ask<RSUserWithDrawPacket>(RQUserWithDrawPacket()).code, NONE);
    EXPECT_EQ(openedWith(anns), own);
}

TEST_F(ServerAccountsTest, AnIdentityCountsOnlyWithItsToken) {
    Link(ann, "ann");
    WirePlayer thief = LoggedIn("thief");
    const std::string ownToken = TokenOf("thief");
    // The token was made for "thief", so it vouches neither for "ann" nor for the same name under
    // loginType 2. The last request logs in by device, which needs no token, but carries a link to
    // "bob" that does.
    for (const RQLoginPacket& request :
         {RQLoginPacket{.loginType = 3, .uid = "ann"}, RQLoginPacket{.loginType = 3, .uid = "ann", .pin = ownToken},
          RQLoginPacket{.loginType = 2, .uid = "thief", .pin = ownToken},
          RQLoginPacket{.loginType = 1, .linkType = 3, .linkUid = "bob"}})
        EXPECT_EQ(thief.LogIn(request).code, NOT_VERIFIED_ACCOUNT);
    const RQBAccountLinkPacket link{.link = 3, .token = ownToken, .uid = "bob"};
    EXPECT_EQ(thief.Ask<RSBAccountLinkPacketBody>(link).code, NOT_VERIFIED_ACCOUNT);
    thief.udid = "";
    EXPECT_EQ(thief.LogIn().code, WRONG_DEVICE_ID);
    EXPECT_EQ(UploadGold(ann, 1), NONE) << "she was not kicked";
}

TEST_F(ServerAccountsTest, AWithdrawnAccountStaysShut) {
    EXPECT_EQ(ann.Ask<RSUserWithDrawPacket>(RQUserWithDrawPacket()).code, NONE);
    EXPECT_EQ(UploadGold(ann, 1), SESSION_WRONG);
    // The device id does not simply start a fresh account; the login is refused.
    EXPECT_EQ(ann.LogIn().code, ACCOUNT_WITHDRAW);
}

TEST_F(ServerAccountsTest, NamesAreCheckedAndTheirPriceIsStored) {
    // The request carries the diamonds that remain, not the price. They are stored only if the
    // name is accepted: 20 for ann below, and nothing after the refused names.
    const auto rename = [](WirePlayer& player, const std::string& name) {
        return player.Ask<RSUserNameChangePacketBody>(RQBUserNameChangePacketBody{name, {}, DiaTabData{20}});
    };
    WirePlayer bob = LoggedIn("bob-device");
    ASSERT_EQ(rename(bob, "Bob").code, NONE);

    const std::string stored = AllStoredOf(ann);
    // "Thirteen long" has 13 characters and is too long, and "bOB" is taken because case does not
    // tell names apart. Broken UTF-8 and an invisible space between letters are refused as well.
    for (const char* name : {"", "A", "Thirteen long", " Ann", "bOB", "x'); --", "\"Ann\"", "[b]Ann", "A\nnn", "Ann🙂",
                             "An\xff", "A\u200bnn", "OhShit", "lamb100003"})
        EXPECT_EQ(rename(ann, name).code, UNAVAILABLE_NICKNAME) << name;
    EXPECT_EQ(AllStoredOf(ann), stored);

    // In UTF-8 this name takes more bytes than the refused "Thirteen long", so the limit does not
    // count bytes.
    EXPECT_EQ(rename(ann, "루미 Añn 𠮷田").body.nameCnt, 1);
    EXPECT_EQ(TabsOf(ann).diamond.diamond, 20);
    // His new name sets "Bob" free. Ann takes it, and his search for "BOB" then leads to her.
    EXPECT_EQ(rename(bob, "Bobby").code, NONE);
    EXPECT_EQ(rename(ann, "bob").body.nameCnt, 2);
    // Names are matched without regard to case. In the next search the quotes are part of the name
    // looked for, so it finds nobody.
    EXPECT_EQ(bob.Ask<RSUserFindPacketBody>(RQUserFindPacketBody{"BOB"}).body.friendKey, ann.envelope.userKey);
    EXPECT_EQ(bob.Ask<RSUserFindPacketBody>(RQUserFindPacketBody{"' OR ''='"}).code, USER_NOT_FOUND);
    EXPECT_EQ(LogIn(ann).name, "bob");
}

TEST_F(ServerAccountsTest, ANameIsFoundHoweverItIsWrittenAndWhicheverGameHasStoredIt) {
    const int64_t key = ann.envelope.userKey;
    // Each pair differs only in how it is encoded or in case: a variation selector after the
    // heart, or marks written apart from their letter. The search must see both as one name, while
    // the login returns the name exactly as stored.
    for (const auto& [name, typed] :
         {std::pair("Zoe♥", "zoe♥\ufe0f"), {"Zoe♥\ufe0f", "Zoe♥"}, {"Tua\u0302\u0301n", "TUẤN"}}) {
        Account account = *server->AccountOf(key);
        account.name = name;
        // Writing straight to the store goes round the checks of a rename, so the next login has
        // to cope with the name as it is.
        server->Stored().WriteAccount(account);
        EXPECT_EQ(LogIn(ann).name, name);
        EXPECT_EQ(ann.Ask<RSUserFindPacketBody>(RQUserFindPacketBody{typed}).body.friendKey, key) << name;
    }
}

TEST_F(ServerAccountsTest, ATimeZoneGivesItsGapOfTheDay) {
    const int64_t syncId = ann.envelope.syncId;
    EXPECT_EQ(ann.Ask<RSUserTimeZonePacketBody>(RQUserTimeZonePacketBody{"America/New_York"}).body.timeGap, -5 * 3600);
    EXPECT_EQ(ann.envelope.syncId, syncId);
    // A hundred days lead from the first of March into June and so into summer time: New York goes
    // from five hours behind UTC to four. The login works the gap out anew from the stored zone.
    now += 100 * kDay;
    EXPECT_EQ(LogIn(ann).timeGap, -4 * 3600);

    EXPECT_EQ(TimeGapOf("Asia/Kolkata", now), 19800);
    EXPECT_EQ(TimeGapOf("UTC", now), 0);
    // A zone must be a plain name of a real zone. A folder, a path with dots or a leading slash, a
    // doubled slash and a file that holds no zone all give nullopt.
    for (const char* zone :
         {"", "Asia", "Moon/Base", "../zoneinfo/UTC", "/usr/share/zoneinfo/UTC", "leapseconds", "Asia//Kolkata"})
        EXPECT_EQ(TimeGapOf(zone, now), std::nullopt) << zone;
}

TEST_F(ServerAccountsTest, ALoginAnnouncesFourWeeksOfEventsWithIdsThatStay) {
    // One second into the fourth week: MARBLE therefore began at now - 1 and runs for seven days,
    // and RUN begins at the moment it ends.
    now = server->Content().settings.eventsBegin + 3 * 7 * kDay + 1;
    const std::vector<EventMasterData> events = LogIn(ann).eventMasters;
    ASSERT_EQ(events.size(), server->Content().events.size());
    const auto marble = std::ranges::find(events, "MARBLE", &EventMasterData::name);
    const auto run = std::ranges::find(events, "RUN", &EventMasterData::name);
    EXPECT_EQ(std::tuple(marble->id, marble->begin, marble->end), std::tuple(111, now - 1, now - 1 + 7 * kDay));
    EXPECT_EQ(std::tuple(run->id, run->begin), std::tuple(203, marble->end));

    // The end itself no longer belongs to an event, so RUN is now first in the list, with the id
    // it was announced with.
    now = marble->end;
    EXPECT_EQ(LogIn(ann).eventMasters.front().id, run->id);
}

TEST_F(ServerAccountsTest, AReturnGiftComesOnceAndByMailAndKeepsNoticesAway) {
    // Notice 8 ends at this very moment and never appears, while 7 lasts through the whole test.
    server->Content().notices = {{{.end = now + 99 * kDay}, 7}, {{.end = now}, 8}};
    EXPECT_THAT(LogIn(ann).banners, IsEmpty());
    Upload(ann, {.star = StarTabData{.finalStage = 10030}});
    now += 3 * kDay;
    EXPECT_THAT(LogIn(ann), AllOf(Field(&RSLoginPacketBody::giftId, 0),
                                  Field(&RSLoginPacketBody::banners, ElementsAre(Field(&BannerData::id, 7)))));
    now += 7 * kDay;
    // Seven days have passed since the last login, but lastTime says that the game was played a
    // day ago, so there is no gift. This login starts the wait afresh, and seven more days without
    // play then bring it.
    EXPECT_EQ(LogIn(ann, {.loginType = 1, .lastTime = now - kDay}).giftId, 0) << "she has played offline";

    now += 7 * kDay;
    const RSLoginPacketBody login = LogIn(ann);
    EXPECT_EQ(std::tuple(login.giftId, login.giftQty), std::tuple(6, 10));
    EXPECT_THAT(login.banners, IsEmpty());
    // The login that gave the gift ended the absence, so the next one gives nothing and the
    // mailbox holds a single mail.
    EXPECT_EQ(LogIn(ann).giftId, 0);
    EXPECT_THAT(MailboxOf(ann), ElementsAre(AllOf(Field(&Mail::itemId, 6), Field(&Mail::quantity, 10))));
}

TEST_F(ServerAccountsTest, ThePresentComesWithTheSecondLoginOfASunday) {
    Upload(ann, {.star = StarTabData{.finalStage = 10030}});
    std::string presents;
    // Day 0 would be the Monday, so day 6 is the Sunday and the loop runs from Tuesday to the next
    // Monday.
    for (int day = 1; day <= 7; ++day) {
        now = kMonday + day * kDay;
        // Logins with relogin 1 do not count. The second that does is the third in this row, and
        // the two after it must not bring another present.
        for (const int relogin : {0, 1, 0, 1, 0}) {
            const std::optional<Mail> mail = LogIn(ann, {.loginType = 1, .relogin = relogin}).mailData;
            ASSERT_TRUE(mail);
            if (mail->id != 0) presents += fmt::format("day {}, relogin {}: {};", day, relogin, mail->itemId);
        }
    }
    EXPECT_EQ(presents, "day 6, relogin 0: 2001;");
    EXPECT_EQ(MailboxOf(ann).size(), 1U);
}

TEST_F(ServerAccountsTest, LogsAndInquiriesAreKeptWithoutTheDeviceIdAndNotForEver) {
    WirePlayer guest("guest-device");
    Connect(guest);
    for (int day = 0; day < 300; ++day) {
        const RQLogsUploadPacket logs{.udid = guest.udid, .returnLogs = {{.days = day}}};
        ASSERT_EQ(guest.Ask<RSLogsUploadPacket>(logs).code, NONE);
    }
    // A guest has no account, so the reports are stored under reporter 0. The oldest give way, so
    // the last one kept is that of day 299.
    const std::vector<std::string> logs = server->Stored().Reports(0, ReportKind::Logs);
    EXPECT_LT(logs.size(), 300U);
    EXPECT_EQ(FromMessagePack<RQLogsUploadPacket>(logs.back())->returnLogs.at(0).days, 299);
    EXPECT_THAT(logs.back(), Not(HasSubstr(guest.udid)));

    guest.SendBare(RQCustomerSatisfactionGuestBody{.request = "Help", .udid = guest.udid});
    EXPECT_EQ(guest.Receive<RSCustomerSatisfactionGuestBody>().code, NONE);
    EXPECT_THAT(server->Stored().Reports(0, ReportKind::Inquiry),
                ElementsAre(AllOf(HasSubstr("Help"), Not(HasSubstr(guest.udid)))));
    // A request that is too long is refused openly instead of being cut.
    const RQCustomerSatisfactionBody endless{.request = std::string(100'000, 'x')};
    EXPECT_EQ(ann.Ask<RSCustomerSatisfactionBody>(endless).code, NOT_ALLOWED_ACCESS);
}

TEST_F(ServerAccountsTest, TheManyLogsOfAFormerServerLeaveByAndByAlsoThoseOfPlayersWhoAreGone) {
    const TemporaryFolder folder;
    // Opening the store once creates its tables, and it is closed again before the file is filled
    // directly.
    ASSERT_TRUE(Store::Open(folder.Where()));
    {
        Result<Database> file = Database::Open(folder / "players.db", "", Damaged::Refused);
        // The 800 rows alternate between reporters 1 and 2 and, in pairs, between the two kinds,
        // which makes 200 for each combination.
        file->Run("WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 799) "
                  "INSERT INTO reports SELECT NULL, 1 + i % 2, i / 2 % 2, i, x'' FROM n");
        ASSERT_TRUE(file->Commit());
    }
    Result<Store> store = Store::Open(folder.Where());
    const auto countOf = [&](int64_t reporter, ReportKind kind) { return store->Reports(reporter, kind).size(); };
    ASSERT_EQ(countOf(2, ReportKind::Logs), 200U);
    // Only reporter 3 writes, yet the other two must come down from 200 logs to 20 each. That is
    // 360 rows in 50 calls, so each call has to clear more than seven old logs of others on
    // average. Inquiries are left alone.
    for (int i = 0; i < 50; ++i) store->AddReport(3, ReportKind::Logs, now, "new", 1000);
    for (const int64_t reporter : {1, 2, 3}) EXPECT_EQ(countOf(reporter, ReportKind::Logs), 20U);
    EXPECT_EQ(countOf(2, ReportKind::Inquiry), 200U);
}

TEST_F(ServerAccountsTest, AFloodOfReportsCrowdsOutOnlyItsSendersOwn) {
    server->Content().settings.reportBytes = 100'000;
    // Each call connects a guest with the same device id, so only the address tells the senders
    // apart.
    const auto write = [this](std::string address, const std::string& words) {
        server->SetAddress(std::move(address));
        WirePlayer guest("guest");
        Connect(guest);
        guest.SendBare(RQCustomerSatisfactionGuestBody{.request = words});
        return guest.Receive<RSCustomerSatisfactionGuestBody>().code;
    };
    ASSERT_EQ(write("203.0.113.1", "My parcel is lost"), NONE);
    // These come to 3.75 million bytes against a limit of 100'000, and still the letter from the
    // other address has to remain.
    for (int i = 0; i < 250; ++i) ASSERT_EQ(write("203.0.113.2", std::string(15'000, 'x')), NONE);
    EXPECT_THAT(ListLetters(server->Stored()), HasSubstr("My parcel is lost"));

    // Each log takes a little over 40'000 bytes, so two fit into 100'000 and a third does not. The
    // older ones go, which leaves days 3 and 4.
    for (int day = 1; day <= 4; ++day) {
        const RQLogsUploadPacket logs{.playLog2s = {{.itemUsedCnt = std::string(40'000, 'x')}},
                                      .returnLogs = {{.days = day}}};
        ASSERT_EQ(ann.Ask<RSLogsUploadPacket>(logs).code, NONE);
    }
    std::vector<int> daysKept;
    for (const std::string& logs : server->Stored().Reports(ann.envelope.userKey, ReportKind::Logs))
        daysKept.push_back(FromMessagePack<RQLogsUploadPacket>(logs)->returnLogs.at(0).days);
    EXPECT_THAT(daysKept, ElementsAre(3, 4));
    const RQLogsUploadPacket tooMuch{.playLog2s = {{.itemUsedCnt = std::string(100'000, 'x')}}};
    // A log that can never fit is answered as if it were taken but is not stored, and it does not
    // push out the two already there.
    EXPECT_EQ(ann.Ask<RSLogsUploadPacket>(tooMuch).code, NONE) << "or the game would send it for ever";
    EXPECT_EQ(server->Stored().Reports(ann.envelope.userKey, ReportKind::Logs).size(), 2U);
}

TEST_F(ServerAccountsTest, AnAddressBringsOnlySoManyNewAccountsADay) {
    server->Content().settings.newAccountsADay = 2;
    const auto logIn = [this](std::string address, std::string udid) {
        server->SetAddress(std::move(address));
        WirePlayer player(std::move(udid));
        Connect(player);
        return player.LogIn().code;
    };
    const std::string school = "203.0.113.1";
    EXPECT_EQ(logIn(school, "bob"), NONE);
    EXPECT_EQ(logIn(school, "cleo"), NONE);
    EXPECT_EQ(logIn(school, "dora"), NOT_ALLOWED_ACCESS);
    EXPECT_EQ(logIn(school, "bob"), NONE) << "whoever has an account plays on";
    EXPECT_EQ(logIn("203.0.113.2", "emil"), NONE);
    EXPECT_EQ(logIn("", "finn"), NONE);
    // The clock goes a day ahead and then back to the first day, whose two accounts were used up.
    // A changed day in either direction starts a new count.
    for (const int64_t days : {1, -1}) {
        now += days * kDay;
        EXPECT_EQ(logIn(school, fmt::format("dora{}", days)), NONE) << "also if the clock was wrong";
    }
}

TEST_F(ServerAccountsTest, ANetworkTriesOnlySoManySignInNamesADayButThoseOfItsOwnGamesAlways) {
    // The allowance grows with the hours: of the five names a day, three may be tried by now.
    constexpr int kMost = 3; // By ten o'clock.
    server->Content().settings.namesADay = 5;
    Link(ann, "ann");
    WirePlayer neighbour = LoggedIn("neighbour");
    server->SetAddress("203.0.113.1");
    WirePlayer guesser = LoggedIn("guesser");
    const auto search = [](WirePlayer& player, const std::string& name) {
        player.SendBare(RQFindLoginPacket{.finds = {{3, name}}});
        return player.Receive<RSFindLoginPacketBody>().code;
    };
    const auto befriend = [&](const RQFriendRequestPacketBody& request) {
        return guesser.Ask<RSFriendRequestPacketBody>(request).code;
    };
    for (int step = 0; step < 3; ++step) {
        // The same three names are repeated in every round. If a repetition counted again, the
        // second round would already be refused.
        for (int name = 0; name < kMost; ++name) ASSERT_EQ(search(guesser, std::to_string(name)), NONE) << "one try";
    }
    // Search, sign-in, link and friend request all draw on one allowance, so none of them is a way
    // round the others. A friend request that gives the player's key is not counted.
    EXPECT_EQ(search(guesser, "ann"), NOT_ALLOWED_ACCESS);
    EXPECT_EQ(guesser.LogIn(SocialLogin("ann")).code, NOT_ALLOWED_ACCESS);
    EXPECT_EQ(Link(guesser, "ann").code, NOT_ALLOWED_ACCESS);
    EXPECT_EQ(befriend({"0", "1234"}), NOT_ALLOWED_ACCESS);
    EXPECT_EQ(befriend({std::to_string(ann.envelope.userKey), "0"}), NONE);

    EXPECT_EQ(search(neighbour, "ann"), NONE) << "from this machine";
    LogIn(ann, SocialLogin("ann"));
    EXPECT_EQ(search(ann, "ann"), NONE);
    // Without any noted visit her own sign-in must still pass, and LogIn notes her here again.
    server->Stored().RemoveVisitsFromElsewhere("", ann.envelope.userKey); // As former servers noted none.
    LogIn(ann, SocialLogin("ann"));

    now += kDay / 2;
    // Twelve hours later there is room for one more name but not for two. After another twelve a
    // new day has begun and "bob" may be tried.
    EXPECT_EQ(search(guesser, "ann"), NONE) << "more come over the day";
    EXPECT_EQ(search(guesser, "bob"), NOT_ALLOWED_ACCESS);
    now += kDay / 2;
    EXPECT_EQ(search(guesser, "bob"), NONE);
}

TEST_F(ServerAccountsTest, AnOperatorReadsEverybodysLettersAndNoneSteersTheTerminal) {
    const RQCustomerSatisfactionBody letter{.type = 2, .request = "고마워\n\x1b[2J", .email = "ann@loft.test\r"};
    ASSERT_EQ(ann.Ask<RSCustomerSatisfactionBody>(letter).code, NONE);
    // She is logged in, but a guest's letter carries no session, so the list shows it as a
    // guest's.
    ann.SendBare(RQCustomerSatisfactionGuestBody{.type = 4, .request = "Help", .email = "pip@loft.test"});
    ASSERT_EQ(ann.Receive<RSCustomerSatisfactionGuestBody>().code, NONE);

    // Control characters come out as U+FFFD, so the terminal prints [2J as text instead of obeying
    // it. A line break in a letter is kept, but the new line is indented like the rest.
    EXPECT_EQ(ListLetters(server->Stored()),
              "2027-03-01 10:00 UTC, from player " + std::to_string(ann.envelope.userKey) +
                  ", topic 2:\n    ann@loft.test\uFFFD\n    고마워\n    \uFFFD[2J\n\n"
                  "2027-03-01 10:00 UTC, from a guest, topic 4:\n    pip@loft.test\n    Help\n\n");
}

TEST_F(ServerAccountsTest, NoLetterLooksLikeTwoOnATerminal) {
    const std::string forged = "2027-03-01 10:00 UTC, from player 7, topic 1:";
    const std::string ten = "ten bytes ";
    const auto repeated = [](int times, std::string_view text) {
        std::string all;
        while (times-- > 0) all += text;
        return all;
    };
    // A heading starts at the left edge and quoted text is indented by four. Long lines are broken
    // here with a new indent, since a terminal that wrapped them itself would put the rest at the
    // left edge, where it would pass for a heading.
    const std::pair<std::string, std::string> cases[] = {
        {repeated(76, " ") + forged, repeated(60, " ") + "\n    " + repeated(16, " ") + forged},
        {repeated(76, "x") + forged, repeated(72, "x") + "\n    xxxx" + forged},
        {repeated(38, "고") + forged, repeated(36, "고") + "\n    고고" + forged},
        {repeated(7, ten) + "end\nnext", repeated(6, ten) + "\n    " + ten + "end\n    next"},
    };
    for (const auto& [words, quoted] : cases) EXPECT_EQ(Quoted(words), "    " + quoted + "\n");
    constexpr int kNarrow = 50;
    EXPECT_EQ(Quoted(repeated(46, " ") + forged, kNarrow), "    " + repeated(30, " ") + "\n    " + repeated(16, " ") +
                                                               "2027-03-01 10:00 \n    UTC, from player 7, topic 1:\n");
}

TEST_F(ServerAccountsTest, AnOperatorSeesWhatAPlayerHasBoughtAndSignsInWith) {
    const int64_t player = ann.envelope.userKey;
    ASSERT_EQ(Link(ann, "O'Hara\x1b[2J").code, NONE);
    ASSERT_EQ(Upload(ann, {.items = {{{.itemId = 1011, .quantity = 3}}}, .gold = GoldTabData{.gold = 70}}), NONE);
    server->Stored().AddPurchase(player, "order", {102, now});
    server->Stored().AddMail(player, {.itemId = 6, .quantity = 275, .expire = kMailNeverExpires});
    // The output names the quantity before the item, 3x1011. The mail that never expires is
    // counted as a bought one, and the escape character in the sign-in name is replaced as in
    // letters.
    EXPECT_THAT(*AboutPlayer(server->Stored(), player),
                AllOf(HasSubstr(" 70 gold,"), HasSubstr(" 3x1011 "),
                      HasSubstr("Bought product 102 on 2027-03-01 10:00 UTC\n"
                                "Bought mails that wait in the mailbox: 1\n"
                                "Signs in at GooglePlay as\n    O'Hara\uFFFD[2J\n")));
    EXPECT_FALSE(AboutPlayer(server->Stored(), player + 1));
}

TEST_F(ServerAccountsTest, NonsenseCostsItsSenderTheSocketAndOneLogLine) {
    WirePlayer bob = LoggedIn("bob-device");
    // In MessagePack \x91 opens an array of one element, so this is 700'000 arrays, one inside the
    // other. A reader that went down without a limit would run out of stack.
    const std::string deep = "\x81\xa1x" + std::string(700'000, '\x91');
    const auto upload = [&](std::string_view body) {
        return EventFrame("RQCacheUploadAllPacket", PackRequest(ann.envelope, body));
    };
    // These are functions because upload needs the envelope of the login made just before each
    // frame is sent; a frame built ahead would carry an outdated session.
    const std::vector<std::function<std::string()>> frames{
        [] { return ""; },
        [] { return "hello"; },
        [] { return R"(42["RQLoginPacket","%%%"])"; },
        [] { return "42" + std::string(500'000, '['); },
        [] { return "2" + std::string(Server::kLongestFrame, ' '); },
        [] { return EventFrame("RQNothing", "\x80"); },
        [&] { return EventFrame("RQLoginPacket", deep); },
        [&] { return upload(deep); },
        [&] { return upload(""); },
        [&] { return upload("\xc0"); },
        [&] { return upload("\x81\xa4item\x81\xa5items\xdd\xff\xff\xff\xff"); },
        [&] { return upload("\x81\xa4item\x81\xa5items\xdc\xff\xff" + std::string(0xffff, '\x80')); },
        [&] { return upload("\x81\xa4gold\xa6secret"); },
    };
    for (size_t i = 0; i < frames.size(); ++i) {
        SCOPED_TRACE(i);
        // Each frame costs ann her socket, so she logs in anew, and the state to compare with is
        // taken only after that.
        LogIn(ann);
        const std::string stored = AllStoredOf(ann);
        const size_t linesBefore = server->Said().size();
        ann.link->Send(frames[i]());
        EXPECT_EQ(ann.Receive<RSCacheAllUploadPacket>().code, NO_ANSWER);
        EXPECT_TRUE(ann.isClosed);
        EXPECT_EQ(server->Said().size(), linesBefore + 1);
        EXPECT_EQ(AllStoredOf(ann), stored);
    }
    // Bob's connection has been open all along and must not suffer from what came over ann's.
    EXPECT_EQ(UploadGold(bob, 1), NONE);
    // The log may repeat neither the content of a refused frame nor a device id; "secret" was the
    // value sent in the last frame.
    EXPECT_THAT(server->Said(), testing::Each(Not(testing::ContainsRegex("secret|-device|local[0-9]"))));
}

} // namespace
} // namespace server
