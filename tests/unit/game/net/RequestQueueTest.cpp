/*
 * Exercises the queue that all requests of the game go through, using one small request and a
 * scripted server that answers only when told to. Tests put requests in with Ask, tick until the
 * first is out, then let an answer or a fault happen and read the diary to see who heard what. In
 * the diary "a:0!" is a success, "a:-1" a request that failed on the way, and another number is
 * the server's code. The socket and the login state carry over between the rounds of a test, so
 * the loops wait for the connection before they go on.
 */
#include "game/net/UINetworkErrorPopup.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/UserBodies.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/BusyDisk.h"
#include "support/LinkTest.h"

namespace game {
namespace {

using Rq = RQUserFindPacketBody;
using Rs = RSUserFindPacketBody;

// By default a second request of the same kind soon after the first is dropped as a double tap.
// Tests that queue several at once need this.
constexpr RequestOptions kRepeatable{.repeats = RequestOptions::Repeats::Allow};

class LinkRequests : public LinkTest {
protected:
    LinkRequests() { LogIn(); }

    // The name serves twice, as the body's content and as the label in the diary, so each outcome
    // can be traced to its request.
    Sent Ask(const std::string& name, RequestOptions options = kRepeatable) {
        return Web().Request<Rq, Rs>(Rq{name}, NoteAnswer(name), options);
    }
    // Sends the bytes as they are under the right event name, so an answer can be malformed in
    // ways that Answer wouldn't produce.
    void PushAnswerBytes(std::string_view bytes) { Server().Push(EventFrame(GetPacketName<Rs>(), bytes)); }
};

TEST_F(LinkRequests, GoOutOneAtATimeEachWithTheSyncIdThatTheOneBeforeBrought) {
    const auto snapshot = Save().BeginUploadAll();
    Web().Request<Rq, Rs>(
        Rq{"a"}, [&](const auto& answer) { Save().AcceptUpload(*snapshot, answer.syncId); }, kRepeatable);
    // A request whose function returns nothing is skipped when its turn comes. Its caller is told,
    // and the next one moves up.
    Web().Request<Rq, Rs>([] { return std::optional<Rq>(); },
                          [&](const auto& answer) { Note(answer.IsSkipped() ? "skipped" : "")(); }, kRepeatable);
    // The body is made when the request's turn comes, not when it is queued. That is how it can
    // carry 77, which the callback of the first answer has only just stored.
    Web().Request<Rq, Rs>([] { return std::optional(Rq{std::to_string(Save().GetTableSID())}); }, NoteAnswer("b"),
                          kRepeatable);
    TickFor(1);
    ASSERT_EQ(Server().requests.size(), 1);
    EXPECT_EQ(Server().requests[0].name, "RQUserFindPacketBody");

    Server().Answer(Rs{}, {0, "77"});
    Tick(3);
    ASSERT_EQ(Server().requests.size(), 2);
    EXPECT_EQ(Server().LastBody<Rq>().name, "77");
    EXPECT_EQ(Server().LastEnvelope().syncId, 77);
    EXPECT_EQ(Server().LastEnvelope().userKey, kUserKey);
    EXPECT_EQ(Server().LastEnvelope().sessionId, "secret-session");
    // The number is the time in milliseconds. One second was ticked before, hence the 1, and 200
    // allows for the ticks since.
    EXPECT_NEAR(Server().LastEnvelope().no, (kStartTime + 1) * 1000, 200);

    Server().Answer(Rs{}, {2005});
    Tick();
    EXPECT_EQ(TakeDiary(), "skipped b:2005");
}

TEST_F(LinkRequests, WaitForTheDiskWhileTheGameGoesOn) {
    const auto snapshot = Save().BeginUploadAll();
    Web().Request<Rq, Rs>(
        Rq{"a"}, [&](const auto& answer) { Save().AcceptUpload(*snapshot, answer.syncId); }, kRepeatable);
    // Reads the name at the moment the request is filled, which the test uses to find out when
    // that was.
    const auto nameOfTheState = [] { return std::optional(RQBUserNameChangePacketBody{Save().GetUserName()}); };
    Web().Request<RQBUserNameChangePacketBody, RSUserNameChangePacketBody>(nameOfTheState, {}, kRepeatable);
    Save().SetUserName("then");
    Tick();
    {
        BusyDisk disk;
        Server().Answer(Rs{}, {0, "77"});
        Tick(3);
        // The new id is already known in memory, but the next request is held back until the disk
        // has it too.
        EXPECT_EQ(Save().GetTableSID(), 77);
        EXPECT_EQ(Server().requests.size(), 1) << "a crash could still forget what the next one builds on";
        // Changes the state while the filled request waits. It must still go out with "then",
        // because its change mark was stored together with that name.
        Save().SetUserName("later");
    }
    Tick(3);
    ASSERT_EQ(Server().requests.size(), 2);
    EXPECT_TRUE(Save().HasChangeMark(Server().LastEnvelope().changeMark));
    EXPECT_EQ(Server().LastBody<RQBUserNameChangePacketBody>().name, "then") << "the mark is written with that state";
}

TEST_F(LinkRequests, ADoubleTapIsDroppedWhateverTheDeviceClockDoes) {
    EXPECT_EQ(Ask("a", {}), Sent::Yes);
    TickFor(0.3f);
    EXPECT_EQ(Ask("b", {}), Sent::Dropped);
    // Sets the clock back an hour. If the pause were measured by it, "c" would seem to come before
    // "a" and be dropped. It goes out 0.6 seconds after "a" and only 0.3 after "b", so a dropped
    // tap doesn't start the wait anew.
    SetDate(kStartTime - 3600);
    TickFor(0.3f);
    EXPECT_EQ(Ask("c", {}), Sent::Yes);
}

TEST_F(LinkRequests, NeverGoOutUnderAnotherPlayersKey) {
    Ask("a");
    // The player changes while "a" is still queued. It fails on the device, and the server count
    // below shows that it never left.
    LoginState::Set({true, true, kUserKey + 1, "other"});
    Tick(2);
    EXPECT_EQ(TakeDiary(), "a:-1");

    LoginState::Set({});
    // With nobody logged in a normal request isn't even queued. One that is open to any user goes
    // out with the key 0.
    EXPECT_EQ(Ask("b"), Sent::Dropped);
    EXPECT_EQ(Ask("c", {.envelope = RequestOptions::Envelope::AnyUser}), Sent::Yes);
    Tick(2);
    ASSERT_EQ(Server().requests.size(), 1);
    EXPECT_EQ(Server().LastEnvelope().userKey, 0);
}

TEST_F(LinkRequests, WhateverGoesWrongEveryCallerHearsOfItOnceAndALateAnswerIsLost) {
    const std::pair<std::string, std::function<void()>> faults[] = {
        {"silence", [&] { TickFor(10.1f); }},
        {"cut", [&] { Server().Cut(); }},
        {"closed by peer", [&] { Server().Push("1"); }},
        {"logout", [&] { Web().CancelRequests(); }},
        {"kick", [&] { Server().Answer(RSKickPacket{}); }},
        {"garbage", [&] { PushAnswerBytes("garbage"); }},
        {"no body", [&] { PushAnswerBytes(PackAnswer({}, "")); }},
        {"a body of another shape", [&] { PushAnswerBytes(PackAnswer({}, "\x81\xA4name\x01")); }},
    };
    for (const auto& [name, happen] : faults) {
        SCOPED_TRACE(name);
        Ask("a");
        // At the time of the fault "a" is out and "b" still waits behind it. Both have to hear of
        // it, each once.
        Ask("b");
        Tick();
        happen();
        // Comes after the failure, so it must not turn either result into a success.
        Server().Answer(Rs{});
        Tick();
        EXPECT_EQ(TakeDiary(), "a:-1 b:-1");
        EXPECT_TRUE(Web().IsClosedSocket());
        ASSERT_TRUE(TickUntil(WebManager::IsConnectServer, 21));
        // Gives the new connection a chance to send something. The empty diary shows that no
        // caller is told twice.
        Tick(2);
        EXPECT_EQ(TakeDiary(), "");
    }
    // Eight faults and eight requests: "b" never went out and "a" was never repeated.
    EXPECT_EQ(Server().requests.size(), std::size(faults));
}

TEST_F(LinkRequests, AnAnswerThatComesTwiceConfirmsNothingElse) {
    // With 0 the second copy comes along with the first, with 2 it comes after the first was
    // handled. Either way it must not pass for the answer to "b", which fails instead.
    for (const int ticksBetween : {0, 2}) {
        Ask("a");
        Ask("b");
        Tick();
        Server().Answer(Rs{}, {0, "7"});
        Tick(ticksBetween);
        Server().Answer(Rs{}, {0, "7"});
        Tick();
        EXPECT_EQ(TakeDiary(), "a:0! b:-1") << ticksBetween;
        ASSERT_TRUE(TickUntil(WebManager::IsConnectServer));
    }
}

TEST_F(LinkRequests, AnUnknownEventDisturbsNoRequest) {
    Ask("a");
    Tick();
    // An event that nobody waits for leaves "a" pending, so the proper answer after it still
    // counts.
    Server().Push(EventFrame("RSNews", ""));
    Server().Answer(Rs{});
    Tick();
    EXPECT_EQ(TakeDiary(), "a:0!");
}

TEST_F(LinkRequests, ConnectFirstAndShowThePopupOnlyIfThatFails) {
    Web().CloseToSocket();
    Ask("a");
    // The request itself brings the connection back, and these ticks cover both connecting and
    // sending.
    Tick(4);
    Server().Answer(Rs{});
    Tick();
    EXPECT_EQ(TakeDiary(), "a:0!");

    // The server can be reached but says nothing, so the attempt has to run out of time. This
    // happens within 4.2 seconds.
    Server().manner = ScriptedServer::Manner::Silent;
    Web().CloseToSocket();
    Ask("quiet", {.networkPopup = RequestOptions::NetworkPopup::Hide});
    TickFor(4.2f);
    EXPECT_EQ(TakeDiary(), "quiet:-1");
    EXPECT_FALSE(Shown<UINetworkErrorPopup>());

    Server().isReachable = false;
    Ask("loud");
    TickFor(4.2f);
    EXPECT_EQ(TakeDiary(), "loud:-1");
    ASSERT_TRUE(Shown<UINetworkErrorPopup>());
    // The popup is already up, so a second one is turned down.
    EXPECT_FALSE(UINetworkErrorPopup::OpenModal());
    Tap(*Shown<UINetworkErrorPopup>(), "confirm");
    Settle();
    EXPECT_FALSE(Shown<UINetworkErrorPopup>());
}

TEST_F(LinkRequests, TheLinksOwnDialogsEndTheSessionAndLeadToTheLogin) {
    using enum SessionEnd;
    // Each row has a code, the end of the dialog's text and the session ends that follow. 4000
    // shows a dialog but ends nothing, 2010 is left to the feature that asked, and 0 stands for a
    // kick, which no request precedes.
    const std::tuple<int, std::string, std::vector<SessionEnd>> cases[] = {
        {1001, "[1001]", {Refused, BackToLogin}},
        {1002, "[1002]", {Refused}},
        {1009, "[1009]", {Refused, BackToLogin}},
        {4000, "[4000]", {}},
        {2010, "", {}},
        {0, "", {Kicked}},
    };
    for (const auto& [code, ending, ends] : cases) {
        SCOPED_TRACE(code);
        // The list of ends grows through the whole test, so each case compares only what was added
        // after this point.
        const size_t endsBefore = SessionEnds().size();
        if (code == 0) {
            Server().Answer(RSKickPacket{});
        } else {
            Ask("a");
            Tick();
            Server().Answer(Rs{}, {code});
        }
        Settle();
        EXPECT_EQ(TakeDiary(), code == 0 ? "" : fmt::format("a:{}", code));
        auto* dialog = Shown<UIWindowDialogCommon>();
        ASSERT_EQ(dialog != nullptr, !ending.empty());
        if (dialog) {
            EXPECT_TRUE(dialog->Description().ends_with(ending)) << dialog->Description();
            Tap(*dialog, "confirm");
            Settle();
        }
        // Compared after the dialog was confirmed, so an end that its button brings about is
        // counted as well.
        EXPECT_EQ(std::vector(SessionEnds().begin() + endsBefore, SessionEnds().end()), ends);
    }
}

} // namespace
} // namespace game
