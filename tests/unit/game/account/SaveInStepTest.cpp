// One story for each rule of docs/save-in-step.md. Each ends with an undisturbed login, after which the server must
// hold what the device holds, and both what the player has earned.

#include "game/account/GameAccountManager.h"
#include "game/account/SaveSync.h"
#include "game/frame/LoginState.h"
#include "game/net/WebManager.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/UploadForms.h"
#include "game/save/files/SaveCodec.h"
#include "game/save/files/SaveFolder.h"
#include "server/Removal.h"
#include "support/SyncRig.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using Kind = SyncRig::Fault::Kind;

// A fault on an RQ name strikes the request, before the server has stored anything. One on an RS
// name strikes the answer, when the server has stored the change and the device does not know it.
constexpr std::string_view kUpload = "RQCacheChangeUploadPacket";
constexpr std::string_view kUploadAnswer = "RSCacheChangeUploadPacket";
constexpr std::string_view kWholeUpload = "RQCacheUploadAllPacket";
constexpr std::string_view kWholeUploadAnswer = "RSCacheAllUploadPacket";
constexpr std::string_view kMailAnswer = "RSMailOpenPacketBody";
constexpr float kLongerThanTimeOut = 15;
constexpr int kMailGold = 100;

// Belongings are written as {gold, stages} throughout. A win adds a stage and kWinGold, which is
// 10, so the expected pairs can be summed by hand from the steps of each test.
class SaveInStep : public testing::Test, public SyncRig {
protected:
    explicit SaveInStep(ServerKind kind = ServerKind::Shared) : SyncRig(kind) {}

    static CachingManager& Save() { return *CachingManager::Instance(); }

    /// Logged in, with one stage that the server knows of.
    void BeginInStep() {
        // An ASSERT that fails in a helper ends the helper and not the test that called it, so
        // look at the first failure reported, as later ones may merely follow from it.
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Win();
        Upload();
        ASSERT_EQ(OnServer(), (Belongings{10, 1}));
    }

    // Returns when the exchange has come to rest. Tests that must act while an upload is under way
    // call SaveSync themselves and use Wait instead.
    void Upload() {
        SaveSync::RequestUploadChangedCache();
        ASSERT_TRUE(Settle());
    }

    // Held-back messages are let go before the login, so that a late one gets its chance to do
    // harm before the states are compared. Equal gold and stages would not prove equal saves,
    // hence Differences, and IsAsyncCaching shows that the device also knows it has nothing left
    // to send.
    void ExpectAtLast(Belongings earned) {
        Server().EndDelays();
        Wait(1);
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Upload();
        EXPECT_EQ(OnDevice(), earned);
        EXPECT_EQ(OnServer(), earned);
        EXPECT_EQ(Differences(), "");
        EXPECT_FALSE(Save().IsAsyncCaching());
    }

    // Changes gold alone on the server's side and leaves the stage count: {10, 1} becomes {510, 1}
    // there while this device hears nothing of it.
    void EarnElsewhere(int64_t gold) {
        PlayElsewhere([gold](AllTabs& tabs) { tabs.gold.gold += gold; });
    }

    /// What a town and its clock do while nobody plays.
    static void LetTimePass() {
        GamePlayFile& play = Save().GameCache();
        // Builds each entry anew and carries over just id and c. A change of c made before this
        // call therefore survives it, which ACostumeIsNoWorkOfTime relies on.
        for (auto& [id, resident] : play.worldCache.pims)
            resident = {.id = id, .c = resident.c, .s = 1, .p = 5, .e = 6, .d = 7};
        play.inventoryCache.heart.heart += 1;
        play.inventoryCache.heart.heartRT += 1800;
        play.userCache.user.hsRefresh += 86400;
        ++play.userCache.playPass.season;
        // The fields above were changed directly, so the save is marked dirty first and then
        // written. Gold and stages stay as they were.
        Save().DirtyCaching();
        Save().WriteDirtyCaching();
    }

    /// The player of another device, who has 10 gold and a stage, links the account and then loads it over the game of
    /// this one.
    void LoadTheAccountOfAnotherDevice() {
        const std::string key = Server().Content().signingKey;
        const AuthUserInfo maple{.authType = LoginType::Facebook,
                                 .userId = "maple",
                                 .accessToken = StandInToken(LoginType::Facebook, "maple", key)};
        // The first player ends at {10, 1} and is linked. The second reaches {20, 2}, its last win
        // unsent, so the {10, 1} expected after loading can only be the first one's.
        BeginInStep();
        RequestAccountLink(maple, {});
        ASSERT_TRUE(Settle());
        NewPlayer();
        BeginInStep();
        Win();

        // Becomes true on SUCCESS alone, so a refused login shows up as a wait that runs out.
        bool isLoaded = false;
        GameAccountManager::Instance()->RequestAccountLoginWithLink(
            maple, [&](AuthErrorCode code) { isLoaded = code == AuthErrorCode::SUCCESS; });
        ASSERT_TRUE(WaitUntil([&] { return isLoaded; }));
        EXPECT_EQ(OnDevice(), (Belongings{10, 1}));
        EXPECT_EQ(Questions(), 0) << "the player has chosen already";
        // The {20, 2} that gave way must still lie on the disk under this name.
        EXPECT_TRUE(SaveDisk().Get("pinfo.json.former1"));
        ExpectAtLast({10, 1});
    }

    /// Opens all that the mailbox still holds.
    void EmptyMailbox() {
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        for (const Mail& mail : Mailbox()) OpenMail(mail);
        ASSERT_TRUE(Settle());
        EXPECT_TRUE(Mailbox().empty());
    }

    // Starts at 10 gold with a backup that knows neither the later gains nor the mails. Round one:
    // 11 gold, a mail of 100, the server goes back, 111 expected. Round two: 112 gold, another
    // mail, all server data lost, 212 expected.
    void ExpectBoughtGoodsToOutlastLosses() {
        BeginInStep();
        BackUpServer();
        for (const auto& loss : {&SyncRig::ServerGoesBack, &SyncRig::LoseServerData}) {
            Gain(1);
            Upload();
            // Read anew in each round, because the mail of the round before is already part of it.
            const int64_t had = OnDevice().gold;
            SendMail(kMailGold);
            // The device has to learn of the mail before the server loses it, since neither the
            // backup nor an emptied server holds it.
            RequestMailList({});
            ASSERT_TRUE(Settle());
            (this->*loss)();
            ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
            EXPECT_EQ(Mailbox().size(), 1u);
            EmptyMailbox();
            ExpectAtLast({had + kMailGold, 1});
        }
    }
};

// The server stores {20, 2} at once, but its answer is held back until 7 gold are spent. That
// answer may confirm 20 gold and not the 13 now on the device, or the server would keep 20.
TEST_F(SaveInStep, WhatIsSpentBeforeTheAnswerGoesWithTheNextUpload) {
    BeginInStep();
    Win();
    Server().FailOnce(kUploadAnswer, {.delay = 2});
    SaveSync::RequestUploadChangedCache();
    Wait(1);
    Gain(-7);
    Save().WriteDirtyCaching();
    Settle();
    ExpectAtLast({13, 2});
}

// SyncId::Keep writes the 15 gold under the id that the server already confirmed, so comparing ids
// alone would find nothing to send.
TEST_F(SaveInStep, AChangeWrittenWithoutANewIdIsUploaded) {
    BeginInStep();
    Gain(5);
    Save().WriteGameCaching(SyncId::Keep);
    Upload();
    ExpectAtLast({15, 1});
}

// The mail brings no gold, but opening it is a request of its own that succeeds while the win is
// still unsent. Its success must not make the device believe that {20, 2} has arrived.
TEST_F(SaveInStep, AnotherRequestsIdDoesNotConfirmAWin) {
    BeginInStep();
    Win();
    OpenMail(SendMail(0));
    Settle();
    ASSERT_TRUE(Mailbox().empty());
    ExpectAtLast({20, 2});
}

// The win was made before the server knew of the player. The failed login must leave it in place
// for the next one to send.
TEST_F(SaveInStep, AnOfflineWinOutlastsALostFirstLogin) {
    Win();
    Server().FailOnce("RSLoginPacketBody", {Kind::Lose});
    EXPECT_EQ(LogIn(), AuthErrorCode::REQUEST_FAILED);
    ExpectAtLast({10, 1});
}

// The server holds {20, 2} and the device does not know it, then wins again. CatchUp has to bring
// {30, 3} over, which is checked before ExpectAtLast, as the login and upload there would hide a
// failure.
TEST_F(SaveInStep, PlayAfterALostAnswerIsNotRolledBack) {
    BeginInStep();
    Win();
    Server().FailOnce(kUploadAnswer, {Kind::Lose});
    Upload();
    Win();
    ASSERT_TRUE(CatchUp());
    EXPECT_EQ(OnServer(), (Belongings{30, 3}));
    ExpectAtLast({30, 3});
}

TEST_F(SaveInStep, PlayAfterACrashBetweenTheRenamesIsNotRolledBack) {
    BeginInStep();
    Win();
    CrashBetweenRenames();
    Upload();
    // Proves that the armed crash struck during this upload. Without it the test could pass
    // undisturbed.
    ASSERT_EQ(Crashes(), 1);
    Win();
    ExpectAtLast({30, 3});
}

// The server knows the account but none of its progress. The login after the crash must not lay
// that empty state over the {10, 1} on the device.
TEST_F(SaveInStep, AnAccountThatIsStillNewDoesNotStartOver) {
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    Win();
    Crash();
    ExpectAtLast({10, 1});
}

// The server has 15 while the device, having given up on the answer, is back at 10, the last
// amount it saw confirmed. A check against that amount alone would send nothing, and the late
// answer speaks of the 15.
TEST_F(SaveInStep, ALateAnswerConfirmsNothing) {
    BeginInStep();
    Gain(5);
    Server().FailOnce(kUploadAnswer, {.delay = kLongerThanTimeOut});
    Upload();
    ASSERT_EQ(OnServer().gold, 15);
    Gain(-5);
    Upload();
    Wait(kLongerThanTimeOut);
    ExpectAtLast({10, 1});
}

TEST_F(SaveInStep, SpendingAMailsGoldIsUploaded) {
    BeginInStep();
    Win();
    OpenMail(SendMail(kMailGold));
    Settle();
    // 20 gold and the mail's 100 make 120, and 110 are spent. The 10 left equals the amount of the
    // last confirmed upload, yet the spending has to be sent.
    Gain(-kMailGold - kWinGold);
    ExpectAtLast({10, 2});
}

// The gold must be on the disk by the time the answer has been handled, as the mail is then gone
// from the server. EmptyMailbox would show a second delivery as 220 instead of 120.
TEST_F(SaveInStep, AMailsGoldOutlastsACrashAfterTheAnswer) {
    BeginInStep();
    Win();
    OpenMail(SendMail(kMailGold));
    Settle();
    Crash();
    EmptyMailbox();
    ExpectAtLast({120, 2});
}

// The whole upload at the first login is stored, but the connection is cut before the answer. The
// login's result is left open, and what counts is that the server has {10, 1} and takes the next
// win on top.
TEST_F(SaveInStep, AWinOutlastsALostAnswerToTheFirstUpload) {
    Win();
    Server().FailOnce(kWholeUploadAnswer, {Kind::Cut});
    LogIn();
    ASSERT_EQ(OnServer(), (Belongings{10, 1}));
    Win();
    ExpectAtLast({20, 2});
}

// For a moment the gold is nowhere: the server counts the mail as opened and the device never got
// it. Catching up must put the mail back, so that opening it makes 10 + 100 = 110.
TEST_F(SaveInStep, AMailWhoseAnswerIsLostComesBack) {
    BeginInStep();
    Server().FailOnce(kMailAnswer, {Kind::Lose});
    OpenMail(SendMail(kMailGold));
    Settle();
    ASSERT_TRUE(Mailbox().empty());
    ASSERT_TRUE(CatchUp());
    EXPECT_EQ(Mailbox().size(), 1u);
    EmptyMailbox();
    ExpectAtLast({110, 1});
}

// Here the crash falls while the mail's gold is being saved. Whether the mail comes again or the
// gold is already there, the sum must be 110, neither 10 nor 210.
TEST_F(SaveInStep, ACrashBetweenTheRenamesDoesNotBringAMailTwice) {
    BeginInStep();
    CrashBetweenRenames();
    OpenMail(SendMail(kMailGold));
    Settle();
    ASSERT_EQ(Crashes(), 1);
    EmptyMailbox();
    ExpectAtLast({110, 1});
}

// The server stored 15 gold unheard, and the device is back at 10. A partial upload now rests on a
// state that the server has left behind, so it must be refused until a whole upload has gone
// through.
TEST_F(SaveInStep, AChangeThatOvertakesTheWholeUploadIsRefused) {
    BeginInStep();
    Gain(5);
    Server().FailOnce(kUploadAnswer, {Kind::Cut});
    Upload();
    Crash();
    Gain(-5);

    // A session past the account manager, which would upload all before anything else.
    RequestLogin({}, std::nullopt, Relogin::Yes, [](const RSCallBackData<RSLoginPacketBody>& login) {
        LoginState::Set({.hasSession = true, .userKey = login.body->userKey, .sessionId = login.body->sessionId});
    });
    Settle();
    ResponseError code{};
    SaveSync::RequestUploadChangedCache([&code](bool, ResponseError answered) { code = answered; });
    Settle();
    EXPECT_EQ(code, ResponseError::ASYNC_CACHE_ID);
    ExpectAtLast({10, 1});
}

// The cut answer makes the game log in again, and that whole upload with {20, 2} is held back. The
// next win reaches the server first, so the old upload comes last and must not replace {30, 3}.
TEST_F(SaveInStep, AWholeUploadFromAClosedSocketDoesNotRollTheServerBack) {
    BeginInStep();
    Win();
    Server().FailOnce(kUploadAnswer, {Kind::Cut});
    Server().FailOnce(kWholeUpload, {.delay = 1000});
    Upload();
    // The second win has to come after the whole upload was sent, or the held message would
    // already contain it and prove nothing.
    ASSERT_TRUE(WaitUntil(GameAccountManager::IsLogging));
    Wait(1);
    Win();
    ASSERT_TRUE(WaitUntil([this] { return OnServer().stages == 3; }));

    Server().EndDelays();
    EXPECT_EQ(OnServer(), (Belongings{30, 3}));
    ExpectAtLast({30, 3});
}

// The first upload is held on its way while a mail and a win come in, and two more uploads are
// asked for behind it. The sum is 10 + 10 + 100 + 10 = 130 with three stages.
TEST_F(SaveInStep, UploadsWaitForEachOtherAndEachCallerHearsOfIt) {
    BeginInStep();
    std::vector<bool> heard;
    const auto hear = [&heard](bool success, ResponseError) { heard.push_back(success); };
    Server().FailOnce(kUpload, {.delay = 2});
    Win();
    SaveSync::RequestUploadChangedCache(hear);
    Wait(1);
    OpenMail(SendMail(kMailGold));
    Win();
    SaveSync::RequestUploadChangedCache(hear);
    SaveSync::RequestUploadChangedCache(hear);
    Settle();
    // Round brackets matter: this is a vector of three times true, one for each request. The
    // server is then checked without a further login, since the uploads alone must have done it.
    EXPECT_EQ(heard, std::vector(3, true));
    EXPECT_EQ(OnServer(), (Belongings{130, 3}));
}

// The logs are cleared when the answer arrives, and by then a second win has been added. Just the
// first may go, so the one left must name the second stage.
TEST_F(SaveInStep, LogsThatComeDuringTheirUploadStay) {
    Win();
    Server().FailOnce("RSLogsUploadPacket", {.delay = 2});
    SaveSync::RequestUploadLogs();
    Wait(1);
    Win();
    Settle();
    ASSERT_EQ(Save().LogsCache().newPlays.size(), 1u);
    EXPECT_EQ(Save().LogsCache().newPlays[0].stageId, 10002);
}

TEST_F(SaveInStep, TheLogsOfAYearOfflineGetThrough) {
    BeginInStep();
    for (int i = 0; i < 20'000; ++i) Save().AddCommonLogCache({.idx = 10, .quantity = i});
    // A copy from before the upload. Cutting it to the number of entries that are gone afterwards
    // leaves what was sent, provided entries leave from the front: if 19,000 remain, the first
    // 1,000 were in the message.
    GameLogFile sent = Save().LogsCache();
    SaveSync::RequestUploadLogs();
    Settle();
    sent.commons.resize(sent.commons.size() - Save().LogsCache().commons.size());
    // A message of no entries would pass the size check too, but then the logs would never get
    // through.
    EXPECT_GT(sent.commons.size(), 0u);
    constexpr size_t kSlowLinesBytes = 30'000; // In half the time after which the game takes the connection for dead.
    EXPECT_LT(ToMessagePack(LogsUpload(sent)).size(), kSlowLinesBytes);
}

// An answer with all tabs empty must count as a failed login and not as a player who owns nothing.
TEST_F(SaveInStep, ADownloadWithoutAnyTabReplacesNothing) {
    BeginInStep();
    PlayElsewhere([](AllTabs& tabs) { tabs = {}; });
    EXPECT_EQ(LogIn(), AuthErrorCode::REQUEST_FAILED);
    EXPECT_EQ(OnDevice(), (Belongings{10, 1}));
}

TEST_F(SaveInStep, ALostSaveComesBackFromTheServer) {
    BeginInStep();
    for (const std::string& file : SaveDisk().Names()) ASSERT_TRUE(SaveDisk().Remove(file));
    // The game still holds its state in memory after the files are gone. The restart makes it
    // begin from the empty disk, as the next line confirms.
    Crash();
    ASSERT_EQ(OnDevice(), Belongings());
    ExpectAtLast({10, 1});
}

// Without the table the device cannot look up what it last sent, and must still keep 10 + 7 = 17.
// In the second part, the mail makes 117, the other device 617, and the changes made by time alone
// must not raise a question.
TEST_F(SaveInStep, AnUnreadableTableFileCostsNothing) {
    BeginInStep();
    Gain(7);
    Save().WriteDirtyCaching();
    TearTable();
    ExpectAtLast({17, 1});

    OpenMail(SendMail(kMailGold));
    Settle();
    EarnElsewhere(500);
    TearTable();
    LetTimePass();
    ExpectAtLast({617, 1});
    EXPECT_EQ(Questions(), 0);
}

// The copy stands at {15, 1} while the server goes on to {25, 2}. With no table to go by, the
// higher stage count decides: first for the server, later for the device at {35, 3}. Gold could
// not decide this, as it also falls.
TEST_F(SaveInStep, WithoutItsTableFileASaveOfTheFormerVersionGoesByWhatOnlyGrows) {
    BeginInStep();
    Gain(5);
    Save().WriteDirtyCaching();
    ComeFromOldVersion();
    CopyDevice();
    Win();
    ExpectAtLast({25, 2});
    RestoreDevice();
    TearTable();
    ExpectAtLast({25, 2});
    EXPECT_TRUE(SaveDisk().Get("pinfo.json.former1")) << "such a count is no proof";

    Win();
    ComeFromOldVersion();
    TearTable();
    ExpectAtLast({35, 3});
    EXPECT_EQ(Questions(), 0);
}

using SaveSync::Keep;

/// Two states have met, and the player is asked: 10 gold and a stage were common, then came 500 gold there, and here a
/// stage with its 10.
class SaveInStepWithAnotherDevice : public SaveInStep {
protected:
    // Leaves {20, 2} on the device and {510, 1} on the server before each test body. Neither
    // contains the other, so no count can settle it.
    SaveInStepWithAnotherDevice() {
        BeginInStep();
        EarnElsewhere(500);
        Win();
    }
};

TEST_F(SaveInStepWithAnotherDevice, TheLobbysUploadLogsOutAndTheLoginWindowAsks) {
    RoutineOwner lobby;
    const RoutineHandle upload = lobby.Start(SaveSync::RequestWriteCacheWithUpload());
    ASSERT_TRUE(WaitUntil([&] { return !upload.IsRunning(); }));
    EXPECT_TRUE(GameAccountManager::IsLogout());

    // No choice has been set yet, so the login must fail and leave both sides as they are. It
    // accounts for the first of the two questions below, and the login in ExpectAtLast for the
    // second. The lobby's upload asks none.
    EXPECT_EQ(LogIn(), AuthErrorCode::CACHE_DATA_WRONG);
    EXPECT_EQ(OnDevice(), (Belongings{20, 2}));
    EXPECT_EQ(OnServer(), (Belongings{510, 1}));
    WillKeep(Keep::Servers);
    ExpectAtLast({510, 1});
    EXPECT_EQ(Questions(), 2);
    EXPECT_TRUE(SaveDisk().Get("pinfo.json.former1"));
}

// The device has more stages, 2 against 1, but less gold, 20 against 510. The stage count that
// settles other cases without a table must not do so here.
TEST_F(SaveInStepWithAnotherDevice, AnUnreadableTableFileDoesNotSettleIt) {
    TearTable();
    EXPECT_EQ(LogIn(), AuthErrorCode::CACHE_DATA_WRONG);
    EXPECT_EQ(Questions(), 1);
    WillKeep(Keep::Servers);
    ExpectAtLast({510, 1});
}

TEST_F(SaveInStepWithAnotherDevice, ThePlayersOwnGameReplacesTheOther) {
    WillKeep(Keep::Mine);
    ExpectAtLast({20, 2});
}

TEST_F(SaveInStepWithAnotherDevice, AChoiceThatOutlastsItsConnectionIsPutAgain) {
    // Servers would turn the device's game into {510, 1}. That it still has {20, 2} afterwards
    // shows that an answer to a question from a dead connection is not carried out.
    ChooseBy([](const GameTableFile&) { return Choice{Keep::Servers, 20}; });
    std::optional<AuthErrorCode> outcome;
    // Starts the login by hand instead of through LogIn, because the connection must be cut while
    // the question is still open.
    GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::No);
    GameAccountManager::Instance()->OnAccountLogin([&outcome](AuthErrorCode code) { outcome = code; });
    ASSERT_TRUE(WaitUntil([this] { return Questions() == 1; }));
    Server().CutConnections();
    ASSERT_TRUE(WaitUntil([&outcome] { return outcome.has_value(); }));
    EXPECT_EQ(outcome, AuthErrorCode::CACHE_DATA_WRONG);
    EXPECT_EQ(OnDevice(), (Belongings{20, 2}));
    WillKeep(Keep::Mine);
    ExpectAtLast({20, 2});
}

// After the cut the game tries to log in by itself. It may neither ask nor choose, so it ends
// logged out with both states unchanged.
TEST_F(SaveInStepWithAnotherDevice, ALoginInTheBackgroundNeverReplacesTheSave) {
    Server().CutConnections();
    ASSERT_TRUE(WaitUntil(GameAccountManager::IsLogout));
    EXPECT_EQ(OnDevice(), (Belongings{20, 2}));
    EXPECT_EQ(OnServer(), (Belongings{510, 1}));
}

TEST_F(SaveInStep, WhoHasNothingUnsentGoesOnWithTheOtherDevicesGame) {
    BeginInStep();
    EarnElsewhere(500);
    ExpectAtLast({510, 1});
    EXPECT_EQ(Questions(), 0);
}

TEST_F(SaveInStep, WhoHasOnlyLetTimePassIsNotAsked) {
    BeginInStep();
    // Gives LetTimePass an entry to change, and uploads it so that all that is unsent later is the
    // work of time.
    Save().AddPim({.id = 5});
    Upload();
    LetTimePass();
    ASSERT_TRUE(Save().IsAsyncCaching());
    EarnElsewhere(500);
    ExpectAtLast({510, 1});
    EXPECT_EQ(Questions(), 0);
    EXPECT_FALSE(SaveDisk().Get("pinfo.json.former1"));
}

// The device takes its win for unsent, though the server stored it and the other device built on
// it: 20 + 500 = 520. It must recognise its own upload in the server's state instead of asking.
TEST_F(SaveInStep, WhoseLastUploadWasStoredUnheardIsNotAsked) {
    BeginInStep();
    Win();
    Server().FailOnce(kUploadAnswer, {Kind::Lose});
    SaveSync::RequestUploadChangedCache();
    Wait(1);
    Crash();
    LetTimePass();
    EarnElsewhere(500);
    ExpectAtLast({520, 2});
    EXPECT_EQ(Questions(), 0);
}

TEST_F(SaveInStep, ACostumeIsNoWorkOfTime) {
    BeginInStep();
    Save().AddPim({.id = 5});
    Upload();
    // Same course as WhoHasOnlyLetTimePassIsNotAsked but for this one change, which is enough to
    // make the login ask.
    Save().GameCache().worldCache.pims[5].c = 9;
    LetTimePass();
    EarnElsewhere(500);
    EXPECT_EQ(LogIn(), AuthErrorCode::CACHE_DATA_WRONG);
    EXPECT_EQ(Questions(), 1);
}

/// On the phone a bit of gold is unsent, and the tablet has gone on by two stages. The player then keeps the phone's.
class SaveInStepAfterTheLesserGameWasKept : public SaveInStep {
protected:
    SaveInStepAfterTheLesserGameWasKept() {
        BeginInStep();
        // The copy is taken at {10, 1}, before the 5 gold, and becomes the tablet. The phone stays
        // the active device with {15, 1} unsent.
        CopyDevice();
        Gain(5);
        Save().WriteDirtyCaching();
    }

    // The tablet brings the server to {30, 3}, then the phone puts its {15, 1} in place of that
    // and keeps the three stages aside. Ends on the tablet, with one question asked and Keep::Mine
    // still set for the caller.
    void KeepTheLesserGame() {
        SwitchDevice();
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Win();
        Win();
        Upload();
        SwitchDevice();
        WillKeep(Keep::Mine);
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        ASSERT_TRUE(CatchUp());
        ExpectAtLast({15, 1});
        EXPECT_EQ(Questions(), 1);
        ExpectKept(3);
        SwitchDevice();
    }

    void ExpectKept(int stages) {
        const std::optional<std::string> kept = SaveDisk().Get("pinfo.json.former1");
        ASSERT_TRUE(kept);
        EXPECT_EQ(DecodeSave<GamePlayFile>(*kept)->stageCache.Lv(), stages);
    }
};

// Keep::Mine still holds from the helper, so the tablet's {30, 3} replaces the phone's game on the
// server. The phone is then asked in turn and gives way.
TEST_F(SaveInStepAfterTheLesserGameWasKept, TheTabletIsAskedAndCanBringItsOwnBack) {
    KeepTheLesserGame();
    ExpectAtLast({30, 3});
    EXPECT_EQ(Questions(), 2);

    SwitchDevice();
    WillKeep(Keep::Servers);
    ExpectAtLast({30, 3});
    EXPECT_EQ(Questions(), 3);
}

TEST_F(SaveInStepAfterTheLesserGameWasKept, TheTabletsGameIsKeptAsideIfItGivesWay) {
    KeepTheLesserGame();
    WillKeep(Keep::Servers);
    ExpectAtLast({15, 1});
    EXPECT_EQ(Questions(), 2);
    ExpectKept(3);
}

TEST_F(SaveInStepAfterTheLesserGameWasKept, AnAnswerIsLostOnTheWay) {
    // This fault sets neither a kind nor a delay and just takes up the first such answer, so that
    // the cut falls on the second.
    Server().FailOnce(kWholeUploadAnswer, {});
    Server().FailOnce(kWholeUploadAnswer, {Kind::Cut});
    KeepTheLesserGame();
    ExpectAtLast({30, 3});
    EXPECT_EQ(Questions(), 2);
}

TEST_F(SaveInStepAfterTheLesserGameWasKept, ThePhonesWasNeverSent) {
    // Makes the phone's save look like one that no account has claimed: no user key, a new id and
    // no table. This must be done before the helper switches to the tablet.
    Save().GameCache().userKey = 0;
    Save().WriteGameCaching(SyncId::Change);
    ASSERT_TRUE(SaveDisk().Remove(GAME_TABLE_FILE_NAME));
    KeepTheLesserGame();
    ExpectAtLast({30, 3});
    EXPECT_EQ(Questions(), 2);
}

TEST_F(SaveInStep, AnAccountThatIsLoadedTakesThePlaceOfTheSave) {
    LoadTheAccountOfAnotherDevice();
}

// The game that gave way, {20, 2}, still lies on the device. Signing out must not bring it back:
// the next login leads to the loaded {10, 1} again.
TEST_F(SaveInStep, WhoeverSignsOutHasNotChosenTheirOldGame) {
    LoadTheAccountOfAnotherDevice();
    GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::Yes);
    ExpectAtLast({10, 1});
    EXPECT_EQ(Questions(), 0);
}

TEST_F(SaveInStep, ALoadedAccountComesBackToADeviceThatHasLostItsSave) {
    LoadTheAccountOfAnotherDevice();
    const int64_t loaded = LoginState::Current().userKey;
    for (const int stagesMeanwhile : {0, 1}) {
        for (const std::string& file : SaveDisk().Names()) ASSERT_TRUE(SaveDisk().Remove(file));
        Crash();
        GameAccountManager::Instance()->CurrentAuthPlatform()->ChangeAuthProvider({});
        // In the second round a stage is won on the empty save, so there is something to lose and
        // the player is asked. Questions counts on through both rounds, 0 and then 1, and the new
        // stage gives way to {10, 1}.
        if (stagesMeanwhile > 0) Win();
        WillKeep(Keep::Servers);
        ExpectAtLast({10, 1});
        EXPECT_EQ(LoginState::Current().userKey, loaded);
        EXPECT_EQ(Questions(), stagesMeanwhile);
    }
}

TEST_F(SaveInStep, WhateverADeviceForgetsItLeadsBackToTheGameThatWasPlayedThereLast) {
    const auto identityOf = [this](std::string_view name) {
        return AuthUserInfo{.authType = LoginType::Facebook,
                            .userId = std::string(name),
                            .accessToken = StandInToken(LoginType::Facebook, name, Server().Content().signingKey)};
    };
    const std::array names{"maple", "otto", "fern"};
    // Each pass links the current player to a name and starts a new one, so after three linked
    // accounts the walk begins with a fourth that is not linked.
    for (const std::string_view name : names) {
        BeginInStep();
        RequestAccountLink(identityOf(name), {});
        ASSERT_TRUE(Settle());
        NewPlayer();
    }

    const auto signOut = [] { GameAccountManager::Instance()->CurrentAuthPlatform()->ChangeAuthProvider({}); };
    // The fixed seed makes each run take the same steps, and the trace names the step at which a
    // failure occurred.
    Random random(1);
    BeginInStep();
    for (int step = 0; step < 200; ++step) {
        SCOPED_TRACE(step);
        const int64_t last = LoginState::Current().userKey;
        switch (random.Next() % 5) {
        case 0: {
            std::optional<AuthErrorCode> ended;
            GameAccountManager::Instance()->RequestAccountLoginWithLink(
                identityOf(names.at(random.Next() % names.size())), [&](AuthErrorCode code) { ended = code; });
            ASSERT_TRUE(WaitUntil([&] { return ended.has_value(); }));
            ASSERT_EQ(*ended, AuthErrorCode::SUCCESS);
            // Goes on with the loop, past the check below, as this step is meant to change the
            // account.
            continue;
        }
        case 1: Win(); break;
        case 2: signOut(); break;
        case 3: Crash(); break;
        default:
            // Uploaded first, since the files are removed next and an unsent win would be lost for
            // good.
            Upload();
            for (const std::string& file : SaveDisk().Names()) ASSERT_TRUE(SaveDisk().Remove(file));
            Crash();
            signOut();
        }
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        ASSERT_EQ(LoginState::Current().userKey, last);
    }
    EXPECT_EQ(Questions(), 0);
}

TEST_F(SaveInStep, AServerWithoutItsDataGetsTheSave) {
    BeginInStep();
    Win();
    LoseServerData();
    ExpectAtLast({20, 2});
    EXPECT_EQ(Questions(), 0);
}

// The server is stopped while its stored data is changed. The save must then be taken in as a new
// player's, with its progress and without a question.
TEST_F(SaveInStep, WhoWasRemovedFromTheServerPlaysOnUnderANewKey) {
    BeginInStep();
    Win();
    const int64_t former = LoginState::Current().userKey;
    Server().Stop();
    ASSERT_TRUE(server::RemovePlayer(Server().Stored(), former));
    Server().Start();
    ExpectAtLast({20, 2});
    EXPECT_EQ(Questions(), 0);
    EXPECT_NE(LoginState::Current().userKey, former);
}

// The device was told that {20, 2} is stored, yet the server is back at {10, 1}. A shared server
// may not be overruled in silence, so one question is expected; with the bundled one there is
// none.
TEST_F(SaveInStep, AServerFromABackupDoesNotTakeProgressBack) {
    BeginInStep();
    BackUpServer();
    Win();
    Upload();
    ServerGoesBack();
    WillKeep(Keep::Mine);
    ExpectAtLast({20, 2});
    EXPECT_EQ(Questions(), 1);
}

TEST_F(SaveInStep, BoughtGoodsOutlastALostServerAndOneFromABackup) {
    WillKeep(Keep::Mine);
    ExpectBoughtGoodsToOutlastLosses();
}

// The mail is in the backup unopened, while the save already has its 100 gold. Opening it again
// must empty the mailbox and leave 110 instead of making 210.
TEST_F(SaveInStep, AMailThatWasOpenedSinceTheBackupDoesNotComeTwice) {
    BeginInStep();
    SendMail(kMailGold);
    BackUpServer();
    EmptyMailbox();
    ServerGoesBack();
    ASSERT_EQ(Mailbox().size(), 1u);
    WillKeep(Keep::Mine);
    EmptyMailbox();
    ExpectAtLast({110, 1});
}

// The package and what comes out of it add 300 gold to the first 10. After the server has gone
// back the package can be opened once more, but must add nothing to the 310.
TEST_F(SaveInStep, APackageThatWasUnpackedSinceTheBackupBringsNothingTwice) {
    BeginInStep();
    const Mail package = SendPackage(kMailGold);
    BackUpServer();
    OpenMail(package);
    Settle();
    EmptyMailbox();
    ServerGoesBack();
    ASSERT_EQ(Mailbox().size(), 1u);
    WillKeep(Keep::Mine);
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    OpenMail(package);
    Settle();
    EXPECT_TRUE(Mailbox().empty());
    ExpectAtLast({310, 1});
}

// With no stage won, the save is easily taken for a fresh one. Its 5 gold must survive both the
// emptied server and the loss of the upload that should have restored them.
TEST_F(SaveInStep, AServerWithoutItsDataGetsEvenASaveWithoutAStage) {
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    Gain(5);
    Upload();
    LoseServerData();
    Server().FailOnce(kWholeUpload, {Kind::Lose});
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    Crash();
    ExpectAtLast({5, 0});
}

// Unlike in AServerWithoutItsDataGetsTheSave, the save comes from the former version, and here the
// player has to be asked once.
TEST_F(SaveInStep, ASaveOfTheFormerVersionIsNotStartedOverWithoutAQuestion) {
    BeginInStep();
    ComeFromOldVersion();
    LoseServerData();
    WillKeep(Keep::Mine);
    ExpectAtLast({10, 1});
    EXPECT_EQ(Questions(), 1);
}

// The copy waits for a lost answer at {20, 2}, just as the original did, but the original has
// since gone on to {30, 3}. With 3 gold gained, the copy holds {23, 2} and must be asked, not
// taken as the server's latest uploader.
TEST_F(SaveInStep, ADeviceThatWasCopiedWhileAnAnswerWasLostIsRefusedToo) {
    BeginInStep();
    Server().FailOnce(kUploadAnswer, {Kind::Lose});
    Win();
    SaveSync::RequestUploadChangedCache();
    Wait(1);
    CopyDevice();
    Win();
    ASSERT_TRUE(CatchUp());
    ASSERT_EQ(OnServer(), (Belongings{30, 3}));
    RestoreDevice();
    Gain(3);
    WillKeep(Keep::Servers);
    ExpectAtLast({30, 3});
    EXPECT_EQ(Questions(), 1);
}

TEST_F(SaveInStep, ARestoredDeviceDoesNotPassForOneWhoseAnswerWasLost) {
    BeginInStep();
    const std::string table = *SaveDisk().Get(GAME_TABLE_FILE_NAME);
    const std::string play = *SaveDisk().Get(GAME_CACHE_FILE_NAME);
    Win();
    Upload();
    // Both files go back together, as a pair of different age would look like a crash between the
    // renames. The restart then loads them, and the device stands at {13, 1} against {20, 2}.
    SaveDisk().Put(GAME_TABLE_FILE_NAME, table);
    SaveDisk().Put(GAME_CACHE_FILE_NAME, play);
    Crash();
    Gain(3);
    WillKeep(Keep::Servers);
    ExpectAtLast({20, 2});
    EXPECT_EQ(Questions(), 1);
}

class SaveInStepWithItsOwnServer : public SaveInStep {
protected:
    SaveInStepWithItsOwnServer() : SaveInStep(ServerKind::Bundled) {}
};

TEST_F(SaveInStepWithItsOwnServer, TheSaveWinsOverADamagedServer) {
    BeginInStep();
    BackUpServer();
    Win();
    Upload();
    ServerGoesBack();
    ExpectAtLast({20, 2});
    EXPECT_EQ(Questions(), 0);
}

TEST_F(SaveInStepWithItsOwnServer, AnAccountThatIsLoadedTakesThePlaceOfTheSave) {
    LoadTheAccountOfAnotherDevice();
}

// The server falls back to {10, 1} and the current save restores {30, 3}. The older copy with {20,
// 2} comes after that, and must not win just because the save usually does with this kind of
// server.
TEST_F(SaveInStepWithItsOwnServer, AnOldCopyOfTheSaveDoesNotWinOverADamagedServerInSilence) {
    BeginInStep();
    BackUpServer();
    Win();
    Upload();
    CopyDevice();
    Win();
    Upload();
    ServerGoesBack();
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    RestoreDevice();
    WillKeep(Keep::Servers);
    ExpectAtLast({30, 3});
    EXPECT_EQ(Questions(), 1);
}

TEST_F(SaveInStepWithItsOwnServer, BoughtGoodsOutlastALostServerAndADamagedOne) {
    ExpectBoughtGoodsToOutlastLosses();
}

} // namespace
} // namespace game
