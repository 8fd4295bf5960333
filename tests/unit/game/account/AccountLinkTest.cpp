/*
 * Plays the linking of accounts through the windows that a player taps, against a test server, and
 * judges it by the words shown, the flow's last code, the user id and the number of stages. One
 * test can be several devices in turn: another phone first leaves a linked account on the server,
 * then the device under test starts empty. Codes go into a diary, and an empty diary means that
 * the flow has not ended yet. Some tests skip the windows and call the account classes directly,
 * to set up an identity or to reach what the windows would catch first.
 */
#include "game/account/link/AccountLink.h"

#include "engine/ui/TextField.h"
#include "game/account/SaveSync.h"
#include "game/account/link/UIAccountComparePopup.h"
#include "game/account/link/UIAccountConnectPopup.h"
#include "game/account/link/UIAccountLoadCheckPopup.h"
#include "game/account/link/UIAccountLoadLinkPopup.h"
#include "game/account/login/UISaveChoicePopup.h"
#include "game/account/login/UIWindowLogin.h"
#include "game/protocol/AccountBodies.h"
#include "game/tables/rows/StageRows.h"
#include "support/AccountTest.h"

namespace game {
namespace {

class LinkingAnAccount : public AccountTest {
protected:
    using AccountTest::AccountTest;

    /// Another device's account with so many stages, linked to this name in the game services.
    void AddAccountOf(const std::string& name, int stages) {
        // The name gives the device its id, "maples-phone" for "maple", so a test can come back to
        // it later. The last step signs out and empties the disk, which leaves the account on the
        // server alone.
        BecomeDevice(name + "s-phone");
        ClearStages(stages);
        LogIn();
        AccountLink::RequestAccountLink(Identity(LoginType::GooglePlay, name), [](AuthErrorCode) {});
        Settle();
        BecomeDevice("this-phone");
    }

    // Signing out comes first, so that the former identity isn't carried over. The id is set
    // before the system manager starts anew, and the save begins on an empty disk. The server
    // keeps what it has.
    void BecomeDevice(const std::string& id) {
        Account().OnLogout(GameAccountManager::SignOut::Yes);
        ASSERT_TRUE(Device::Get().Override("id", id));
        SystemManager::Instance()->Initialize();
        Save().Initialize(std::make_shared<MemoryDisk>());
    }

    /// By way of a network whose limits count: this machine's own has none.
    UIWindowLogin& BeginAtLoginWindowElsewhere() {
        // The address is changed before the connections are cut, so that the game comes back from
        // the new network. The two seconds leave it time for that.
        Server().SetAddress("203.0.113.1");
        Server().CutConnections();
        TickFor(2);
        UIWindowLogin& login = *Windows().OpenModalWindow<UIWindowLogin>();
        Settle();
        TapOnTop("link");
        return login;
    }
    /// The flow's last code goes into the diary.
    void BeginFlow() {
        // The flow leaves it to its caller to switch the indicator off. `Note` makes a function,
        // which the second parentheses call at once, and the code is noted by its name, such as
        // "SUCCESS".
        AccountLink::OnAccountSignInWithLink([this](AuthErrorCode code) {
            UIIndicator::SetIndicator(false);
            Note(std::string(EnumName(code)))();
        });
        Settle();
    }

    /// As a linked player.
    void BeginChange(std::string_view service, const std::string& name) {
        BeginFlow();
        // A player without a linked identity gets the choice of services at once and has no such
        // button, so those tests call `BeginFlow` and `SignIn` themselves.
        TapOnTop("change");
        SignIn(service, name);
    }

    void TapOnTop(std::string_view part) {
        // A window that is closing may still be on top, and a tap on it would miss the one below.
        // The assertion leaves this helper only, and the test goes on after it.
        const UIBaseWindow* top = Windows().FindTopUI([](UIBaseWindow& window) { return !window.IsClose(); });
        ASSERT_TRUE(top) << part;
        Tap(*top, part);
        Settle();
    }

    // The tap gives the field the focus, and the text then goes to whatever has it. It is added to
    // what the field already holds: " del" and later "ete " make up one word.
    void Type(std::string_view field, std::string text) {
        TapOnTop(field);
        player::Do({.kind = InputEvent::Kind::Text, .text = std::move(text)});
        Tick();
    }

    void SignIn(std::string_view service, const std::string& name) {
        TapOnTop(service);
        Type("name", name);
        TapOnTop("sign_in");
    }

    // Empty as long as no social identity is signed in.
    static std::string Who() { return Account().CurrentAuthUser()->userId; }
    static int Stages() { return Save().GameCache().stageCache.Lv(); }
};

TEST_F(LinkingAnAccount, AFreeIdentityIsLinkedAndPlayThenKeepsTheSession) {
    ClearStages(2);
    const UIWindowLogin& login = *Windows().OpenModalWindow<UIWindowLogin>();
    Settle();
    TapOnTop("link");
    SignIn("friends_network", "maple");
    TapOnTop("confirm");
    EXPECT_EQ(Who(), "maple");
    EXPECT_TRUE(Shows("Linked"));
    EXPECT_TRUE(Shows("maple"));
    EXPECT_TRUE(GameAccountManager::IsLogout());

    // A login sent by the play button would get lost here. That the player is in right after the
    // tap shows that the session which linking has opened is used further.
    Server().FailOnce("RQLoginPacket", {Fault::Kind::Lose});
    Tap(login, "play");
    EXPECT_FALSE(GameAccountManager::IsLogout());
    EXPECT_FALSE(UIAccountConnectPopup::IsOffered());
    EXPECT_EQ(Stages(), 2);
}

TEST_F(LinkingAnAccount, AFailedSignInShowsItsCodeAndACancelledOneNothing) {
    Windows().OpenModalWindow<UIWindowLogin>();
    Settle();
    // Giving up at the sign-in form is no failure and gets no message.
    for (const char* part : {"link", "game_services", "cancel"}) TapOnTop(part);
    EXPECT_FALSE(Shows("couldn't be linked"));
    SignInServices::Install(std::make_unique<SignInServices>()); // They know nobody.
    for (const char* part : {"link", "game_services"}) TapOnTop(part);
    EXPECT_TRUE(Shows("The account couldn't be linked. (1004)"));
    // A failed sign-in must leave neither a blocked screen nor half an identity behind.
    EXPECT_FALSE(UIIndicator::IsIndicate());
    EXPECT_FALSE(Account().IsSignedInAuth());
}

TEST_F(LinkingAnAccount, WhoseNetworkHasTriedTooManyNamesIsToldSo) {
    AddAccountOf("maple", 12);
    // With no names allowed, the first one from the other network is already too many.
    Server().Content().settings.namesADay = 0;
    BeginAtLoginWindowElsewhere();
    SignIn("game_services", "maple");
    EXPECT_TRUE(Shows("Too many sign-ins on this network today. Try again later. (1011)"));
    EXPECT_FALSE(UIIndicator::IsIndicate());
}

TEST_F(LinkingAnAccount, WhoHasAGameIsLetInOnANewDeviceThoughItsNetworkMayBringNoMoreNewPlayers) {
    AddAccountOf("maple", 12);
    Server().Content().settings.newAccountsADay = 0;
    const UIWindowLogin& login = BeginAtLoginWindowElsewhere();
    SignIn("game_services", "otto");
    EXPECT_TRUE(Shows("Try again later."));
    // "otto" would be a new player, so he is turned away and his identity is not kept.
    EXPECT_EQ(Who(), "");

    ASSERT_TRUE(player::TapWords("Link account")) << "while those words are still there";
    TickFor(4);
    // A line that breaks during the login gives the general message, and the next try must work as
    // if nothing had been.
    Server().FailOnce("RQLoginPacket", {Fault::Kind::Cut});
    SignIn("game_services", "maple");
    EXPECT_TRUE(Shows("The account couldn't be linked."));
    TickFor(4);

    TapOnTop("link");
    SignIn("game_services", "maple");
    EXPECT_TRUE(Shows("Linked"));
    // This device has no stage of its own, so the other game is loaded without a question.
    EXPECT_EQ(Stages(), 12);
    Tap(login, "play");
    EXPECT_FALSE(GameAccountManager::IsLogout());
}

TEST_F(LinkingAnAccount, WhoHasPlayedOfflineInAFullNetworkMayStillLoadTheirGame) {
    AddAccountOf("maple", 12);
    // One stage is enough to make the game on this device worth a question.
    ClearStages(1);
    Server().Content().settings.newAccountsADay = 0;
    BeginAtLoginWindowElsewhere();
    SignIn("game_services", "maple");
    // Signing in has only compared the two games. Nothing is replaced before the word is typed.
    EXPECT_EQ(Stages(), 1);
    TapOnTop("load");
    Type("confirmation", "delete");
    TapOnTop("replace");
    EXPECT_EQ(Stages(), 12);
    EXPECT_TRUE(Shows("Linked"));
    EXPECT_FALSE(UIIndicator::IsIndicate());
}

TEST_F(LinkingAnAccount, ADrawnNameWithASlipSignsNobodyIn) {
    BeginFlow();
    TapOnTop("game_services");
    // It looks like a name that the game has drawn, but with a wrong letter. Such a name is
    // stopped with a hint, where any other unknown one could be confirmed.
    Type("name", "KTRBN WXCDF GHJLK");
    TapOnTop("sign_in");
    // The Enter key must not get past the check that has held up the button.
    player::Do({.kind = InputEvent::Kind::Key, .key = Key::Enter});
    TickFor(1.5f);
    EXPECT_TRUE(Shows("Check each letter."));

    // A freshly drawn name passes without the confirmation that a typed unknown one needs.
    TapOnTop("new_name");
    TapOnTop("sign_in");
    EXPECT_EQ(TakeDiary(), "SUCCESS");
}

TEST_F(LinkingAnAccount, ATypedNameThatNobodyHasIsTakenOnlyOnPurpose) {
    AddAccountOf("maple", 12);
    BeginFlow();
    TapOnTop("game_services");
    Type("name", "mapel");
    // An unknown name leads to a question first. Cancelling it goes back to the form, where the
    // name still stands, so the second round needs no typing.
    for (const char* part : {"sign_in", "cancel"}) TapOnTop(part);
    EXPECT_EQ(TakeDiary(), "");
    for (const char* part : {"sign_in", "confirm"}) TapOnTop(part);
    EXPECT_EQ(TakeDiary(), "SUCCESS");
    EXPECT_EQ(Who(), "mapel");
}

TEST_F(LinkingAnAccount, AnotherAccountIsLoadedOnlyAfterTheWordIsTyped) {
    AddAccountOf("maple", 12);
    ClearStages(2);
    BeginFlow();
    SignIn("game_services", "maple");
    EXPECT_TRUE(Shows("Stage 2"));
    EXPECT_TRUE(Shows("Stage 12"));

    TapOnTop("load");
    EXPECT_TRUE(Shows("with all that was bought here"));
    // The back key leads from the warning to the comparison and does not end the flow.
    PressBack();
    Settle();
    ASSERT_TRUE(Shown<UIAccountLoadChoicePopup>());

    TapOnTop("load");
    // Part of the word does not do, and the button then has no effect.
    Type("confirmation", " del");
    TapOnTop("replace");
    // The field takes neither blanks nor the emoji and turns letters into capitals. So " del", the
    // emoji and "ete " add up to "DELETE".
    Type("confirmation", "\U0001F600");
    EXPECT_EQ(TextField::Focused()->Text(), "DEL");
    EXPECT_EQ(Stages(), 2);
    Type("confirmation", "ete ");
    TapOnTop("replace");
    EXPECT_EQ(TakeDiary(), "SUCCESS");
    EXPECT_EQ(Stages(), 12);
    EXPECT_EQ(Who(), "maple");

    // The token that the next login needs has been kept.
    Server().CutConnections();
    Settle();
    EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
}

TEST_F(LinkingAnAccount, WhoHasSignedOutOfALinkedGameIsNotToldThatItIsLost) {
    AddAccountOf("maple", 12);
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    // The game on this device belongs to "otto" and can be had again through that name, even after
    // signing out.
    AccountLink::RequestAccountLink(Identity(LoginType::GooglePlay, "otto"), [](AuthErrorCode) {});
    Settle();
    Account().OnLogout(GameAccountManager::SignOut::Yes);
    BeginFlow();
    SignIn("game_services", "maple");
    TapOnTop("load");
    // The milder words: the warning about all that was bought here is for a game that no identity
    // leads back to.
    EXPECT_TRUE(Shows("The game on this device will be replaced."));
}

TEST_F(LinkingAnAccount, TheFurtherOfOnesTwoGamesIsGivenUpOnlyAfterTheWordIsTyped) {
    // The server's game starts as a copy of this one with 50 diamonds more. More diamonds alone
    // don't make it the further one, so keeping one's own needs no word.
    GamePlayFile there = Save().GameCache();
    there.inventoryCache.diamond.diamond += 50;
    const auto ask = [&] {
        UISaveChoicePopup::Ask(there,
                               [this](SaveSync::Keep kept) { Note(kept == SaveSync::Keep::Mine ? "mine" : "?")(); });
        Settle();
    };
    ask();
    EXPECT_TRUE(Shows(std::to_string(there.inventoryCache.diamond.diamond)));
    TapOnTop("keep");
    EXPECT_EQ(TakeDiary(), "mine");

    // Now the other game is ahead in stages. Giving it up needs the typed word, though the button
    // is the same as before.
    there.stageCache.final = kFirstNormalStage;
    ask();
    TapOnTop("keep");
    EXPECT_TRUE(Shows("The saved game has come further"));
    EXPECT_EQ(TakeDiary(), "");
    Type("confirmation", "delete");
    TapOnTop("replace");
    EXPECT_EQ(TakeDiary(), "mine");
    UIIndicator::SetIndicator(false);
}

// The same steps against the bundled server, which reads its content from the content folders.
class LinkingOnTheGamesOwnServer : public LinkingAnAccount {
protected:
    LinkingOnTheGamesOwnServer() : LinkingAnAccount({.content = ContentFolders(), .isBundled = true}) {}
};

TEST_F(LinkingOnTheGamesOwnServer, AnotherAccountsGameIsLoadedAndNotReplaced) {
    AddAccountOf("maple", 12);
    ClearStages(2);
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    // This device is logged in with two stages of its own. They must give way to the twelve and
    // not be uploaded over them.
    Account().RequestAccountLoginWithLink(Identity(LoginType::GooglePlay, "maple"), [](AuthErrorCode) {});
    Settle();
    EXPECT_EQ(Stages(), 12);
}

TEST_F(LinkingAnAccount, AGameThatWasLinkedIsNotForgottenIfTheServerLosesItsData) {
    ClearStages(2);
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    AccountLink::RequestAccountLink(Identity(LoginType::GooglePlay, "maple"), [](AuthErrorCode) {});
    Settle();
    Server().Stop();
    // The store is swapped while the server stands still, so that nothing works on the old one.
    // The new one doesn't know the account.
    Server().Stored() = std::move(*server::Store::Open({}));
    Server().Start();
    TickFor(2);

    // This stands in for the popup and answers at once. The note proves that the player was asked,
    // and just once, before the game went back to the server.
    Account().ChooseSaveBy([this](const auto&, const auto& choose) {
        Note("asked")();
        choose(SaveSync::Keep::Mine);
    });
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    EXPECT_EQ(Stages(), 2);
    EXPECT_EQ(TakeDiary(), "asked");
}

TEST_F(LinkingAnAccount, AConnectionThatBreaksDuringTheSignInCostsNothing) {
    AddAccountOf("maple", 12);
    BeginFlow();
    TapOnTop("game_services");
    Type("name", "maple");
    // The line breaks while the form is open, so signing in has to wait for a new connection.
    Server().CutConnections();
    TapOnTop("sign_in");
    TickFor(2);
    EXPECT_TRUE(Shows("Stage 12"));
}

TEST_F(LinkingAnAccount, KeepingThisDevicesGameChangesNothing) {
    AddAccountOf("maple", 12);
    ClearStages(2);
    // Keeping counts as a success and closing as cancelled, but both leave the game and the
    // identity as they were. Therefore the second round can start from where the first did.
    for (const auto& [button, code] : {std::pair("keep", "SUCCESS"), std::pair("close", "CANCELED")}) {
        BeginFlow();
        SignIn("game_services", "maple");
        TapOnTop(button);
        EXPECT_EQ(TakeDiary(), code);
        EXPECT_EQ(Stages(), 2);
        EXPECT_EQ(Who(), "");
    }
}

TEST_F(LinkingAnAccount, SigningInToOnesOwnAccountAgainAsksNothing) {
    AddAccountOf("maple", 12);
    // The device has its id back but an empty disk. The server knows the account by that id, and
    // the identity leads to the same one, so there is nothing to compare.
    BecomeDevice("maples-phone");
    BeginFlow();
    SignIn("game_services", "maple");
    EXPECT_EQ(TakeDiary(), "SUCCESS");
    EXPECT_EQ(Who(), "maple");
}

TEST_F(LinkingAnAccount, ALinkedPlayerLinksAFreeIdentityOfAnotherServiceOrChangesToAnotherAccount) {
    AddAccountOf("otto", 12);
    // Sets the identity without any window, as the starting point of a linked player.
    Account().CurrentAuthPlatform()->ChangeAuthProvider(Identity(LoginType::GooglePlay, "maple"));
    ClearStages(2);
    // A name counts within its service. "otto" has a game in the game services but is still free
    // in this one.
    BeginChange("friends_network", "otto");
    TapOnTop("relink");
    EXPECT_EQ(TakeDiary(), "SUCCESS");
    EXPECT_EQ(Stages(), 2);

    // The name that was linked first is still the player's own.
    BeginChange("game_services", "maple");
    // An identity that already leads to the own account changes nothing, and the flow ends as
    // cancelled.
    EXPECT_EQ(TakeDiary(), "CANCELED");

    // The same name in the other service is somebody else. While that game loads, the back key does nothing.
    BeginChange("game_services", "otto");
    // The delayed answer keeps the loading open for a second, so that the back key falls into it.
    Server().FailOnce("RSLoginPacketBody", {.delay = 1});
    TapOnTop("load");
    PressBack();
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "SUCCESS");
    EXPECT_EQ(Stages(), 12);
}

TEST_F(LinkingAnAccount, TwoPlayersOfOneServiceTakeTurnsAtATabletEachInTheirOwnGame) {
    AddAccountOf("otto", 12);
    AddAccountOf("maple", 5);
    Account().CurrentAuthPlatform()->ChangeAuthProvider(Identity(LoginType::GooglePlay, "otto"));
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    // First from "otto" to "maple", then back, so both directions are tried and each game must
    // have survived the other's turn.
    for (const auto& [name, stages] : {std::pair("maple", 5), std::pair("otto", 12)}) {
        // Something that belongs to the player who leaves. The next one must not find it in their
        // save.
        Save().SetFriendRecommendCache({{.friendKey = 7}});
        Windows().OpenModalWindow<UIWindowLogin>();
        Settle();
        for (const char* part : {"linked", "change"}) TapOnTop(part);
        SignIn("game_services", name);
        TapOnTop("load");
        EXPECT_TRUE(Shows(name));
        ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        EXPECT_EQ(Stages(), stages);
        EXPECT_TRUE(Save().GameCache().friendRecommendCache.recommends.empty());
    }

    // It would be a second way into the first player's game.
    BeginChange("game_services", "ottto");
    // Within the service that one is linked to, a change leads only to a game that exists. A free
    // name there is refused and not linked.
    EXPECT_EQ(TakeDiary(), "NO_SUCH_GAME");
    EXPECT_EQ(Who(), "otto");
}

TEST_F(LinkingAnAccount, WhoseChangeOfPlayerFailsStaysWhoTheyAre) {
    AddAccountOf("maple", 5);
    AddAccountOf("otto", 12);
    Account().CurrentAuthPlatform()->ChangeAuthProvider(Identity(LoginType::GooglePlay, "otto"));
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    // A second platform object reads the identity from storage, as the next start of the game
    // would.
    const auto whoAfterRestart = [] {
        AndroidAccountPlatform nextRun;
        nextRun.Initialize();
        return nextRun.CurrentAuthUser()->userId;
    };
    // The change can break at the login request, at its answer or at the download of the save.
    // With three kinds of fault that makes nine cases.
    for (const char* event : {"RQLoginPacket", "RSLoginPacketBody", "RQCacheDownloadAllPacket"}) {
        for (const Fault::Kind kind : {Fault::Kind::Lose, Fault::Kind::Cut, Fault::Kind::Crash}) {
            SCOPED_TRACE(fmt::format("{} {}", event, static_cast<int>(kind)));
            BeginChange("game_services", "maple");
            Server().FailOnce(event, {kind});
            TapOnTop("load");
            // The change is still under way here. A game that dies at this moment must come back
            // as the old player, so the new identity may not be stored too early.
            EXPECT_EQ(whoAfterRestart(), "otto");
            TickFor(12);
            // One of the faults has crashed the server, and the next round needs it again.
            Server().Start();
            EXPECT_EQ(TakeDiary(), "REQUEST_FAILED");
            EXPECT_EQ(Who(), "otto");
            ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS) << "without a question";
            EXPECT_EQ(Stages(), 12);
        }
    }
}

TEST_F(LinkingAnAccount, ALinkedPlayerIsNotChangedWhileTheServerLacksWhatTheyHaveDone) {
    AddAccountOf("maple", 5);
    AddAccountOf("otto", 12);
    Account().CurrentAuthPlatform()->ChangeAuthProvider(Identity(LoginType::GooglePlay, "otto"));
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    // One stage more than the twelve that the server has.
    ClearStages(13);
    Server().SetFaults([](const server::LocalServer::Passage& passage) {
        // The answer to an upload of changes. Refusing it keeps the server from confirming the
        // thirteenth stage, and a change of player would then lose it.
        const bool isStored = passage.event == "RSCacheChangeUploadPacket";
        return Fault{.kind = isStored ? Fault::Kind::Refuse : Fault::Kind::None};
    });
    BeginChange("game_services", "maple");
    TapOnTop("load");
    EXPECT_EQ(TakeDiary(), "REQUEST_FAILED");
    EXPECT_EQ(Stages(), 13);
}

TEST_F(LinkingAnAccount, TheDiamondsOfBothGamesAreShownWhereTheServerTellsThemAndTheyDiffer) {
    // Adds just what is missing to make 1,111.
    Save().AddDiamondCount(1'111 - Save().GetDiamondCount(), Paid::Yes);
    // With -1 the server tells nothing, and with 1,111 both games have the same, so neither shows
    // the number. Only 30 gives a difference to show.
    for (const auto& [there, isShown] : {std::pair(-1, false), std::pair(1'111, false), std::pair(30, true)}) {
        SCOPED_TRACE(there);
        const AccountFindResData account{.result = 1, .diamonds = there};
        UIAccountLoadChoicePopup::Open(Identity(LoginType::GooglePlay, "maple"), account, {});
        Settle();
        EXPECT_EQ(Shows("1,111"), isShown);
        TapOnTop("close");
    }
}

TEST_F(LinkingAnAccount, ALostTokenIsAskedForAgainButOnlyOfTheSamePlayer) {
    AddAccountOf("maple", 12);
    // The type and the name are there but no token, so the login has to open the sign-in form by
    // itself.
    Account().CurrentAuthPlatform()->ChangeAuthProvider({LoginType::GooglePlay, "maple"});
    // Another name is turned down even though the sign-in itself works. It would put a different
    // player into this one's game.
    for (const auto& [name, outcome] : {std::pair("otto", "FAILED_SIGNED"), std::pair("maple", "SUCCESS")}) {
        Account().OnAccountLogin([this](AuthErrorCode code) { Note(std::string(EnumName(code)))(); });
        Settle();
        Type("name", name);
        TapOnTop("sign_in");
        EXPECT_EQ(TakeDiary(), outcome);
    }
    EXPECT_EQ(Stages(), 12);
}

TEST_F(LinkingAnAccount, AnIdentityThatWasTakenMeanwhileIsRefused) {
    AddAccountOf("maple", 12);
    LogIn();
    // Asks for the link directly, without the comparison that the windows offer first. So it falls
    // to the request itself to find the name taken, and the device must not adopt it.
    AccountLink::RequestAccountLink(Identity(LoginType::GooglePlay, "maple"),
                                    [this](AuthErrorCode code) { Note(std::string(EnumName(code)))(); });
    Settle();
    EXPECT_EQ(TakeDiary(), "ALREADY_LINKED");
    EXPECT_EQ(Who(), "");
}

} // namespace
} // namespace game
