/*
 * Plays the game's side against a test server and checks which changes to a save are accepted and
 * stored. A request carries the sync id in the player's envelope, and an accepted change leaves a
 * new id there, so the order of uploads, logins and lost answers decides what the next request may
 * do. FailOnce arms a fault under a packet's name before the request that meets it: under a
 * request's name it strikes before anything is stored, under an answer's name afterwards. TabsOf
 * and AllStoredOf then show what the save holds. Ann, the server and the clock `now` come from
 * ServerTest.
 */
#include "engine/core/Json.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::ElementsAre;

// ComeBack and AnnsTablet are the two ways to meet a save again: from the same device with the id
// it last heard, or from another device of the account. SendGold and Open belong together, as one
// returns a mail's id in the form in which the other sends it.
class ServerChangesTest : public ServerTest {
protected:
    /// Logs in again, but keeps the sync id that the save has.
    RSLoginPacketBody ComeBack(WirePlayer& player) const {
        // Logging in puts another sync id into the envelope, so the old one is read first and put
        // back afterwards. The next upload then shows the server the last change whose answer this
        // device received.
        const int64_t savedId = player.envelope.syncId;
        RSLoginPacketBody login = LogIn(player);
        player.envelope.syncId = savedId;
        return login;
    }

    // Linking comes first, so that the tablet's social login finds Ann's account. The tablet has
    // an envelope of its own, so its changes do not move the id that Ann holds.
    WirePlayer AnnsTablet() {
        Link(ann, "ann");
        WirePlayer tablet("tablet");
        LogIn(tablet, SocialLogin("ann"));
        return tablet;
    }

    // A mail with `expire` left at 0 is listed and can be opened, while one with a time before
    // `now` cannot. The id is returned as text because the request to open mails names them by
    // strings.
    std::string SendGold(int quantity, int64_t expire = 0) const {
        return std::to_string(
            server->AddMail(ann.envelope.userKey, {.itemId = 10, .quantity = quantity, .expire = expire}).id);
    }

    // `total` is the whole balance after opening, as the game has reckoned it, and not the gold in
    // the mails: a letter of 5 is opened with 505, and 505 is what the save then holds.
    auto Open(std::vector<std::string> ids, int64_t total) {
        return ann.Ask<RSMailOpenPacketBody>(RQMailOpenPacketBody{.mails = std::move(ids), .gold = GoldTabData{total}});
    }
};

TEST_F(ServerChangesTest, ANewAccountDownloadsTheStartingStateUnderItsLoginId) {
    // Set to 0, so that the comparison below proves that the download's answer has brought the id
    // and that it is not just left from the login.
    const int64_t loginId = std::exchange(ann.envelope.syncId, 0);
    const auto [code, tabs] = ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket());
    EXPECT_EQ(code, NONE);
    EXPECT_GT(loginId, 0);
    EXPECT_EQ(ann.envelope.syncId, loginId);
    EXPECT_EQ(tabs.gold.gold, server->Content().newAccount.goldInit);
    EXPECT_EQ(tabs.item.items.size(), server->Content().newAccount.itemIdInit.size());
    EXPECT_EQ(tabs.heart.heartRT, now);
}

TEST_F(ServerChangesTest, AChangeNeedsTheCurrentIdEvenFromTheWriter) {
    const int64_t before = ann.envelope.syncId;
    ASSERT_EQ(UploadGold(ann, 600), NONE);
    EXPECT_NE(ann.envelope.syncId, before);

    // Mail and snapshot are made after the accepted upload, so that only the three refused
    // requests lie between the snapshot and the last check.
    const std::string mail = SendGold(5);
    const std::string stored = AllStoredOf(ann);
    // This id is just one change old, and Ann's own device made that change. Uploading, opening
    // mail and renaming must refuse it alike.
    ann.envelope.syncId = before;
    EXPECT_EQ(UploadGold(ann, 700), ASYNC_CACHE_ID);
    EXPECT_EQ(Open({mail}, 705).code, ASYNC_CACHE_ID);
    EXPECT_EQ(ann.Ask<RSUserNameChangePacketBody>(RQBUserNameChangePacketBody{"Ann"}).code, ASYNC_CACHE_ID);
    EXPECT_EQ(AllStoredOf(ann), stored);
}

TEST_F(ServerChangesTest, UploadingAllMendsLostAnswersHoweverManyInARow) {
    ASSERT_EQ(UploadGold(ann, 600), NONE);
    server->FailOnce("RSCacheChangeUploadPacket", {Kind::Lose});
    ASSERT_EQ(UploadGold(ann, 700), NO_ANSWER);
    ComeBack(ann);
    // The crash meets the answer, when 800 is already stored. Ann is now two changes behind, 700
    // and 800, and still holds the id that came with 600.
    server->FailOnce("RSCacheAllUploadPacket", {Kind::Crash});
    ASSERT_EQ(UploadAll(ann, 800), NO_ANSWER);
    EXPECT_EQ(TabsOf(ann).gold.gold, 800);

    server->Start();
    ComeBack(ann);
    // The whole save is accepted at that old id, since no other device has changed it in between.
    // Going back from 800 to 600 shows that the upload replaces what is stored, whichever balance
    // is higher.
    EXPECT_EQ(UploadAll(ann, 600), NONE);
    EXPECT_EQ(TabsOf(ann).gold.gold, 600);
}

TEST_F(ServerChangesTest, AnotherDeviceCannotUploadAllOverAChangeItHasNotSeen) {
    WirePlayer tablet = AnnsTablet();
    ASSERT_EQ(UploadGold(tablet, 900), NONE);
    // Ann is one change behind, as after a lost answer, but this change is the tablet's. Accepting
    // her whole save would wipe out the 900.
    ComeBack(ann);
    EXPECT_EQ(UploadAll(ann, 1), ASYNC_CACHE_ID);
    EXPECT_EQ(TabsOf(ann).gold.gold, 900);
}

TEST_F(ServerChangesTest, AnAccountIsNewToItsDeviceUntilThatHasHeardOfAChange) {
    EXPECT_TRUE(LogIn(ann).IsNewAccount());

    ann.envelope.syncId = now; // As a save has it that was only played offline.
    server->FailOnce("RSCacheAllUploadPacket", {Kind::Cut});
    ASSERT_EQ(UploadAll(ann, 900), NO_ANSWER);
    EXPECT_TRUE(ComeBack(ann).IsNewAccount());
    // To the tablet the same account is not new, although Ann's device, which got no answer to its
    // upload, was still told so at its last login.
    Link(ann, "ann");
    WirePlayer tablet("tablet");
    EXPECT_FALSE(LogIn(tablet, SocialLogin("ann")).IsNewAccount());

    ComeBack(ann);
    // Again an id that did not come from the server. This time the answers arrive, and the next
    // login no longer calls the account new.
    ann.envelope.syncId = now + 60;
    ASSERT_EQ(UploadAll(ann, 950), NONE);
    ASSERT_EQ(UploadGold(ann, 1000), NONE);
    EXPECT_FALSE(LogIn(ann).IsNewAccount());
}

TEST_F(ServerChangesTest, AnUploadFromAClosedSocketCannotOvertakeANewerOne) {
    // The request is held back and not lost: Ann gives up on it and uploads 700 after a new login,
    // and only EndDelays lets the 600 go on. It has to fail by its old session, or it would
    // overwrite the newer save.
    server->FailOnce("RQCacheUploadAllPacket", {.delay = 20});
    ASSERT_EQ(UploadAll(ann, 600), NO_ANSWER);
    ComeBack(ann);
    ASSERT_EQ(UploadAll(ann, 700), NONE);
    server->EndDelays();
    EXPECT_THAT(server->Said().back(), testing::HasSubstr("SESSION_WRONG"));
    EXPECT_EQ(TabsOf(ann).gold.gold, 700);
}

TEST_F(ServerChangesTest, ACrashBeforeTheFlushLeavesNoTraceAndNoAnswer) {
    const std::string mail = SendGold(5);
    const std::string stored = AllStoredOf(ann);
    // Balance and mail must change together: if 505 were stored while the mail stayed closed, its
    // gold could be taken twice.
    server->FailOnce("RQMailOpenPacketBody", {Kind::Crash});
    EXPECT_EQ(Open({mail}, 505).code, NO_ANSWER);
    EXPECT_TRUE(ann.isClosed);
    EXPECT_EQ(AllStoredOf(ann), stored);
}

TEST_F(ServerChangesTest, AFailingStoreConfirmsNothingAndRecovers) {
    const std::string stored = AllStoredOf(ann);
    // One login is given to two accounts directly in the store, which makes the next write fail.
    // Ann's upload has no part in the clash, but it must not be confirmed when it could not be
    // written.
    server->Stored().AddIdentity(1, {LoginType::ID, "twice"});
    server->Stored().AddIdentity(2, {LoginType::ID, "twice"});
    EXPECT_EQ(UploadGold(ann, 600), NO_ANSWER);
    EXPECT_TRUE(ann.isClosed);
    EXPECT_EQ(AllStoredOf(ann), stored);

    ComeBack(ann);
    // The same change goes through with the id she kept, so the failed write has neither moved the
    // save on nor left the clash behind to spoil later writes.
    EXPECT_EQ(UploadGold(ann, 600), NONE);
}

TEST_F(ServerChangesTest, MailsOpenOnceAndAllOrNone) {
    const std::string first = SendGold(5);
    const std::string second = SendGold(7);
    const std::string expired = SendGold(9, now - 1);
    const WirePlayer bob = LoggedIn("bob-device");
    const std::string bobs = std::to_string(server->AddMail(bob.envelope.userKey, {}).id);
    // Four mails were sent, but the expired one and Bob's do not count for Ann.
    EXPECT_EQ(ann.Ask<RSMailListPacketBody>(RQMailListPacketBody()).body.count, 2);

    const auto [code, opened] = Open({first}, 505);
    ASSERT_EQ(code, NONE);
    EXPECT_THAT(opened.openMails, ElementsAre(std::stoll(first)));
    EXPECT_THAT(opened.mails, ElementsAre(testing::Field(&Mail::quantity, 7)));
    EXPECT_EQ(TabsOf(ann).gold.gold, 505);

    const std::string stored = AllStoredOf(ann);
    // Each request pairs the good second mail with one bad id: one already opened, the same mail
    // twice, an expired one, somebody else's, and a text that is no number. The second mail must
    // stay closed and the 999 must not be stored.
    for (const std::string& bad : {first, second, expired, bobs, std::string("1 OR 1")}) {
        EXPECT_EQ(Open({second, bad}, 999).code, MAIL_EXPIRED) << bad;
        EXPECT_EQ(AllStoredOf(ann), stored) << bad;
    }
}

TEST_F(ServerChangesTest, ALetterWithAnUnknownItemKeepsNoOtherClosed) {
    const Mail unknown = server->AddMail(ann.envelope.userKey, {.itemId = 777777, .quantity = 1});
    const std::string gold = SendGold(5);
    // Unlike a bad id, an unknown item does not fail the whole request. Its letter is left out and
    // stays in the mailbox, and NO_PRODUCT comes only when nothing else was asked for.
    const auto [code, opened] = Open({std::to_string(unknown.id), gold}, 505);
    ASSERT_EQ(code, NONE);
    EXPECT_THAT(opened.openMails, ElementsAre(std::stoll(gold)));
    EXPECT_THAT(opened.mails, ElementsAre(testing::Field(&Mail::id, unknown.id)));
    EXPECT_EQ(Open({std::to_string(unknown.id)}, 505).code, NO_PRODUCT);
}

TEST_F(ServerChangesTest, AFullMailboxIsOpenedInPortionsThatBeginWithBoughtGoods) {
    constexpr int kGifts = 1200;
    for (int i = 0; i < kGifts; ++i)
        server->Stored().AddMail(ann.envelope.userKey, {.itemId = 10, .quantity = 1, .expire = now + kDay});
    // Sent last and without an expiry, yet it must head the list, before 1200 older gifts that
    // expire.
    const std::string bought = SendGold(100);

    std::vector<Mail> mails = ann.Ask<RSMailListPacketBody>(RQMailListPacketBody()).body.mails;
    ASSERT_FALSE(mails.empty());
    EXPECT_EQ(std::to_string(mails.front().id), bought);
    int opened = 0;
    // Each answer brings the next portion, so the list is asked for just once. With at most 500 a
    // time, the 1201 mails take at least three rounds. `opened` also serves as the balance, whose
    // value does not matter here.
    while (!mails.empty()) {
        ASSERT_LE(mails.size(), 500U);
        std::vector<std::string> ids;
        for (const Mail& mail : mails) ids.push_back(std::to_string(mail.id));
        const auto answer = Open(ids, opened);
        ASSERT_EQ(answer.code, NONE);
        opened += static_cast<int>(answer.body.openMails.size());
        mails = answer.body.mails;
    }
    EXPECT_EQ(opened, kGifts + 1);
}

TEST_F(ServerChangesTest, StarsByMailDoNotCloseChestsAgain) {
    ASSERT_EQ(Upload(ann, {.star = StarTabData{3, 10016, 10015}}), NONE);
    // The request fills in `star` alone and leaves the other two fields at their defaults. The
    // server must take the 5 but keep 10016 and 10015 from the save.
    const RQMailOpenPacketBody request{.mails = {SendGold(0)}, .star = StarTabData{.star = 5}};
    ASSERT_EQ(ann.Ask<RSMailOpenPacketBody>(request).code, NONE);
    EXPECT_EQ(TabsOf(ann).star, (StarTabData{5, 10016, 10015}));
}

TEST_F(ServerChangesTest, OnlyTheMailsWhoseAnswerWasLostReturn) {
    ASSERT_EQ(Open({SendGold(5)}, 505).code, NONE);
    server->FailOnce("RSMailOpenPacketBody", {Kind::Lose});
    // The mail is opened in the store, but Ann's save still has 505 and the id from before. An
    // hour later the mail's 60 seconds are long over.
    ASSERT_EQ(Open({SendGold(7, now + 60)}, 512).code, NO_ANSWER);

    now += 3600;
    ComeBack(ann);
    // Uploading the older save undoes the opening that Ann never heard of, so the letter of 7
    // comes back although its time has run out. The letter of 5 stays away, because its answer had
    // arrived.
    ASSERT_EQ(UploadAll(ann, 505), NONE);
    const std::vector<Mail> mails = ann.Ask<RSMailListPacketBody>(RQMailListPacketBody()).body.mails;
    ASSERT_THAT(mails, ElementsAre(testing::Field(&Mail::quantity, 7)));

    ASSERT_EQ(Open({std::to_string(mails[0].id)}, 512).code, NONE);
    server->FailOnce("RSCacheChangeUploadPacket", {Kind::Lose});
    ASSERT_EQ(UploadGold(ann, 400), NO_ANSWER);
    ComeBack(ann);
    // The lost answer now belongs to a plain upload made after the opening was confirmed, so this
    // whole upload must not bring the 7 back a second time.
    ASSERT_EQ(UploadAll(ann, 400), NONE);
    EXPECT_THAT(MailboxOf(ann), testing::IsEmpty());
}

TEST_F(ServerChangesTest, ADifferenceIsMergedByKeys) {
    const AllTabs before{.gold = {.gold = 7},
                         .item = {{{1, 3}, {2, 3}}},
                         .collect = CollectTabData{.rewarded = {5}},
                         .quest = {100, {{.questId = 1}, {.questId = 2}}},
                         .evt = {{{"RUN", 103}, {"BOMB", 105}}},
                         .adreward = {100, {{1, 3}, {2, 3}}},
                         .building = {{{.id = 1, .lv = 1}, {.id = 2, .lv = 1}}}};
    ASSERT_EQ(ann.Ask<RSCacheAllUploadPacket>(RQCacheUploadAllPacket{before}).code, NONE);
    // Lists are merged entry by entry: item 2 falls to 0 but keeps its entry, while level 0
    // removes building 1. Collect adds just the 3, as 5 is there already. The quests carry the
    // same 100 as before and are merged by `questId`; the rewards carry 200 instead of 100 and
    // replace the old list whole, so the entry for 1 is gone.
    ASSERT_EQ(Upload(ann, {.items = {{{2, 0}, {3, 1}}},
                           .collectRewarded = {{3, 5}},
                           .events = {{{"RUN", 203}}},
                           .buildings = {{{.id = 1, .lv = 0}}},
                           .user = UserTabData{.avatar = 2, .pid = "forged", .name = "Forged"},
                           .quest = QuestTabData{100, {{.questId = 2, .count = 9}}},
                           .adreward = AdrewardTabData{200, {{2, 1}}},
                           .stages = {{{10001, 2}}}}),
              NONE);

    const AllTabs after = TabsOf(ann);
    const Account account = *server->AccountOf(ann.envelope.userKey);
    const AllTabs expected{.gold = {.gold = 7},
                           .user = {.avatar = 2, .pid = account.pid, .name = account.name},
                           .item = {{{1, 3}, {2, 0}, {3, 1}}},
                           .collect = CollectTabData{.rewarded = {5, 3}},
                           .quest = {100, {{.questId = 1}, {.questId = 2, .count = 9}}},
                           .evt = {{{"BOMB", 105}, {"RUN", 203}}},
                           .adreward = {200, {{2, 1}}},
                           .building = {{{.id = 2, .lv = 1}}},
                           .stage = StageClearTabData{{{10001, 2}}}};
    EXPECT_EQ(ToJson(after), ToJson(expected));
}

TEST_F(ServerChangesTest, OpenedMailsThatTheServerLacksAreNotedForTwoMonthsAndOnlySoMany) {
    // The ids are built as times in nanoseconds, which is how the server can tell a mail's age
    // from its id alone.
    const int64_t latest = kMonday * 1'000'000'000;
    for (const auto& [daysAgo, noted] : {std::pair(59, 10'000u), std::pair(61, 0u)}) {
        std::vector<int64_t> opened(50'000);
        std::iota(opened.begin(), opened.end(), latest - daysAgo * kDay * 1'000'000'000);
        // The list is sent half and then whole, so a longer list sent again must not push the
        // notes past 10,000. After the ids from 61 days ago none are noted, so those of the round
        // before are gone as well.
        for (const size_t sent : {opened.size() / 2, opened.size()})
            EXPECT_EQ(Upload(ann, {.openedMails = std::vector(opened.begin(), opened.begin() + sent)}), NONE);
        EXPECT_EQ(server->Stored().OpenedMails(ann.envelope.userKey).size(), noted);
    }
}

TEST_F(ServerChangesTest, AGameBringsLostGoodsBackButNoInvitationsAndNotWithoutEnd) {
    const auto upload = [this](int64_t firstId, int count, const std::string& content = "") {
        RQCacheUploadAllPacket all;
        for (int64_t id = firstId; id < firstId + count; ++id)
            all.boughtMails.push_back(
                {.itemId = 6, .quantity = 1, .id = id, .expire = kMailNeverExpires, .content = content});
        EXPECT_EQ(ann.Ask<RSCacheAllUploadPacket>(all).code, NONE);
        return server->Stored().CountGoods(ann.envelope.userKey);
    };
    // The mail with a content is the invitation, and it is not brought back. The same id without
    // content is accepted in the next upload.
    EXPECT_EQ(upload(1, 1, "7"), 0);
    EXPECT_EQ(upload(1, 600), 600);
    ASSERT_EQ(Open({"1"}, 1).code, NONE);
    // Ids 101 to 700 are sent, of which 101 to 600 are there already, so 100 are added to 600. The
    // opened mail 1 is still counted. The last upload would make 1300 and is held at 1000.
    EXPECT_EQ(upload(101, 600), 700) << "those that are there take no room";
    EXPECT_EQ(upload(1001, 600), 1000);
}

TEST_F(ServerChangesTest, ASaveCannotGrowWithoutEnd) {
    ResponseError code = NONE;
    for (int round = 0; round < 10 && code == NONE; ++round) {
        std::vector<PimData> residents(5000);
        // The ids differ over all rounds, so merging cannot keep the list short. At the latest the
        // tenth round, with 50,000 residents, has to be refused.
        for (int i = 0; i < 5000; ++i) residents[i].id = round * 5000 + i;
        code = Upload(ann, {.pims = residents});
    }
    EXPECT_EQ(code, NOT_ALLOWED_ACCESS);
    // The refusal has not locked the save: a small change still goes through.
    EXPECT_EQ(UploadGold(ann, 600), NONE);
}

} // namespace
} // namespace server
