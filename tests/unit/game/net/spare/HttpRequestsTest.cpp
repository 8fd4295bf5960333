/*
 * Drives the request queue against a scripted server: a test puts a page under the address that a
 * request will ask for, adds requests, lets time pass and reads the diary, where NoteAnswer()
 * leaves each caller's name and result. The queue and the login state are shared, so the fixture
 * sets session and host before each test.
 */
#include "game/net/spare/HttpRequests.h"

#include "game/net/UINetworkErrorPopup.h"
#include "game/protocol/AccountBodies.h"
#include "support/LinkTest.h"

namespace game {
namespace {

using Rq = RQUserFindPacketBody;
using Rs = RSUserFindPacketBody;

class HttpRequestsTest : public LinkTest {
protected:
    HttpRequestsTest() {
        LoginState::Set({true, true, kUserKey, "secret-session"});
        Http().SetHost("loft.test:8123");
    }
    static HttpRequests& Http() { return *HttpRequests::Instance(); }
    WebRequestEvent Ask(const std::string& name) {
        return MakeWebRequestEvent<Rq, Rs>([name] { return std::optional(Rq{name}); }, NoteAnswer(name), {});
    }
    std::string& Page() {
        return Server()
            .pages[fmt::format("http://loft.test:8123/v1/{}?cversion={}", Rq::kApi, Device::Get().AppVersion())];
    }
};

TEST_F(HttpRequestsTest, GoOneAfterTheOtherAndEveryCallerHears) {
    Page() = PackAnswer({}, ToMessagePack(Rs{}));
    Http().Add(Ask("a"));
    Http().Add(Ask("b"));
    // Nothing has been sent before the first Tick(), so c still gets in front of a and b and is
    // answered first.
    Http().WebRequestQueFirstInsert(Ask("c"));
    Tick();
    EXPECT_TRUE(Http().IsReqQueueHave(Rq::kApi));
    EXPECT_EQ(Server().fetched.size(), 1u);
    TickFor(0.2f);
    EXPECT_EQ(TakeDiary(), "c:0! a:0! b:0!");

    Page() = "garbage";
    Http().Add(Ask("d"));
    TickFor(0.2f);
    Server().pages.clear(); // Nobody answers any more.
    Http().Add(Ask("e"));
    Http().Add(Ask("f"));
    TickFor(0.2f);
    EXPECT_TRUE(Http().IsReqInProcess(Rq::kApi));
    // Here e is under way and f still queued; Terminate() reports -1 to both within the call, so
    // neither is left waiting.
    Http().Terminate();
    EXPECT_EQ(TakeDiary(), "d:-1 e:-1 f:-1");
    EXPECT_FALSE(Http().IsReqProcessAndQueueHave(Rq::kApi));
}

TEST_F(HttpRequestsTest, WithoutANetworkThePopupSaysSo) {
    Server().isReachable = false;
    Http().Add(Ask("a"));
    TickFor(0.2f);
    EXPECT_EQ(TakeDiary(), "a:-1");
    EXPECT_TRUE(Shown<UINetworkErrorPopup>());
}

} // namespace
} // namespace game
