/*
 * Checks how the game reaches its server and stays connected: it fetches the information page,
 * opens the socket, waits for the greeting, exchanges pings and comes back after each loss. The
 * scripted server decides how it behaves through its manner, its pages and whether it can be
 * reached, and it records the connections, frames and fetches. Tests move time on by ticks and
 * then compare those records or the diary of answers. Connections are retried with growing pauses,
 * so the lengths of the waits are part of what is tested.
 */
#include "game/net/UINetworkErrorPopup.h"
#include "game/protocol/AccountBodies.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/LinkTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using Manner = ScriptedServer::Manner;

class LinkConnection : public LinkTest {
protected:
    /// Seconds from one try to the next, at most.
    static constexpr float kLongestWait = 20.1f;

    void AskForInfo(WebManager::Caching caching = WebManager::Caching::No) {
        // Writes the name of each answer into the diary, so a test sees how many answers came and
        // in what order.
        Web().RequestServerInfo([this](ResponseError code) { Note(std::string(EnumName(code)))(); }, caching);
    }
    static UIWindowDialogCommon* Dialog() { return Windows().FindUIWindow<UIWindowDialogCommon>(Inactive::Skip); }
};

TEST_F(LinkConnection, GoesToTheNamedHostThenToTheOneOfTheGreeting) {
    // The greeting names the session and the host and port for the next connection. The first
    // connection still goes to the host from the information page.
    Server().greeting = {"first", "other.test", 99};
    LogIn();
    // A request to close that names another session must leave this one alone.
    EXPECT_FALSE(Web().CloseToSocketID("another"));
    EXPECT_TRUE(Web().CloseToSocketID("first"));
    // In Socket.IO this frame is a disconnect: 4 marks a message and 1 the end of the session.
    EXPECT_EQ(Server().frames.back(), "41");

    // The next try comes about one second after the close, so the line is still shut at 0.9
    // seconds and open at 1.1.
    TickFor(0.9f);
    EXPECT_TRUE(Web().IsClosedSocket());
    TickFor(0.2f);
    EXPECT_TRUE(Web().IsConnected());
    EXPECT_THAT(Server().connectedTo, ElementsAre("ws://loft.test:8123/socket.io/?EIO=4&transport=websocket",
                                                  StartsWith("ws://other.test:99/")));
    // Coming back does not fetch the information page again.
    EXPECT_EQ(Server().fetched.size(), 1);
}

TEST_F(LinkConnection, ComesBackByItselfAfterAnyKindOfAbsence) {
    LogIn();
    // The three absences differ: a server that turns the connection down, one that accepts it but
    // never greets, and one that cannot be reached.
    const std::function<void()> absences[] = {[&] { Server().manner = Manner::Refuses; },
                                              [&] { Server().manner = Manner::Silent; },
                                              [&] { Server().isReachable = false; }};
    for (const auto& goAway : absences) {
        goAway();
        Server().Cut();
        TickFor(7);
        EXPECT_FALSE(Web().IsConnected());
        Server().manner = Manner::Greets;
        Server().isReachable = true;
        EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, kLongestWait));
    }
    EXPECT_FALSE(Windows().FindUIWindow<UINetworkErrorPopup>(Inactive::Skip));
}

TEST_F(LinkConnection, IsNotGivenUpWhileDownloadsHoldTheGreetingUp) {
    Server().manner = Manner::Silent;
    Web().RequestConnect({});
    TickFor(8);
    // The greeting comes 8 seconds late, yet it must complete the first connection. A second entry
    // in connectedTo would mean that the game had given up and started over.
    Server().Push(EventFrame(GetPacketName<RSConnected>(), ToMessagePack(Server().greeting)));
    Tick();
    EXPECT_TRUE(Web().IsConnected());
    EXPECT_EQ(Server().connectedTo.size(), 1);
}

TEST_F(LinkConnection, FindsAServerThatComesAfterTheGamesStart) {
    // Empties the page but keeps its content, so the server can appear later with the same
    // information.
    const std::string info = std::exchange(InfoPage(), "");
    for (const bool hasNetwork : {false, true}) {
        Server().isReachable = hasNetwork;
        Web().Initialize();
        TickFor(7);
        // These tries run in the background, so they must not put the waiting sign over the game.
        EXPECT_FALSE(UIIndicator::IsIndicate());
        EXPECT_FALSE(Web().IsConnected());
    }
    InfoPage() = info;
    EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, kLongestWait));
}

TEST_F(LinkConnection, AServerThatDropsEachLoginIsTriedEverMoreSeldomUntilOneHolds) {
    // Waits for the next login, drops it at once and tells how many real seconds that took, which
    // is the pause before the try.
    const auto connectAndDrop = [this] {
        const double begin = Clock::Get().Now(Time::Real);
        EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, kLongestWait));
        Server().Cut();
        Tick();
        return Clock::Get().Now(Time::Real) - begin;
    };
    LogIn();
    // This login holds for 11 seconds, and after it the pauses begin at the shortest, about one
    // second.
    TickFor(11);
    Server().Cut();
    Tick();
    std::vector<double> waits;
    std::ranges::generate_n(std::back_inserter(waits), 8, connectAndDrop);
    // Only the first five have to grow. The later ones may level off, as long as none exceeds
    // kLongestWait and the last is at least 10 seconds.
    EXPECT_TRUE(std::ranges::is_sorted(std::span(waits).first(5)));
    EXPECT_NEAR(waits.front(), 1, 0.1);
    EXPECT_GE(waits.back(), 10);

    const std::function<void()> ends[] = {
        [&] { Web().OnApplicationResume(); },
        [&] { Web().RequestConnect({}); }, // As a tap that needs the server does.
        [&] {
            Server().isReachable = false;
            TickFor(kLongestWait);
            Server().isReachable = true;
        },
    };
    for (const auto& end : ends) {
        end();
        // Each of these ends the long pause that the drops before it have built up, so the
        // connection is back within about a second.
        EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, 1.1f));
        // The line is already up, so this returns at once and serves to drop it. The 0.9 seconds
        // without a connection that follow show that the pauses begin at one second again, not at
        // zero.
        EXPECT_LT(connectAndDrop(), 0.1);
        EXPECT_FALSE(TickUntil(WebManager::IsConnectServer, 0.9f));
        // Builds the long pause up again for the next round.
        for (int i = 0; i < 6; ++i) connectAndDrop();
    }
}

TEST_F(LinkConnection, ComesBackWhileAPopupStopsTheGame) {
    // With the game's time stopped, the pauses between tries have to run on real time.
    Clock::Get().SetTimeScale(0);
    Web().OnApplicationResume();
    EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, 2));
    Server().Cut();
    TickFor(0.5f);
    EXPECT_FALSE(Web().IsConnected());
    EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, 2));
}

TEST_F(LinkConnection, GivesUpAfterTheFourthUnansweredPing) {
    Server().manner = Manner::IgnoresPings;
    LogIn();
    TickFor(9.5f);
    EXPECT_TRUE(Web().IsConnected());
    TickFor(1);
    EXPECT_TRUE(Web().IsClosedSocket());
    // "2" is a ping and "41" the goodbye. Four pings go unanswered before the line is closed,
    // between 9.5 and 10.5 seconds after the login.
    EXPECT_THAT(Server().frames, ElementsAre("2", "2", "2", "2", "41"));
}

TEST_F(LinkConnection, OddPingTimesNeitherCloseItNorFloodTheServer) {
    Server().manner = Manner::IgnoresPings;
    // The server asks for a ping every 25,000 ms with 20,000 ms to answer it. In the 20 seconds
    // below only one ping may go out, and its missing answer must not close the line.
    Server().open = {"sid", 25000, 20000};
    LogIn();
    TickFor(20);
    EXPECT_THAT(Server().frames, ElementsAre("2"));

    Server().manner = Manner::Greets;
    // An interval of zero must not lead to a ping at each tick. In 10.5 seconds only six more are
    // sent, seven with the first.
    Server().Push(OpenFrame({"sid", 0, 0}));
    Server().Push("2");
    TickFor(10.5f);
    // The server's own ping is answered with "3", ahead of the game's next ping.
    EXPECT_EQ(Server().frames[1], "3");
    EXPECT_EQ(std::ranges::count(Server().frames, "2"), 7);
    EXPECT_EQ(Server().connectedTo.size(), 1);
}

TEST_F(LinkConnection, GarbageFramesCostOneLogLineAndNothingElse) {
    LogIn();
    for (int i = 0; i < 1000; ++i) Server().Push("secret garbage");
    TickFor(1);
    EXPECT_TRUE(Web().IsConnected());
    // A thousand bad frames leave a single warning, and it must not quote what was in them.
    EXPECT_THAT(Warnings(), ElementsAre(testing::Not(HasSubstr("secret"))));
}

TEST_F(LinkConnection, BadServerInformationIsNoConnectionAndTheNextTryIsFree) {
    for (const std::string& page :
         {std::string(), std::string("<html>"), std::string("\x80"), std::string(2 << 20, 'x')}) {
        InfoPage() = page;
        AskForInfo();
        Tick();
        EXPECT_EQ(TakeDiary(), "DONT_CONNECT") << page.size();
        EXPECT_FALSE(Web().IsValidDomain());
    }

    Server().pages.clear();
    AskForInfo();
    // The first request is still open, so the second is turned away at once. The first gets its
    // own answer after about three seconds.
    AskForInfo();
    EXPECT_EQ(TakeDiary(), "ALREADY_REQUEST_HOST_INFO");
    EXPECT_FALSE(UIIndicator::IsIndicate()) << "Taps count while it waits.";
    TickFor(3.1f);
    EXPECT_EQ(TakeDiary(), "DONT_CONNECT");

    Publish(SoundInfo());
    AskForInfo();
    Server().isReachable = false;
    // With caching allowed, the information fetched a moment ago is enough even without a network.
    // Without caching, the last call has to fail.
    AskForInfo(WebManager::Caching::Yes);
    AskForInfo();
    EXPECT_EQ(TakeDiary(), "NONE NONE DONT_CONNECT");
}

TEST_F(LinkConnection, MaintenanceIsAnnouncedInLocalTimeAndEndsWithItsDialog) {
    ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "3600"));
    DomainInfo info = SoundInfo();
    info.state = 0;
    // The clock of the device is one hour ahead of UTC, which puts the start at 11:00 on 3/1. Five
    // minutes later is 11:05, and 13 hours later is midnight on 3/2.
    info.beginDown = kStartTime + 5 * 60;
    info.endDown = kStartTime + 13 * 3600;
    Publish(info);

    // The answer is held back until the dialog is gone, so it must also come when the dialog is
    // removed with all windows and not closed by the player. The plus signs turn both entries into
    // plain function pointers, so the list has one type.
    for (const auto close : {+PressBack, +[] { Windows().RemoveAllUI(); }}) {
        AskForInfo();
        Settle();
        ASSERT_TRUE(Dialog());
        EXPECT_THAT(std::string(Dialog()->Description()), HasSubstr("3/1 11:05 to 3/2 00:00"));
        EXPECT_EQ(TakeDiary(), "");
        close();
        Settle();
        EXPECT_EQ(TakeDiary(), "DONT_CONNECT");
        TickFor(5);
        EXPECT_FALSE(Dialog()) << "It is told once, not at each try.";
    }

    // The page still announces the maintenance, but at the very second of its end the server
    // counts as open.
    SetDate(info.endDown);
    AskForInfo();
    EXPECT_EQ(TakeDiary(), "NONE");
}

TEST_F(LinkConnection, AVersionThatIsNotServedGetsOneDialogThatStays) {
    DomainInfo info = SoundInfo();
    info.versions[0].version = "99";
    Publish(info);
    AskForInfo();
    AskForInfo();
    Settle();
    // Both callers get their answer, but they share one dialog.
    EXPECT_EQ(TakeDiary(), "VERSION_WRONG VERSION_WRONG");
    ASSERT_EQ(Windows().ShownWindows().size(), 1);

    Tap(*Dialog(), "confirm");
    PressBack();
    Settle();
    ASSERT_TRUE(Dialog());
    EXPECT_THAT(std::string(Dialog()->Description()), testing::EndsWith("[1004]"));
}

TEST_F(LinkConnection, AServerThatIsYetToBeUpdatedIsTriedWithoutAWordUntilItIs) {
    DomainInfo info = SoundInfo();
    // This server is older than the game and will catch up, so the tries go on in silence. With a
    // newer one, as in the test above, the player has to act and gets a dialog.
    info.versions[0].version = "0.0.9";
    Publish(info);
    Web().Initialize();
    TickFor(7);
    EXPECT_FALSE(Dialog());

    Publish(SoundInfo());
    EXPECT_TRUE(TickUntil(WebManager::IsConnectServer, kLongestWait));
}

TEST_F(LinkConnection, ServerTimeIsTriedFourTimesForEachCaller) {
    LogIn();
    const auto ask = [this] { Web().RequestServerTime([this](bool known) { Note(known ? "known" : "unknown")(); }); };
    Server().fetched.clear();
    ask();
    ask();
    TickFor(12.5f);
    EXPECT_EQ(TakeDiary(), "unknown unknown");
    // Two callers with four tries each make eight fetches. The second caller does not share the
    // tries of the first.
    EXPECT_EQ(Server().fetched.size(), 8);

    // A page that is no number is an answer all the same, so the caller hears "unknown" at once
    // and no further tries follow.
    Server().pages["http://loft.test:8123/time"] = "noon";
    ask();
    Server().pages["http://loft.test:8123/time"] = "1900000000";
    ask();
    EXPECT_EQ(TakeDiary(), "unknown known");
    EXPECT_EQ(TimeManager::ServerTime(), 1'900'000'000);
}

TEST_F(LinkConnection, AfterASleepTheServerTellsTheTimeAnewAsSoonAsThereIsALine) {
    LogIn();
    TimeManager::Instance()->SetRealServerTime(kStartTime);
    std::string& page = Server().pages["http://loft.test:8123/time"];
    page = std::to_string(kStartTime + 3600);
    Web().OnApplicationResume();
    Tick();
    EXPECT_EQ(TimeManager::ServerTime(), kStartTime + 3600);

    // This page holds no time, so the game still owes itself an answer and has to ask again later.
    page = "Welcome to our hotel";
    Web().OnApplicationResume();
    TickFor(5);
    Server().isReachable = false;
    Server().Cut();
    TickFor(5);
    page = std::to_string(kStartTime + 7200);
    TickFor(5);
    // Three waits of 5 seconds have passed since the clock was set to 3600, which makes 3615. The
    // new page cannot be fetched yet, because the server is out of reach.
    EXPECT_EQ(TimeManager::ServerTime(), kStartTime + 3615) << "the old time runs on";
    Server().isReachable = true;
    EXPECT_TRUE(TickUntil([] { return TimeManager::ServerTime() >= kStartTime + 7200; }, 5));
}

TEST_F(LinkConnection, BeginsAnewAfterALongSleepOnceTheAnswersThatAreDueHaveCome) {
    LogIn();
    // A sleep of 100 seconds does not lead to a new connection, as the count below shows. Only the
    // eight hours do.
    Clock::Get().PretendSleep(100);
    Tick(3);
    Web().Request<RQUserFindPacketBody, RSUserFindPacketBody>(RQUserFindPacketBody{"a"}, NoteAnswer("a"));
    Tick(3);
    Clock::Get().PretendSleep(8 * 60 * 60);
    Tick(3);
    // The request is still unanswered, so the old line is kept. Closing it now would lose the
    // answer.
    EXPECT_EQ(Server().connectedTo.size(), 1);
    Server().Answer(RSUserFindPacketBody{});
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "a:0!");
    EXPECT_EQ(Server().connectedTo.size(), 2);
    EXPECT_TRUE(Web().IsConnected());
}

TEST_F(LinkConnection, BehindAProxyThatSpeaksHttpsAllGoesThere) {
    GameConfiguration::Current().SetRepository("https://loft.test");
    DomainInfo info = SoundInfo();
    // The service has no port here, so the socket goes to 443 over wss, and the time is fetched
    // over https without a port of its own.
    info.service = "loft.test";
    Publish(info);
    LogIn();
    Web().RequestServerTime([](bool) {});
    EXPECT_THAT(Server().connectedTo, ElementsAre(StartsWith("wss://loft.test:443/")));
    EXPECT_EQ(Server().fetched.back(), "https://loft.test/time");
}

} // namespace
} // namespace game
