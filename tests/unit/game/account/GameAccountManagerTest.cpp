/*
 * Follows the login state through lost connections, refusals, logouts and restarts, with a test
 * server that can be made to fail on purpose. The tests count login requests and the seconds
 * between them, count events, and look at the windows shown. A dropped session is a state of its
 * own, neither logged in nor logged out, in which the game tries to come back by itself. Tests
 * usually log in first and then begin to watch, so that their list holds just the later tries.
 */
#include "engine/device/Preferences.h"
#include "game/account/SendLoginScene.h"
#include "game/account/login/AccountTerms.h"
#include "game/account/login/UITermsOfServicePopup.h"
#include "game/account/login/UIWindowLogin.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/UIEvent.h"
#include "game/ui/windows/UICommonPopupTwoButton.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

// Counts from its construction on, so where a test creates it decides which events are in the
// number.
template <class Event> struct Counter : Referable {
    Counter() { UIEvent::AddEvent<Event, &Counter::Count>(*this); }
    void Count() { ++count; }

    int count = 0;
};
using LocalModeCounter = Counter<EventLocalMode>;

class AccountManager : public AccountTest {
protected:
    /// From now on each login request meets this fault, and its time is noted.
    void WatchLogins(Fault fault = {}) {
        // Takes the place of any fault handler set before, but leaves the list of times alone.
        // Packets other than the login request pass without a fault.
        Server().SetFaults([this, fault](const server::LocalServer::Passage& passage) {
            if (passage.event != "RQLoginPacket") return Fault();
            mLogins.push_back(Clock::Get().Now(Time::Real));
            return fault;
        });
    }

    /// It brings no new players.
    void MoveToFullNetwork() {
        // The limit is set first, then the address, and cutting the connections makes the game
        // come back from there. A player whom the server already knows is not held up by it.
        Server().Content().settings.newAccountsADay = 0;
        Server().SetAddress("203.0.113.1");
        Server().CutConnections();
        TickFor(2);
    }

    // One entry for each request that has reached the handler, whether or not it then failed.
    std::vector<double> mLogins;
};

TEST_F(AccountManager, ALoginBringsTheServersNameAndTime) {
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    EXPECT_FALSE(GameAccountManager::IsLogout());
    EXPECT_EQ(Save().GetUserName(), Server().AccountOf(LoginState::Current().userKey)->name);
    EXPECT_EQ(TimeManager::ServerTime(), Now());
}

TEST_F(AccountManager, ADroppedSessionComesBackByItselfAfterARest) {
    WatchLogins();
    LogIn();
    const LocalModeCounter changes;
    Server().CutConnections();
    TickFor(0.5f);
    // Between the loss and the next login both answers are no. The player goes on playing, and a
    // login asked for during the rest is declined.
    EXPECT_FALSE(GameAccountManager::IsLogging());
    EXPECT_FALSE(GameAccountManager::IsLogout());
    EXPECT_FALSE(Account().RequestLoginSession());
    EXPECT_EQ(changes.count, 1);

    TickFor(10);
    EXPECT_TRUE(GameAccountManager::IsLogging());
    // One event for the loss and one for the return.
    EXPECT_EQ(changes.count, 2);
    ASSERT_EQ(mLogins.size(), 2u);
    // The line was cut right after the first login, so this is the rest of three seconds before
    // the first try.
    EXPECT_NEAR(mLogins[1] - mLogins[0], 3, 0.1);
}

TEST_F(AccountManager, ARefusedReloginIsTriedThreeTimesAndThenOnlyWhenAsked) {
    LogIn();
    // The running session isn't touched by this. The next login will use the identity, and the
    // server refuses its token.
    Account().CurrentAuthPlatform()->ChangeAuthProvider({LoginType::Facebook, "maple", "no token of ours"});
    WatchLogins();
    Server().CutConnections();
    TickFor(20);
    ASSERT_EQ(mLogins.size(), 3u);
    // Between refused tries the pause is one second, shorter than the rest after a lost line.
    EXPECT_NEAR(mLogins[2] - mLogins[1], 1, 0.1);
    EXPECT_FALSE(GameAccountManager::IsLogout());

    Account().RequestLoginSession();
    TickFor(20);
    // Asking opens a new round of three, so three and three make six.
    EXPECT_EQ(mLogins.size(), 6u);
}

TEST_F(AccountManager, WhomAFullNetworkHasRefusedTriesOnceOnEachOccasionUntilThereIsRoom) {
    MoveToFullNetwork();
    LogIn();
    WatchLogins();
    TickFor(20);
    // A full network isn't tried again as time passes. A request by the player and a new
    // connection are the two occasions that follow, with one try each.
    EXPECT_EQ(mLogins.size(), 0u);
    Account().RequestLoginSession();
    TickFor(20);
    EXPECT_EQ(mLogins.size(), 1u);
    Server().CutConnections();
    TickFor(20);
    EXPECT_EQ(mLogins.size(), 2u);

    // One place is free now, and the next request gets in.
    Server().Content().settings.newAccountsADay = 1;
    Account().RequestLoginSession();
    TickFor(1);
    EXPECT_FALSE(GameAccountManager::IsLogout());
}

TEST_F(AccountManager, WhoHasAlsoPlayedElsewhereIsToldOnceUnlessThatIsSettled) {
    const auto playHereAndElsewhere = [this](int stages) {
        server::Account account = *Server().AccountOf(LoginState::Current().userKey);
        account.writer = "tablet";
        // Makes the server's save one step newer than the device's: with 7 as the id, `previous`
        // becomes 7 and `syncId` 8. As the device then clears stages too, both sides have changed,
        // and the login that follows the cut can't settle that by itself.
        account.previous = std::exchange(account.syncId, account.syncId + 1);
        Server().Stored().WriteAccount(account);
        ClearStages(stages);
        Server().CutConnections();
        TickFor(10);
        EXPECT_TRUE(GameAccountManager::IsLogout());
    };
    // Answers the question of the login below, which settles the matter. So there is nothing left
    // to tell.
    Account().ChooseSaveBy([](const auto&, const auto& choose) { choose(SaveSync::Keep::Mine); });
    LogIn();
    playHereAndElsewhere(2);
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    Account().TellOfOtherGame();
    EXPECT_FALSE(Shows("also played elsewhere"));

    // The same again, but this time without a login that settles it.
    playHereAndElsewhere(3);
    Account().TellOfOtherGame();
    Settle();
    EXPECT_TRUE(Shows("also played elsewhere"));
}

TEST_F(AccountManager, ALogoutEndsTheRetries) {
    LogIn();
    WatchLogins();
    Server().CutConnections();
    // Less than the rest of three seconds, so the first try is still to come when the logout calls
    // it off.
    TickFor(2);
    Account().OnLogout(GameAccountManager::SignOut::No);
    TickFor(10);
    EXPECT_TRUE(mLogins.empty());
}

TEST_F(AccountManager, ALongTimeWithoutAnyLoginLeadsBackToIt) {
    const auto ask = [this] { Account().RequestOfflineOut([this](bool goes) { Note(goes ? "go" : "stay")(); }); };
    Server().Stop();
    LogIn();
    ClearStages(1);
    // A minute short of the limit, where the player may stay. The next minute reaches it.
    Clock::Get().PretendSleep(Tables().ContentsConf()->returnLoginPage - 60);
    ask();
    Clock::Get().PretendSleep(60);
    ask();
    // The second question hasn't been answered yet. It shows a window first, and closing that with
    // the back key gives the "go".
    EXPECT_EQ(TakeDiary(), "stay");
    Settle();
    PressBack();
    EXPECT_EQ(TakeDiary(), "go");
}

TEST_F(AccountManager, ASocialIdentityOutlastsARestartAndIsKeptSecret) {
    const AuthUserInfo maple = Identity(LoginType::GooglePlay, "maple");
    Account().CurrentAuthPlatform()->ChangeAuthProvider(maple);
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    // Neither the token nor the name may stand in the open preferences.
    EXPECT_FALSE(Preferences::Get().Has(LocalPrefs::PREFS_STRING_AUTH_ACCTOKEN));
    EXPECT_FALSE(Preferences::Get().Has(LocalPrefs::PREFS_STRING_AUTH_USER_ID));

    AndroidAccountPlatform nextRun;
    nextRun.Initialize();
    EXPECT_EQ(nextRun.CurrentAuthUser()->accessToken, maple.accessToken);

    // Earlier versions kept the name where others could read it.
    for (const std::string_view key : {LocalPrefs::PREFS_STRING_AUTH_TYPE, LocalPrefs::PREFS_STRING_AUTH_USER_ID})
        ProtectedStore::Get().Remove(key);
    // Together with the token, which is still in the protected store, this is the older layout.
    // Starting on it must find the same player and take the name out of the preferences.
    Preferences::Get().Set(LocalPrefs::PREFS_STRING_AUTH_TYPE, static_cast<int>(LoginType::GooglePlay));
    Preferences::Get().Set(LocalPrefs::PREFS_STRING_AUTH_USER_ID, "maple");
    AndroidAccountPlatform afterTheUpdate;
    afterTheUpdate.Initialize();
    EXPECT_EQ(afterTheUpdate.CurrentAuthUser()->userId, "maple");
    EXPECT_EQ(afterTheUpdate.CurrentAuthUser()->accessToken, maple.accessToken);
    EXPECT_FALSE(Preferences::Get().Has(LocalPrefs::PREFS_STRING_AUTH_USER_ID));

    Account().OnLogout(GameAccountManager::SignOut::Yes);
    // The object still holds the identity from before. Initializing it again must drop that and
    // fall back to the device's own.
    nextRun.Initialize();
    EXPECT_EQ(nextRun.CurrentAuthUser()->authType, LoginType::DeviceID);
    EXPECT_FALSE(ProtectedStore::Get().Has(LocalPrefs::PREFS_STRING_AUTH_ACCTOKEN));
}

TEST_F(AccountManager, TheWayToTheLoginSceneIsTakenOnlyOnAYesAndByNobodyWhoHasLoggedInMeanwhile) {
    struct Case {
        const char* button;
        bool logsIn;
        bool goes;
    };
    for (const auto& [button, logsIn, goes] :
         {Case{"cancel", false, false}, {"confirm", true, false}, {"confirm", false, true}}) {
        Account().OnLogout(GameAccountManager::SignOut::No);
        const Counter<EventLoggedOut> ways;
        UIUtils::IsLoginSceenMove();
        Settle();
        // The question is already open at this point. A login in the meantime makes a later yes
        // void, since there is nothing left to go to the login scene for.
        if (logsIn) LogIn();
        Tap(*Shown<UIWindowDialogCommon>(), button);
        TickFor(2);
        EXPECT_EQ(ways.count, goes ? 1 : 0) << button;
        EXPECT_EQ(GameAccountManager::IsLogout(), !logsIn);
    }
}

TEST_F(AccountManager, WhatThePlayerHasDoneIsSentBeforeTheyLeaveForAnotherApp) {
    LogIn();
    ClearStages(1);
    Save().AddPim({.id = 5});
    SaveSync::RequestUploadChangedCache();
    Settle();
    // The id changes when the server stores an upload, so it tells whether anything was sent.
    const auto serversId = [this] { return Server().AccountOf(LoginState::Current().userKey)->syncId; };
    const int64_t id = serversId();

    // This makes the save dirty, but such a change can wait for the next upload.
    Save().GameCache().worldCache.pims[5].p = 3;
    Save().DirtyCaching();
    GetEngine().TellHidden(true);
    EXPECT_EQ(serversId(), id) << "a resident's mood is no reason";
    GetEngine().TellHidden(false);
    Save().AddGoldCount(5);
    GetEngine().TellHidden(true); // No tick runs from here on.
    // With no further tick, the upload must have gone out within the call itself.
    EXPECT_NE(serversId(), id);
}

using LoginWindow = AccountManager;

TEST_F(LoginWindow, ImpatientTapsSendOneLogin) {
    // The answer takes two seconds, so that more taps come while the first login is still under
    // way.
    WatchLogins({.delay = 2});
    const LocalModeCounter goesOn;
    const UIWindowLogin& login = *Windows().OpenModalWindow<UIWindowLogin>();
    for (int tap = 0; tap < 8; ++tap) {
        Settle();
        Tap(login, "play");
    }
    EXPECT_EQ(mLogins.size(), 1u);
    EXPECT_EQ(goesOn.count, 1);
}

TEST_F(LoginWindow, ANewPlayerWithoutAServerIsAskedTwiceAndOneWithAStageNever) {
    Server().Stop();
    const LocalModeCounter goesOn;
    const auto answer = [this](std::string_view words) {
        TickFor(1);
        ASSERT_TRUE(player::TapWords(words));
    };
    Windows().OpenModalWindow<UIWindowLogin>();
    // Each failed login first offers another try. "Not now" leads on to the question about playing
    // offline, whose "Cancel" goes back to the login window. So it takes a second "Play" and "Not
    // now" to reach the "OK".
    for (const char* words : {"Play", "Try again", "Not now", "Cancel", "Play", "Not now"}) answer(words);
    EXPECT_EQ(goesOn.count, 0);
    answer("OK");
    EXPECT_EQ(goesOn.count, 1);

    ClearStages(1);
    Windows().OpenModalWindow<UIWindowLogin>();
    // With a stage cleared there is a game to go on with, so the same failure leads straight into
    // it.
    answer("Play");
    TickFor(1);
    EXPECT_EQ(goesOn.count, 2);
    EXPECT_FALSE(Shown<UICommonPopupTwoButton>());
}

TEST_F(LoginWindow, ANewPlayerWhoseNetworkMayBringNoMoreIsToldSoAndAskedOnlyWhetherToPlayOffline) {
    MoveToFullNetwork();
    const LocalModeCounter goesOn;
    Windows().OpenModalWindow<UIWindowLogin>();
    TickFor(1);
    ASSERT_TRUE(player::TapWords("Play"));
    TickFor(1);
    EXPECT_TRUE(Shows("Too many sign-ins on this network today."));
    // There is no offer to try again, and the one answer already leads into the game.
    ASSERT_TRUE(player::TapWords("OK"));
    EXPECT_EQ(goesOn.count, 1);
}

TEST_F(LoginWindow, WhoHasOpenedASecondWindowMeanwhileStillGetsInThroughTheFirst) {
    ClearStages(1);
    // It logs in with the same device id over a connection of its own, as a second window would.
    WirePlayer second(SystemManager::Instance()->DeviceID());
    second.Use(Server().Connect(std::string(kSocketPath)));
    ASSERT_EQ(second.LogIn().code, ResponseError::NONE);
    Windows().OpenModalWindow<UIWindowLogin>();
    TickFor(1);
    ASSERT_TRUE(player::TapWords("Play"));
    TickFor(5);
    EXPECT_FALSE(GameAccountManager::IsLogout());
    EXPECT_FALSE(Shown<UIWindowDialogCommon>());
    // The later login wins: the second window is put out, and the first goes on without a message.
    EXPECT_EQ(second.Receive<RSKickPacket>().code, ResponseError::NONE);
}

TEST_F(LoginWindow, SomeCountriesAcceptTheTermsOnce) {
    const std::pair<std::string_view, bool> kMustAgree[] = {
        {"US", false}, {"", false}, {"KR", true}, {"jp", true}, {"DE", true}};
    for (const auto& [country, must] : kMustAgree) {
        ASSERT_TRUE(Device::Get().Override("country", country));
        EXPECT_EQ(AccountTerms::MustAgreedTerms(), must) << country;
    }

    Windows().OpenModalWindow<UIWindowLogin>();
    Settle();
    const auto* terms = Shown<UITermsOfServicePopup>();
    ASSERT_TRUE(terms);
    // The back key must not get round the terms. They are still there for the next tap, and
    // opening the privacy page doesn't count as agreeing either.
    PressBack();
    Tap(*terms, "privacy");
    EXPECT_EQ(Device::Get().LastOpenedAddress(), "http://127.0.0.1:8080/privacy");
    EXPECT_FALSE(AccountTerms::HasAgreedTerms());
    Tap(*terms, "accept");
    Settle();
    Windows().OpenModalWindow<UIWindowLogin>();
    EXPECT_FALSE(Shown<UITermsOfServicePopup>());
}

} // namespace
} // namespace game
