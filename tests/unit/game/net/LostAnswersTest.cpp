// What a player sees who types or decides in a window while the line breaks. Buying with money has its own tests in
// PurchaseCutsTest.cpp, and the choice between two games in AccountStoriesTest.cpp.

#include "engine/ui/TextField.h"
#include "game/help/UIServiceCenterPopup.h"
#include "game/lobby/profile/UINicknamePopup.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/GuildBodies.h"
#include "game/protocol/MailBodies.h"
#include "game/protocol/ShopBodies.h"
#include "game/protocol/UserBodies.h"
#include "game/shop/UIWindowShop.h"
#include "game/shop/purchase/UICouponPopup.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/UIWindowFriend.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/UIWindowGuild.h"
#include "game/social/guild/chat/UIGuildChatPopup.h"
#include "game/social/guild/find/UIGuildInfoPopup.h"
#include "game/social/guild/found/UIGuildNameChangePopup.h"
#include "game/social/mail/UIWindowMail.h"
#include "game/ui/list/UIListView.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

/// A player with a neighbour, Otto, who leads a guild.
class Neighbourhood : public AccountTest {
public:
    // Otto has no game of his own: he is a bare connection to the same server that sends packets
    // directly. His name and his guild's name are what the searches in the table below look for,
    // so they have to stay in step with it.
    Neighbourhood() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Save().AddItem(GoodsType::Gold, 5000);
        Save().AddItem(GoodsType::Diamond, 500);
        mOtto.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
        mOtto.LogIn();
        mOtto.Ask<RSUserNameChangePacketBody>(RQBUserNameChangePacketBody{"Otto"});
        mOtto.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "Otto's", .badge = 1});
    }

    // Otto's request reaches the server first, then the game fetches its friends to learn of it,
    // and only then can it approve him by his key. The two requests of the game queue up, and the
    // one second of ticks covers both.
    void BefriendOtto() {
        const RQFriendRequestPacketBody request{std::to_string(LoginState::Current().userKey), "0"};
        mOtto.Ask<RSFriendRequestPacketBody>(request);
        RequestFriendAll({});
        RequestFriendApprove(mOtto.envelope.userKey, true, {});
        TickFor(1);
    }
    int64_t OttosKey() const { return mOtto.envelope.userKey; }
    void FoundGuild() {
        RequestGuildCreate({.name = "Button Club", .badge = 1}, {});
        TickFor(1);
    }
    void OpenMailbox() {
        // The mail has to be on the server before the mailbox opens, or "take_all" would have
        // nothing to take.
        Server().AddMail(LoginState::Current().userKey, {.itemId = static_cast<int>(GoodsType::Gold), .quantity = 5});
        UIUtils::OpenMailbox();
        TickFor(1);
    }
    void OpenFriends() {
        UIUtils::CreateFriendUI();
        TickFor(1);
    }
    void OpenWardrobe() {
        Windows().OpenModalWindow<UIWindowShop>({ShopTabTalbeType::Costume});
        TickFor(1);
    }

    template <class Window> void Open() {
        Windows().OpenModalWindow<Window>();
        TickFor(1);
    }
    void LookForGuilds() {
        UIUtils::CreateGuildUI();
        TickFor(1);
    }
    // Ticks for 0.6 seconds after the tap, which is enough for a request to reach the server but
    // not for an answer that is delayed by 2.
    template <class Window> void Press(std::string_view part) {
        Tap(*Shown<Window>(), part);
        TickFor(0.6f);
    }
    // Taps inside the first row, so the list must have been filled before this is called. The part
    // is looked up at any depth below the row.
    template <class Window> void PressInList(std::string_view list, std::string_view part) {
        const SceneObject& row = *PartOf(*Shown<Window>(), list).template Get<UIListView>().GetItemObject(0);
        player::Tap(ScreenPointOf(*row.FindChild(part, Depth::Descendants)));
        TickFor(0.6f);
    }
    // Puts the words straight into the field without any key events. What a key would set off has
    // to be asked for separately, as PressEnter does.
    template <class Window> void Type(std::string_view field, std::string_view words) {
        PartOf(*Shown<Window>(), field).template Get<TextField>().SetText(words);
    }
    void PressEnter() {
        player::Do({.kind = InputEvent::Kind::Key, .key = Key::Enter});
        TickFor(0.6f);
    }

private:
    WirePlayer mOtto{"otto-device"};
};

// One thing a player can decide on, with all that the two LostAnswers tests need to know about it.
// The steps are plain function pointers, so their lambdas can't capture and get the player as an
// argument.
struct Decision {
    // Becomes the end of the test's name, so it must be unique in the table and have only letters,
    // digits and underscores.
    std::string_view what;
    // The event whose passage to the server is counted and spoiled. Other requests that the same
    // step sends go through untouched.
    std::string_view request;
    void (*prepare)(Neighbourhood&);
    void (*decide)(Neighbourhood&);
    std::string_view typed = ""; ///< It must still be there after a failure.
    // What the window shows when the server refuses with code 1000. Rows that give just "[1000]"
    // leave the words before the code open.
    std::string_view refusal = "Something went wrong.[1000]";
    bool mayRepeat = false;                          ///< A question changes nothing, however often it is put.
    bool needsSession = true;                        ///< Guests write letters, too.
    void (*returnToTyped)(Neighbourhood&) = nullptr; ///< If it isn't in sight any more.
};

using N = Neighbourhood;

// A new row runs through both LostAnswers tests without further code. Its preparation must stop
// right before the request, since that part runs on a sound line, and its decision must send the
// request exactly once.
const Decision kDecisions[] = {
    {"Nickname", GetPacketName<RQBUserNameChangePacketBody>(),
     [](N& n) { n.Open<UINicknamePopup>(), n.Type<UINicknamePopup>("name_field", "Woolly"); },
     [](N& n) { n.Press<UINicknamePopup>("confirm"); }, "Woolly"},
    {"Coupon", GetPacketName<RQCouponUsePacketBody>(),
     [](N& n) { n.Open<UICouponPopup>(), n.Type<UICouponPopup>("code", "COCOA"); },
     [](N& n) { n.Press<UICouponPopup>("redeem"); }, "COCOA"},
    {"Letter", GetPacketName<RQCustomerSatisfactionBody>(),
     [](N& n) {
         n.Open<UIServiceCenterPopup>();
         // Both fields are filled for sending, though only the message is looked for after a
         // failure.
         n.Type<UIServiceCenterPopup>("message", "Hello!"), n.Type<UIServiceCenterPopup>("address", "a@b.c");
     },
     [](N& n) { n.Press<UIServiceCenterPopup>("send"); }, "Hello!", "[1000]", false, false},
    {"Mailbox", GetPacketName<RQMailListPacketBody>(), [](N& n) { n.Open<UICouponPopup>(); },
     [](N& n) { n.OpenMailbox(); }, "", "[1000]", true},
    {"Mail", GetPacketName<RQMailOpenPacketBody>(), [](N& n) { n.OpenMailbox(); },
     [](N& n) { n.Press<UIWindowMail>("take_all"); }},
    {"Friends", GetPacketName<RQFriendAllPacketBody>(), [](N& n) { n.Open<UICouponPopup>(); },
     [](N& n) { n.OpenFriends(); }, "", "[1000]", true},
    {"Costume", GetPacketName<RQShopBuyGacha>(), [](N& n) { n.OpenWardrobe(); },
     [](N& n) { n.Press<UIWindowShop>("knock"); }},
    {"FindFriend", GetPacketName<RQFriendFindPacketBody>(),
     [](N& n) {
         // The field for the name is on the page that "add" opens, so the press has to come before
         // the typing.
         n.Open<UIWindowFriend>(), n.Press<UIWindowFriend>("add");
         n.Type<UIWindowFriend>("name_field", "Otto");
     },
     [](N& n) { n.Press<UIWindowFriend>("search"); }, "Otto", "[1000]", true},
    {"AskFriend", GetPacketName<RQFriendRequestPacketBody>(),
     [](N& n) { n.Open<UIWindowFriend>(), n.Press<UIWindowFriend>("add"); },
     [](N& n) { n.PressInList<UIWindowFriend>("add_page/list", "ask"); }},
    {"Heart", GetPacketName<RQBFriendHeartSendPacketBody>(), [](N& n) { n.BefriendOtto(), n.Open<UIWindowFriend>(); },
     [](N& n) { n.PressInList<UIWindowFriend>("friends_page/list", "send"); }},
    {"AllHearts", GetPacketName<RQBFriendHeartSendPacketBody>(),
     [](N& n) { n.BefriendOtto(), n.Open<UIWindowFriend>(); }, [](N& n) { n.Press<UIWindowFriend>("send_all"); }},
    {"FindGuild", GetPacketName<RQGuildFindPacketBody>(),
     [](N& n) { n.LookForGuilds(), n.Type<UIWindowGuild>("find_page/name_field", "Otto's"); },
     [](N& n) { n.Press<UIWindowGuild>("find_page/search"); }, "Otto's", "[1000]", true},
    {"JoinGuild", GetPacketName<RQGuildRequestPacketBody>(),
     [](N& n) { n.LookForGuilds(), n.PressInList<UIWindowGuild>("find_page/sheet/list", "look"); },
     [](N& n) { n.Press<UIGuildInfoPopup>("join"); }},
    {"GuildName", GetPacketName<RQGuildNameChangePacketBody>(),
     [](N& n) {
         n.FoundGuild(), n.Open<UIGuildNameChangePopup>();
         n.Type<UIGuildNameChangePopup>("name_field", "Zip");
     },
     [](N& n) { n.Press<UIGuildNameChangePopup>("pay"); }, "Zip"},
    {"Notice", GetPacketName<RQGuildNoticeChangePacketBody>(),
     [](N& n) {
         // The notice is typed in an edit mode and sent with Enter. After a failure that field is
         // out of sight, which is why this row presses "edit_notice" again before the words are
         // looked for.
         n.FoundGuild(), n.Open<UIGuildChatPopup>(), n.Press<UIGuildChatPopup>("edit_notice");
         n.Type<UIGuildChatPopup>("notice_field", "Raid at six");
     },
     [](N& n) { n.PressEnter(); }, "Raid at six", "[1000]", false, true,
     [](N& n) { n.Press<UIGuildChatPopup>("edit_notice"); }},
    {"Chat", GetPacketName<RQGuildChatSendPacketBody>(),
     [](N& n) { n.FoundGuild(), n.Open<UIGuildChatPopup>(), n.Type<UIGuildChatPopup>("words", "Hello, all!"); },
     [](N& n) { n.Press<UIGuildChatPopup>("send"); }, "Hello, all!"},
};

class LostAnswers : public Neighbourhood, public testing::WithParamInterface<Decision> {
protected:
    LostAnswers() {
        // Runs before the faults are set, so that logging in, founding a guild or filling a list
        // can't be hit by them or be counted.
        Decided().prepare(*this);
        // Decides the fate of each packet on the line. Cuts, losses and delays strike the request
        // itself, while a refusal has to wait for the answer: the request passes, its fate is put
        // aside, and the next packet to the game takes it.
        Server().SetFaults([this](const server::LocalServer::Passage& passage) {
            // The exchange empties the stored fate, so one refusal hits one packet and later
            // answers arrive unharmed.
            if (passage.way == server::LocalServer::Passage::Way::ToGame) return std::exchange(mAnswersFate, {});
            if (passage.event != Decided().request) return Fault();
            ++mAsked;
            // The fate stays set after use, so a repeated request would meet the same one and be
            // counted again.
            if (mFate.kind != Fault::Kind::Refuse) return mFate;
            mAnswersFate = mFate;
            return Fault();
        });
    }

    static const Decision& Decided() { return GetParam(); }
    // Returns how many times the request came to the server while the step ran. It starts from
    // zero each time, so the rounds of a test don't add up.
    int DecideWith(Fault fate) {
        mFate = fate;
        mAsked = 0;
        Decided().decide(*this);
        return mAsked;
    }
    void ExpectToBeTold(std::string_view words) {
        // A lost request shows only by silence, which takes about ten seconds to be noticed.
        // Fifteen leaves room for that.
        EXPECT_TRUE(TickUntil([&] { return Shows(words); }, 15)) << words;
        EXPECT_FALSE(UIIndicator::IsIndicate());
        if (Shows("OK")) PressBack(); // A toast goes by itself.
        // The line has to be back and the player logged in before the next round, or its request
        // wouldn't get out.
        EXPECT_TRUE(TickUntil(GameAccountManager::IsLogging, 15));
        TickFor(1);
        if (Decided().returnToTyped) Decided().returnToTyped(*this);
        EXPECT_TRUE(Shows(Decided().typed));
    }

    int mAsked = 0;

private:
    Fault mFate;
    Fault mAnswersFate;
};

TEST_P(LostAnswers, AreToldAndTheNextTapAsksAgain) {
    constexpr std::string_view kNoConnection = "No connection";
    // Without a connection the request never comes to the server, hence 0, yet the player must
    // still be told. A letter needs no session, so it skips this part.
    if (Decided().needsSession) {
        Server().CutConnections();
        TickFor(0.2f);
        EXPECT_EQ(DecideWith({}), 0);
        ExpectToBeTold(kNoConnection);
    }
    for (const Fault::Kind fate : {Fault::Kind::Cut, Fault::Kind::Lose}) {
        // Exactly one request per round means two things: the game doesn't repeat it by itself,
        // and the failure before didn't leave the button blocked.
        EXPECT_EQ(DecideWith({fate}), 1);
        ExpectToBeTold(kNoConnection);
    }
    EXPECT_EQ(DecideWith({Fault::Kind::Refuse}), 1);
    ExpectToBeTold(Decided().refusal);
}

TEST_P(LostAnswers, DontMakeTheImpatientDecideTwiceAndMayComeAfterTheyHaveLeft) {
    DecideWith({.delay = 2});
    // The first step has ticked for a second at most and its answer is held up for 2, so this
    // second tap falls into the wait.
    Decided().decide(*this);
    // Closes what is open before the answer comes. The 4 seconds that follow let it arrive with
    // its window gone, and no busy sign may be left behind.
    for (int windows = 0; windows < 2; ++windows) PressBack();
    TickFor(4);
    EXPECT_FALSE(UIIndicator::IsIndicate());
    // For the rows that may repeat, a second request is allowed but not demanded.
    if (!Decided().mayRepeat) EXPECT_EQ(mAsked, 1);
}

TEST_F(Neighbourhood, AHeartWhoseAnswerWasLostIsKnownToBeSentOnceTheLineIsBack) {
    BefriendOtto();
    Open<UIWindowFriend>();
    // The fault names the answer, not the request, so the server has already counted the heart
    // when the line breaks.
    Server().FailOnce(GetPacketName<RSBFriendHeartSendPacketBody>(), {Fault::Kind::Cut});
    PressInList<UIWindowFriend>("friends_page/list", "send");
    // Closes the notice about the connection. The friends window beneath has to survive that.
    PressBack();
    EXPECT_TRUE(Shown<UIWindowFriend>());
    EXPECT_TRUE(TickUntil([this] { return FriendManager::Instance()->IsSendedToFriend(OttosKey()); }, 10));
}

TEST_F(Neighbourhood, ASlowAnswerOpensNoWindowOverOneThatWasOpenedSince) {
    struct Opener {
        const TypeInfo& window;
        void (*ask)();
    };
    const Opener openers[] = {{UIWindowMail::StaticType(), UIUtils::OpenMailbox},
                              {UIWindowFriend::StaticType(), UIUtils::CreateFriendUI},
                              {UIWindowGuild::StaticType(), UIUtils::CreateGuildUI}};
    // Holds up every packet in both directions, so that there is time to open something else
    // before the answers are in.
    Server().SetFaults([](const auto&) { return Fault{.delay = 0.2}; });
    for (const auto& [window, ask] : openers) {
        // Each window class has one type object, so comparing addresses is enough.
        const auto isInFront = [&window](const UIBaseWindow* front) { return front && &front->Type() == &window; };
        ask();
        // Opens before a single tick has passed, so the coupon popup is in front by the time the
        // answer arrives.
        Windows().OpenModalWindow<UICouponPopup>();
        TickFor(4);
        EXPECT_FALSE(isInFront(Windows().GetTopUI())) << window.name;
        PressBack();
        // The same request with nothing opened since must bring its window up. Without this half
        // the check above would also pass for a window that never opens.
        ask();
        EXPECT_TRUE(TickUntil([&] { return isInFront(Windows().GetTopUI()); })) << window.name;
        PressBack();
    }
}

INSTANTIATE_TEST_SUITE_P(Windows, LostAnswers, testing::ValuesIn(kDecisions),
                         [](const auto& each) { return std::string(each.param.what); });

} // namespace
} // namespace game
