// What a player lives through with an account, in the whole game.

#include "app/desktop/BundledServer.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Picture.h"
#include "game/account/GameAccountManager.h"
#include "game/frame/LoginState.h"
#include "game/net/WebManager.h"
#include "game/push/PushManager.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/town/model/PimWrappingData.h"
#include "game/town/model/WorldManager.h"
#include "server/Changes.h"
#include "server/LocalServer.h"
#include "support/PlayTest.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Each story plays the game by a script whose steps are parted by semicolons, and then compares
// two records of the same progress: what the running game holds, read through Best(), and what the
// server has stored, read through BestOnServer(). While the line is down the two may differ, and
// most stories are about how they come together again.
class AccountStories : public PlayTest {
protected:
    // The body runs before the members are destroyed, so the game has ended while the folders of
    // both phones still exist.
    ~AccountStories() override { End(); }

    // The phone's folder becomes the player's folder. Beginning twice on the same phone therefore
    // goes on with what the first run left there, while another phone starts with a folder of its
    // own.
    void BeginOn(const TemporaryFolder& phone, std::string_view options = "") {
        Begin(fmt::format("--player {} {}", phone.Where().string(), options));
    }

    // Normal stages are counted from 10000. With "--reached 9" the player stands before stage 9,
    // so this is 10008, and winning that stage makes it 10009.
    static int Best() { return CachingManager::Instance()->GetBestClearStageNormal(); }
    // This reads the server's own data and not an answer sent to the game, so it can also be asked
    // while the server is stopped.
    int BestOnServer(int64_t userKey) { return Device().Server()->TabsOf(userKey)->star.finalStage; }
    /// Another device has brought the account to this stage.
    void PlayElsewhere(int16_t stage) {
        // The change goes straight into the server's store, past the running game, which has to
        // find out about it by itself.
        server::Store& store = Device().Server()->Stored();
        server::Account account = *store.ReadAccount(UserKey());
        AllTabs tabs = *store.ReadTabs(UserKey());
        tabs.star.finalStage = stage;
        // The new id is made first, then takes the old one's place, and the old one joins the
        // former ids. The game under test still holds the old id, which is how it can be told
        // apart from the device that played last.
        account.formerIds.push_back(std::exchange(account.syncId, server::NewSyncId(store, account)));
        account.changeMark = 1;
        store.WriteAccount(account);
        // The tabs are flushed only if they could be written. A failed assertion leaves this
        // helper and not the story that called it.
        ASSERT_TRUE(store.WriteTabs(UserKey(), tabs) && store.Flush());
    }
    static int64_t UserKey() { return LoginState::Current().userKey; }
    static bool ShowsOfflineMarks() {
        const auto isMark = [](const Picture* picture) { return picture->Object().Name() == "offline"; };
        // Hidden pictures are skipped, because a mark that exists in the scene but is switched off
        // tells the player nothing.
        return std::ranges::any_of(World::Get().FindAll<Picture>(Inactive::Skip), isMark);
    }

    TemporaryFolder mFirstPhone;
    TemporaryFolder mSecondPhone;
};

// A win at stage 9 without a server stays on the phone: the server keeps 10008 until it is back,
// and then receives 10009 without a tap or a restart.
TEST_F(AccountStories, TheGamePlaysOnWithoutItsServerAndCatchesUpByItself) {
    Begin("--reached 9");
    Play("enter");
    // The key is noted while the login stands, so that the later questions to the server don't
    // depend on the state of the session.
    const int64_t userKey = UserKey();
    EXPECT_FALSE(ShowsOfflineMarks());

    Play("server stop; wait 1");
    EXPECT_TRUE(ShowsOfflineMarks());
    Play("win; tap @home; enter");
    EXPECT_TRUE(ShowsOfflineMarks());
    EXPECT_EQ(BestOnServer(userKey), 10008);

    // Nothing is tapped in these 25 seconds, so the new login and the sending of the save are the
    // game's own doing.
    Play("server start; wait 25");
    EXPECT_EQ(BestOnServer(userKey), 10009);
    EXPECT_FALSE(ShowsOfflineMarks());
}

// Here even the first login fails, and two stages are won before the server can know the player.
// Both wins must reach the account made later, so game and server agree on 10002 after a restart.
TEST_F(AccountStories, AGameThatBeganWithoutItsServerLogsInOnceThatIsThere) {
    Begin();
    Play("server stop; enter; win; tap @next; win; server start; wait 25");
    EXPECT_TRUE(GameAccountManager::IsLogging());
    EXPECT_FALSE(GameAccountManager::IsLogout());
    Play("restart; enter");
    EXPECT_EQ(Best(), 10002);
    EXPECT_EQ(BestOnServer(UserKey()), 10002);

    // The date is fixed so that the awaited "4d" doesn't depend on the day on which the test runs.
    Begin("--reached 20 --date 2027-03-03T10:00");
    Play("server stop; enter; server start; wait 25; tap @pass; wait 1; back; until \"4d\"");
}

TEST_F(AccountStories, WhoseNetworkIsFullIsToldSoAndGetsInByTheFirstTapThatFindsRoom) {
    Begin("--reached 20");
    server::LocalServer& server = *Device().Server();
    server.SetAddress("203.0.113.1");
    // With room for no new account at all, this new player's login is refused although the server
    // can be reached. The player still gets into the game, but has no session.
    server.Content().settings.newAccountsADay = 0;
    server.CutConnections();
    Play("until \"Play\"; wait 2; tap @play; until \"Too many sign-ins on this network today.\"; enter");
    Play("tap @friends; until \"You need to be signed in for this.\"; wait 1; back; wait 1");

    // Now there is room for one. The same tap that was refused above has to log in first and then
    // open the window it was meant for.
    server.Content().settings.newAccountsADay = 1;
    Play("tap @friends; until \"Invitations\"");
}

// Each row is another order of absence, crash, offline play and return of the server. In some of
// them the player has already played offline before the server hears of the long absence, and that
// must not cost the gift.
TEST_F(AccountStories, HoweverAPlayerComesBackAfterWeeksAGiftWaits) {
    for (const std::string_view returns : {
             "skip 20d; crash; enter",
             "server stop; away 20d; wait 5; server start",
             "server stop; away 20d; enter; win; tap @home; enter; away 1m; server start", // It was offline at first.
             "server stop; skip 20d; crash; server stop; enter; win; tap @home; enter; server start",
             "server stop; away 20d; enter; win; tap @home; enter; crash; enter",
         }) {
        SCOPED_TRACE(returns);
        Begin("--reached 9");
        // The last 40 seconds leave time for the login and for the gift to arrive.
        Play(fmt::format("enter; wait 60; {}; wait 40", returns));
        EXPECT_TRUE(MailBadge::IsShown());
        Play("enter; tap @mail; until \"Welcome back! We kept this for you.\"");

        // Whoever plays offline in between isn't away.
        Play("back; server stop; away 3d; enter; win; tap @home; enter; away 2d; server start; wait 40");
        EXPECT_TRUE(GameAccountManager::IsLogging());
        // There is still one letter. The two later absences of 3 and 2 days have play between
        // them, so they must not be added up to 5 days and bring a second gift.
        EXPECT_EQ(Device().Server()->Stored().Mailbox(UserKey(), Clock::Get().UtcSeconds()).size(), 1U);
    }
}

// The reminder's time is taken from the game's own plan, so the story holds wherever the night
// setting moves it. The game starts one minute before 20:00, and both settings are tried.
TEST_F(AccountStories, TheGiftWaitsWhenItsReminderRings) {
    for (const bool mayRingAtNight : {true, false}) {
        SCOPED_TRACE(mayRingAtNight);
        Begin("--reached 9 --date 2027-03-01T19:59");
        Play("enter; wait 1");
        PushManager::SetNight(mayRingAtNight);
        // Pausing is called directly to have the notifications planned while the game keeps
        // running, since the plan is needed before the player goes away.
        PushManager::Instance()->OnApplicationPause();
        const std::string plan = *ReadFile(Engine::Get().PlayerFolder() / "notifications.txt");
        constexpr std::string_view kFirstGift = "notification 10 in ";
        // The number after the marker is the delay in seconds, and reading stops at the first
        // character that isn't a digit. A plan with "notification 10 in 7200" would give "away
        // 7200s", so the player returns just when the reminder is due.
        Play(fmt::format("away {}s; until \"Welcome back!\"",
                         std::stoi(plan.substr(plan.find(kFirstGift) + kFirstGift.size()))));
    }
}

TEST_F(AccountStories, WhatWasBoughtWhileTheClockRanAheadIsOnSaleAgainOnceTheServerTellsTheTime) {
    constexpr int kWeeklyBox = 502;
    // A function and not a value, because the count is asked anew after each change of the clock.
    const auto bought = [] { return CachingManager::Instance()->GetLimitUseCount(kWeeklyBox); };
    Begin("--reached 20");
    // The server is stopped before the clock is moved, so the purchase is dated 400 days ahead
    // with nobody to contradict it.
    Play("server stop; clock 400d; enter; give diamond 50; tap @shop; tap \"Packs\"; wait 1; tap \"25\"; tap @confirm");
    WaitUntil([&] { return bought() == 1; });
    Play("clock -400d; wait 1");
    // Setting the clock back alone frees nothing: the box still counts as bought. The count falls
    // to 0 only after the login below.
    EXPECT_EQ(bought(), 1);
    Play("server start; wait 25");
    EXPECT_EQ(bought(), 0);
}

// The phone goes from 10008 to 10009 while the server has been given 10005 from elsewhere. Neither
// may simply replace the other, so the game logs out and the player has to choose at the login.
TEST_F(AccountStories, WhoseGameWentOnInTwoPlacesChoosesOne) {
    Begin("--reached 9");
    Play("enter");
    PlayElsewhere(10005);
    Play("win; tap @home; until \"also played elsewhere\"");
    EXPECT_EQ(Best(), 10009);
    Tap("confirm");
    WaitUntil([] { return Scene() == GameSceneType::LoginScene && play::CanTap("play"); });

    // Closing the question changes nothing.
    Play("tap @play; until \"Stage 9\"; until \"Stage 5\"; back; wait 1");
    EXPECT_TRUE(GameAccountManager::IsLogout());
    // Nor does a choice that is confirmed only after the line has broken, and the player is told.
    Play("tap @play; until \"Which game?\"; tap @load; wait 1; tap @confirmation; type \"delete\"");
    // The line breaks after the word is typed but before the key confirms it, so the choice fails
    // at the last moment.
    Device().Server()->CutConnections();
    Play("wait 3; key enter; until \"No connection\"; wait 1; tap \"OK\"; wait 1");
    EXPECT_TRUE(GameAccountManager::IsLogout());
    // Loading would have put 10005 here. As it failed, the phone's own game must be untouched.
    EXPECT_EQ(Best(), 10009);
    Play("tap @play; until \"Which game?\"; tap @keep");
    WaitUntil([] { return Scene() == GameSceneType::LobbyScene && GameAccountManager::IsLogging(); });
    Play("wait 2");
    EXPECT_EQ(Best(), 10009);
    // Keeping the phone's game also carries it to the server, where 10009 replaces the 10005 of
    // the other device.
    EXPECT_EQ(BestOnServer(UserKey()), 10009);
}

// A town changes its save without the player, for instance when a resident earns gold. Such
// changes must not count as play, or each return from another device would end in the question
// which game to keep.
TEST_F(AccountStories, WhoseTownHasOnlyGoneOnByItselfFindsTheOtherDevicesGame) {
    Begin("--reached 20");
    Play("enter");
    for (const char* rest : {"wait 1", "away 10h; wait 20", "skip 26h; wait 20", "skip 32d; wait 20"}) {
        SCOPED_TRACE(rest);
        Play("win; tap @home; enter; wait 5");
        // The win has been sent by now, so whatever waits to be sent later comes from the town.
        EXPECT_FALSE(CachingManager::Instance()->IsAsyncCaching());
        Play(rest);
        // Each resident is updated by hand, and the long wait then gives it time to earn.
        for (PimWrappingData* resident : WorldManager::Instance()->GetMyPimList()) resident->UpdatePimGoldGet();
        Play("wait 400");
        EXPECT_TRUE(CachingManager::Instance()->IsAsyncCaching()) << "a resident has ticked";
        // One stage beyond the phone's best: after the first win that is 10020 here and 10021 on
        // the server. The restart must take over the higher one, and the next round goes on from
        // there.
        const auto next = static_cast<int16_t>(Best() + 1);
        PlayElsewhere(next);
        Play("restart; enter; wait 2");
        EXPECT_EQ(Best(), next) << rest;
    }
}

// The game sleeps over midnight with a menu open, and the slow server gives the gift a chance to
// come first. A gift taken before the other device's game is noticed would change this one and set
// the two against each other.
TEST_F(AccountStories, AGameThatSleptLooksForTheOtherDevicesBeforeItsMorningGift) {
    Begin("--reached 9 --date 2027-03-03T23:59");
    Play("enter; wait 1; tap @menu; wait 60");
    PlayElsewhere(10009);
    // A distant one.
    Device().Server()->SetFaults([](const auto&) { return server::LocalServer::Fault{.delay = 0.5f}; });
    Play("skip 7h; back; until \"also played elsewhere\"; wait 12; tap @confirm; enter; wait 2");
    EXPECT_EQ(Best(), 10009);
}

TEST_F(AccountStories, WhoComesBackFromAnotherDeviceAndTapsAtOnceIsToldWhyAndNothingElse) {
    Begin("--reached 9");
    Play("enter; wait 2");
    PlayElsewhere(10009);
    Device().Server()->SetFaults([](const auto&) { return server::LocalServer::Fault{.delay = 0.2f}; });
    // The gold leaves the phone with a change of its own, so the two games conflict. The tap on
    // the mailbox falls into the return, and the only thing shown must be the conflict and not a
    // missing login.
    Play("give gold 5; skip 5m; tap @mail; until \"also played elsewhere\"; wait 5");
    EXPECT_FALSE(Shows("You need to be signed in for this."));
}

TEST_F(AccountStories, WhoComesBackAfterAWhileCanTapAtOnceWhatNeedsTheServer) {
    // With answers delayed by 0.2 seconds, a tap at once and one after 0.3 seconds meet the
    // returning session at different moments.
    for (const char* pause : {"0", "0.3"}) {
        SCOPED_TRACE(pause);
        Begin("--reached 20");
        Play("enter; wait 2");
        Device().Server()->SetFaults([](const auto&) { return server::LocalServer::Fault{.delay = 0.2f}; });
        for (const auto& [button, text] : {std::pair("mail", "Take all"), std::pair("friends", "Invitations")})
            Play(fmt::format("away 5m; wait {}; tap @{}; until \"{}\"; back; wait 1", pause, button, text));
        // At the store's own screen.
        Play("tap @shop; wait 1; tap \"0.99\"; wait 1; tap @confirm; wait 1");
        // The purchase is judged by the diamonds that arrive, since the absence happens between
        // opening the store's screen and buying there.
        const int64_t diamonds = CachingManager::Instance()->GetDiamondCount();
        Play(fmt::format("away 5m; wait {}; tap @store_buy; wait 5", pause));
        EXPECT_GT(CachingManager::Instance()->GetDiamondCount(), diamonds);
    }
}

// Unlike the story above, the window is already open when the player leaves, so it must not rely
// on the session it was opened with.
TEST_F(AccountStories, WhoComesBackToAnOpenWindowCanTapAtOnceWhatNeedsTheServer) {
    struct Case {
        const char* window;
        const char* tap;
        const char* answer;
    };
    // Some answers hold a second absence. The coupon and the nickname are typed first, and then
    // the player leaves and returns once more before sending them.
    for (const auto& [window, tap, answer] : {
             Case{"tap @challenge; wait 70", "tap @refresh", "until \"00:01\""},
             Case{"tap @menu; wait 1; tap @options; wait 1", "tap @time_zone", "until \"This device\""},
             Case{"tap @menu; wait 1; tap @options; wait 1; tap \"Support\"; wait 1", "tap @coupon",
                  "wait 2; tap @code; type \"HI\"; away 5m; wait 0.3; tap @redeem; until \"This coupon code isn’t "
                  "valid.\""},
             Case{"tap @menu; wait 1; tap @profile; wait 1", "tap @rename",
                  "until \"Free changes left: 1\"; tap @name_field; type \"Fig\"; away 5m; wait 0.3; tap @confirm; "
                  "until \"Your nickname has been changed.\""},
             Case{"give diamond 500; tap @shop; wait 1; tap \"Costumes\"; wait 1", "tap @knock", "until \"Ta-da!\""},
             Case{"tap @shop; wait 1; tap \"0.99\"; wait 1", "tap @confirm", "until \"Test store\""},
             Case{"away 20d; wait 40; enter; tap @mail; wait 1", "tap @take_all", "until \"Lovely!\""},
             Case{"tap @friends; wait 1; tap \"Add\"; wait 1", "tap @ask",
                  "wait 2; back; wait 1; tap @friends; until \"1/30\""},
         }) {
        SCOPED_TRACE(tap);
        Begin("--reached 60");
        Play("enter; wait 2");
        // The delay is set after the login, so it slows the return and not the start.
        Device().Server()->SetFaults([](const auto&) { return server::LocalServer::Fault{.delay = 0.2f}; });
        Play(window);
        Play(fmt::format("away 5m; wait 0.3; {}; {}", tap, answer));
    }
}

// Lost packets leave the line itself up, so no error tells the game that the answer won't come. It
// has to show that it is busy, and to give up by its own clock.
TEST_F(AccountStories, WhoeverWaitsForAServerThatHasFallenSilentSeesThatTheGameIsBusy) {
    using Fault = server::LocalServer::Fault;
    // This run brings the phone to stage 20 and ends. The later ones go on from its save and need
    // no "--reached".
    BeginOn(mFirstPhone, "--reached 20");
    Play("enter; wait 2");
    End();
    for (const char* tap : {
             "tap @menu; wait 1; tap @profile; wait 1; tap @rename; wait 1; tap @name_field; type \"Fig\"; tap "
             "@confirm",
             "tap @menu; wait 1; tap @options; wait 1; tap @time_zone; wait 1; tap @change",
         }) {
        SCOPED_TRACE(tap);
        BeginOn(mFirstPhone, "--device timeZone=Asia/Seoul");
        Play("enter; wait 2");
        Device().Server()->SetFaults([](const auto&) { return Fault{.kind = Fault::Kind::Lose}; });
        Play(tap);
        // The text must still be there 8 seconds after it was first seen, and then go away by
        // itself.
        Play("wait 1.5; until \"Just a moment...\"; wait 8; until \"Just a moment...\"; gone \"Just a moment...\"");
        End();
    }
    // Who only wanted to see the mailbox can soon do something else.
    BeginOn(mFirstPhone);
    Play("enter; wait 2");
    Device().Server()->SetFaults([](const auto&) { return Fault{.kind = Fault::Kind::Lose}; });
    // After about 3 seconds the same taps that start a stage must get through, although the
    // mailbox has had no answer.
    Play("tap @mail; wait 1.5; until \"Just a moment...\"; wait 3; tap @start; wait 1; tap @start; wait 2");
    WaitUntil(play::StageTakesTaps);
}

TEST_F(AccountStories, ATapWaitsOnlySecondsForASessionWhoseSaveTheServerNeverTakes) {
    using Fault = server::LocalServer::Fault;
    Begin("--reached 20");
    Play("enter; wait 2");
    Device().Server()->SetFaults([](const server::LocalServer::Passage& passage) {
        // Only packets whose name begins with "RQCache" are lost. The game can therefore log in
        // again, but its save is never confirmed.
        return Fault{.kind = passage.event.starts_with("RQCache") ? Fault::Kind::Lose : Fault::Kind::None};
    });
    Play("give gold 5");
    Device().Server()->CutConnections();
    // The gold is still unsent when the line is cut, and the tap comes 0.1 seconds later, while
    // the session is being renewed. It must end in a message and not wait for the save forever.
    Play("wait 0.1; tap @mail; until \"No connection\"");
}

// The minute's wait crosses midnight, and the gift appears with nobody touching the game. It alone
// must not make this phone look played on, so the restart takes 10009 without a question.
TEST_F(AccountStories, TheGiftThatMidnightBringsToAnEmptyRoomKeepsNoOtherDevicesGameAway) {
    Begin("--reached 9 --date 2027-03-03T23:59");
    Play("enter; wait 60; until \"For you!\"");
    PlayElsewhere(10009);
    Play("restart; enter; wait 2");
    EXPECT_EQ(Best(), 10009);
}

// The save goes out after a pause and not at each change. The tap is the last touch: after 9
// seconds nothing has been sent, and after 11 the server has the same gold.
TEST_F(AccountStories, WhatIsDoneInTheLobbyIsSentOnceThePlayerRests) {
    Begin("--reached 9");
    Play("enter; wait 2; give gold 5; tap 540 300");
    const auto isSent = [this] {
        return Device().Server()->TabsOf(UserKey())->gold.gold == CachingManager::Instance()->GetGoldCount();
    };
    Play("wait 9");
    EXPECT_FALSE(isSent());
    Play("wait 2");
    EXPECT_TRUE(isSent());
}

TEST_F(AccountStories, ADeletedSaveComesBackWithTheLogin) {
    BeginOn(mFirstPhone, "--reached 9");
    Play("enter; win; tap @home; enter; wait 1");
    // The goods are noted before the end, since they are read from the running game.
    const std::string goods = play::Goods();
    const Path saveFolder = mFirstPhone.Where() / engine::Device::kLocalFolder;
    End();
    // Something must really have been removed, or the comparison below would prove nothing. The
    // folder of the server isn't meant to go with it.
    ASSERT_GT(fs::remove_all(saveFolder), 0u);

    BeginOn(mFirstPhone);
    Play("enter");
    EXPECT_EQ(play::Goods(), goods);
}

TEST_F(AccountStories, TheLobbyInvitesToLinkAndTheAccountMovesToASecondPhone) {
    BeginOn(mFirstPhone, "--reached 9");
    Play("enter");
    for (const char* button : {"link", "go"}) Tap(button);
    WaitUntil([] { return Scene() == GameSceneType::LoginScene && play::CanTap("play"); });
    for (const char* button : {"link", "game_services", "new_name", "sign_in"}) Tap(button);
    Play("until \"Linked\"");
    // The second phone signs in with this name in small letters, so capitals must not matter.
    const std::string name = GameAccountManager::Instance()->CurrentAuthUser()->userId;
    EXPECT_TRUE(Shows(name));
    Play("enter");
    End();

    // Both phones reach the same server.
    fs::rename(app::BundledServer::DataFolderIn(mFirstPhone.Where()),
               app::BundledServer::DataFolderIn(mSecondPhone.Where()));
    // This phone has a game of its own, won up to stage 2, while the account stands at stage 8.
    // Loading the account discards the phone's game, which is why "delete" has to be typed.
    BeginOn(mSecondPhone, "--reached 3");
    SignInAs(ToLower(name));
    Play("until \"Stage 8\"; until \"Stage 2\"");
    for (const char* button : {"load", "confirmation"}) Tap(button);
    Play("type \"delete\"; key enter; until \"Linked\"; enter");
    EXPECT_EQ(Best(), 10008);

    // The link must outlast a restart, and new wins must go to the account that was taken over.
    Play("win; tap @home; enter; restart; until \"Linked\"; enter");
    EXPECT_EQ(BestOnServer(UserKey()), 10009);
}

// Without a login the game can't know whether the ranking is empty, so it asks for one. The open
// window must then fill by itself once the login has come.
TEST_F(AccountStories, TheChallengesRankingIsCalledEmptyByNobodyWhoCantKnowAndComesWithTheLogin) {
    Begin("--reached 60");
    Play("server stop; enter; tap @challenge; until \"Sign in to see the ranking.\"; server start; wait 25");
    EXPECT_FALSE(Shows("Sign in to see the ranking."));
    EXPECT_FALSE(Shows("Win stars to be first here!"));
}

TEST_F(AccountStories, WhoWasLoggedOutElsewhereAndStaysIsOfferedTheLoginAndNotToldOfTheConnection) {
    Begin("--reached 60");
    Play("enter");
    // The other login is held until the end of the test, so that it outlives all the taps below.
    const auto elsewhere = LogInElsewhere();
    Play("until \"opened on another device\"; back; wait 1");
    for (const char* button : {"mail", "friends"})
        Play(fmt::format("tap @{}; until \"You need to be signed in for this.\"; wait 1; back; wait 1", button));
    Play("give diamond 20; tap @shop; wait 1; tap \"Costumes\"; wait 1; tap @knock");
    Play("until \"You need to be signed in for this.\"; wait 1; back; wait 1; back; wait 1");
    Play("tap @challenge; until \"Sign in to see the ranking.\"; wait 1; tap @refresh; wait 1; tap @confirm");
    WaitUntil([] { return Scene() == GameSceneType::LoginScene; });
}

// The counterpart of the story above: nobody has taken this session, the server just can't be
// reached. A login window wouldn't help, so the same kinds of taps must name the connection.
TEST_F(AccountStories, WhoBeganWithoutAServerIsToldOfTheConnectionAndNotSentToTheLogin) {
    Begin("--reached 60");
    Play("server stop; enter; give diamond 20");
    for (const char* tap : {
             "tap @friends",
             "tap @shop; wait 1; tap \"Costumes\"; wait 1; tap @knock",
             "tap @shop; wait 1; tap \"Diamonds\"; wait 1; tap \"See price\"",
             "tap @menu; wait 1; tap @profile; wait 1; tap @rename",
             "tap @menu; wait 1; tap @options; wait 1; tap @time_zone",
             "tap @menu; wait 1; tap @options; wait 1; tap \"Support\"; wait 1; tap @coupon",
         }) {
        SCOPED_TRACE(tap);
        // Going back and entering again returns to the lobby, where the next row begins.
        Play(fmt::format("{}; until \"No connection\"; wait 1; back; wait 1; enter", tap));
    }

    // Nor while the game logs in by itself, however slow the line is.
    Device().Server()->FailOnce("RSLoginPacketBody", {.delay = 9});
    Play("server start");
    // The answer to the login takes 9 seconds more, so the tap falls between being connected and
    // being logged in.
    WaitUntil(WebManager::IsConnectServer, 60);
    Play("tap @friends; until \"No connection\"");
}

TEST_F(AccountStories, WhoIsLoggedOutElsewhereWhileTheServerIsAskedHearsOfNothingElse) {
    using Fault = server::LocalServer::Fault;
    for (const char* tap : {"tap @friends", "tap @shop; wait 1; tap \"Costumes\"; wait 1; tap @knock"}) {
        SCOPED_TRACE(tap);
        Begin("--reached 60");
        Play("enter; wait 2; give diamond 20");
        // Each row sends one of these two requests, and its answer is lost. The other login then
        // comes while the game is still waiting, and its message must be the only one, with none
        // about the connection after it.
        Device().Server()->FailOnce("RQFriendAllPacketBody", {Fault::Kind::Lose});
        Device().Server()->FailOnce("RQShopBuyGacha", {Fault::Kind::Lose});
        Play(tap);
        Play("wait 0.3");
        const auto elsewhere = LogInElsewhere();
        Play("until \"opened on another device\"; wait 1");
        EXPECT_FALSE(Shows("No connection"));
    }
}

TEST_F(AccountStories, ASecondLoginSendsTheFirstBackToTheLoginWindowButNotOutOfAStage) {
    struct Case {
        const char* player;
        const char* before;
        const char* after;
    };
    // The login elsewhere comes in the lobby for the first and last rows and in a stage for the
    // other two. What follows is a rest, a further stage or the way home.
    for (const auto& [player, before, after] : {
             Case{"--reached 9", "wait 1", "wait 1"},
             Case{"--reached 9", "win; tap @next; wait 1; tap @start; wait 3", "win; tap @next; wait 1; tap @start"},
             Case{"--reached 9", "win; tap @next; wait 1; tap @start; wait 3", "win; tap @home"},
             Case{"--reached 2", "wait 1", "win; tap @next"},
         }) {
        SCOPED_TRACE(after);
        Begin(player);
        Play("enter");
        Play(before);
        const GameSceneType scene = Scene();
        const auto elsewhere = LogInElsewhere();
        Play("wait 2");
        EXPECT_TRUE(GameAccountManager::IsLogout());
        // In the lobby the message comes at once. In a stage it is held back until the stage is
        // over, although the session has already ended.
        EXPECT_EQ(Shows("opened on another device"), scene == GameSceneType::LobbyScene);

        Play(after);
        Play("until \"opened on another device\"");
        // Wins made after the logout count too: the last row starts at 10001 and has 10002 by now.
        // Logging in again must keep that number and bring it to the server.
        const int best = Best();
        Tap("confirm");
        WaitUntil([] { return Scene() == GameSceneType::LoginScene; });
        Play("enter");
        EXPECT_EQ(Best(), best);
        EXPECT_EQ(BestOnServer(UserKey()), best);
    }
}

TEST_F(AccountStories, WhoIsLoggedOutOnTheWayIntoAStageOrBuysInItKeepsTheStage) {
    Begin("--reached 20");
    // Half a second after the second tap the stage is still on its way, so the logout falls
    // between lobby and board.
    Play("enter; wait 2; tap @start; wait 1; tap @start; wait 0.5");
    const auto elsewhere = LogInElsewhere();
    WaitUntil(play::StageTakesTaps);
    EXPECT_FALSE(Shows("opened on another device"));

    // Taking 35 diamonds leaves too few to go on after the loss, which leads to a purchase that
    // needs the server. The player is put off until after the stage and not torn out of it.
    Play("give diamond -35; lose; wait 1; tap @continue; wait 1; tap @confirm; wait 1; tap \"0.99\"");
    Play("until \"You can sign in after this stage.\"; wait 1; tap @confirm; wait 2");
    EXPECT_EQ(Scene(), GameSceneType::StageScene);
}

} // namespace
} // namespace game
