/*
 * Tests the guild chat popup with real lines that Otto sends through the server, and with lines
 * put straight into GuildManager where their kind or order matters. In the first case the popup
 * finds them by its regular look for news; in the second EventGuildChatRefresh tells it to rebuild
 * from the manager. Translations go through SlowTranslator, which holds each answer back until
 * isDue is set, so a test decides what happens in between. The checks look at texts on the screen,
 * at the row objects and at the number of translation requests.
 */
#include "game/social/guild/chat/UIGuildChatPopup.h"

#include "engine/core/Assets.h"
#include "engine/net/Network.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/chat/UIScrollItemGuildChat.h"
#include "game/social/guild/translate/Program.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

/// Translates "Hallo" as soon as it is told to. Sockets lead to the game's server.
struct SlowTranslator : Transport {
    struct Transfer : HttpTransfer {
        explicit Transfer(const SlowTranslator& owner) : translator(owner) {}
        // An empty optional means that the transfer is still under way. Status and text are made
        // up at the moment of the poll, so changing answer also affects requests that were sent
        // earlier.
        std::optional<HttpResponse> Poll() override {
            if (!translator.isDue) return std::nullopt;
            return HttpResponse{.status = 200, .body = translator.answer};
        }
        const SlowTranslator& translator;
    };

    bool IsReachable(std::string_view) override { return true; }
    std::unique_ptr<HttpTransfer> Fetch(const HttpRequest&) override {
        // Counted when the request is made, whether or not it is ever answered.
        ++requests;
        return std::make_unique<Transfer>(*this);
    }
    // The game's own connection goes through here as well, so server has to be set before this is
    // installed.
    std::unique_ptr<SocketLink> Connect(const std::string& url) override { return server->Connect(url); }

    std::shared_ptr<Transport> server;
    bool isDue = false;
    std::string answer = R"([{"translations":[{"text":"Hello"}]}])";
    int requests = 0;
};

/// The player has joined the guild of Otto, a player on the wire, and looks at its chat.
class UIGuildChatPopupTest : public AccountTest {
protected:
    UIGuildChatPopupTest() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        otto.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
        otto.LogIn();
        const RQGuildCreatePacketBody request{.name = "Otto's", .badge = 1};
        guild = otto.Ask<RSGuildCreatePacketBody>(request).body.departmentId;
        RequestGuildRequest(guild, {});
        EXPECT_TRUE(TickUntil([] { return GuildManager::Instance()->IsGuildJoined(); }));
    }

    // The popup doesn't appear within the call, so the helper waits until it is shown and then for
    // its opening to finish. Lines that Otto sent before are part of what it shows.
    UIGuildChatPopup& Open() {
        TickFor(1);
        UIGuildChatPopup::Ask();
        EXPECT_TRUE(TickUntil([] { return Shown<UIGuildChatPopup>() != nullptr; }));
        Settle();
        return *Shown<UIGuildChatPopup>();
    }
    std::shared_ptr<SlowTranslator> OfferTranslation() {
        std::string settings(*Assets::Get().Read("tables/config_FE.csv"));
        // The text to replace is 16 characters long, as is the new one, so the rest of the table
        // stays as it was. The translator's address is added as a further row, and nothing of this
        // counts before ReloadContent.
        settings.replace(settings.find("translateOnOff,0"), 16, "translateOnOff,1");
        AddContent("tables/config_FE.csv", settings + "999,translateAddress,http://translator.test,\n");
        ReloadContent();
        const auto translator = std::make_shared<SlowTranslator>();
        translator->server = Server().shared_from_this();
        Network::Get().Install(translator);
        return translator;
    }
    // Reaches the server only. An open chat shows the line after its next look for news.
    void OttoSays(const std::string& words, GuildChatType type = GuildChatType::MESSAGE) {
        const RQGuildChatSendPacketBody request{guild, words, static_cast<int16_t>(type)};
        ASSERT_EQ(otto.Ask<RSGuildChatSendPacketBody>(request).code, ResponseError::NONE);
    }
    void Say(const std::string& words) {
        PartOf(*Shown<UIGuildChatPopup>(), "words").Get<TextField>().SetText(words);
        Tap(*Shown<UIGuildChatPopup>(), "send");
        TickFor(1);
    }
    // Includes inactive rows, as a row can exist without being in view. The newest line comes
    // last.
    static std::vector<const UIScrollItemGuildChat*> Rows() {
        std::vector<const UIScrollItemGuildChat*> rows;
        PartOf(*Shown<UIGuildChatPopup>(), "lines/view")
            .ForEachBelow<UIScrollItemGuildChat>(Inactive::Include, [&](auto& row) { rows.push_back(&row); });
        return rows;
    }

    WirePlayer otto{"otto-device"};
    int64_t guild = 0;
};

TEST_F(UIGuildChatPopupTest, LinesComeAndGoWhileTheOthersStay) {
    OttoSays("[ff0000]Hello");
    UIGuildChatPopup& popup = Open();
    EXPECT_TRUE(Shows("[ff0000]Hello")) << "others' words are no markup";
    // The objects themselves are remembered: if the first row is still the same one later, the new
    // line was added without rebuilding the others.
    const auto before = Rows();
    // The blanks at both ends are cut off before sending, and the field is empty afterwards.
    Say("  Hi, Otto!  ");
    EXPECT_TRUE(Shows("Hi, Otto!"));
    EXPECT_EQ(PartOf(popup, "words").Get<TextField>().Text(), "");
    ASSERT_EQ(Rows().size(), before.size() + 1);
    EXPECT_EQ(Rows().front(), before.front());
    EXPECT_FALSE(GuildManager::Instance()->IsNewGuildChat());

    OttoSays("How are you?");
    // Nothing here asks for Otto's line, so the popup has to look by itself within 11 seconds.
    TickFor(11);
    EXPECT_TRUE(Shows("How are you?")) << "an open chat looks for news";

    const size_t count = Rows().size();
    // Nothing is left of this once the blanks are cut, so no line is sent.
    Say("   ");
    EXPECT_EQ(Rows().size(), count);

    // The leader expels the player, who learns it from the next answer.
    const RQGuildFiredPacketBody request{guild, {LoginState::Current().userKey}};
    ASSERT_EQ(otto.Ask<RSGuildFiredPacketBody>(request).code, ResponseError::NONE);
    // The refusal of this line tells the game of the expulsion, and the popup closes.
    Say("Still here?");
    TickFor(1);
    EXPECT_FALSE(Shown<UIGuildChatPopup>());
}

TEST_F(UIGuildChatPopupTest, HeartsAreAskedForAndGivenOnce) {
    // A line of the kind HEART carries the number of a text instead of words.
    OttoSays(std::to_string(static_cast<int>(TextId::GuildHeartRequest)), GuildChatType::HEART);
    UIGuildChatPopup& popup = Open();
    SceneObject& help = PartOf(popup, "lines/view/heart/bubble/help");
    player::Tap(ScreenPointOf(help));
    TickFor(1);
    // Help can be given once for each request, so the button goes dead.
    EXPECT_FALSE(help.Get<Button>().IsInteractable());

    EXPECT_FALSE(PartOf(popup, "resting_heart").IsActive());
    Tap(popup, "ask_heart");
    TickFor(1);
    EXPECT_TRUE(PartOf(popup, "resting_heart").IsActive());
    const auto hearts = [] {
        return std::ranges::count(GuildManager::Instance()->GetGuildChatDatas(), static_cast<int>(GuildChatType::HEART),
                                  &GuildChatData::type);
    };
    // One is Otto's request, the other the player's own.
    EXPECT_EQ(hearts(), 2);

    // The chat tells it, also to whoever starts the game anew.
    GuildManager& guilds = *GuildManager::Instance();
    const GuildData guild = guilds.GetMyGuildData();
    const std::vector<GuildChatData> lines = guilds.GetGuildChatDatas();
    // The waiting time is forgotten together with the guild, as the 0 below shows. Setting the
    // same lines again has to bring it back, so it must follow from the player's own request among
    // them. The guild is set before its lines, in the order in which a new session would learn
    // them.
    guilds.ClearMyGuildData();
    EXPECT_EQ(guilds.HeartHelpCoolTime(), 0);
    guilds.SetMyGuildData(guild, GuildJoinState::JOINED);
    guilds.SetGuildChatData(lines, std::nullopt);
    UIEvent::Invoke<EventGuildChatRefresh>();
    Tick();
    EXPECT_TRUE(PartOf(popup, "resting_heart").IsActive());
}

TEST_F(UIGuildChatPopupTest, ATranslationServesThoughItsLineHasGone) {
    const auto translator = OfferTranslation();
    OttoSays("Hallo");
    // The translation is requested while isDue is still false, so the original is on show for now.
    Open();
    EXPECT_TRUE(Shows("Hallo"));
    const std::vector<GuildChatData> lines = GuildManager::Instance()->GetGuildChatDatas();
    GuildManager::Instance()->SetGuildChatData({{}}, std::nullopt);
    UIEvent::Invoke<EventGuildChatRefresh>();
    EXPECT_TRUE(Rows().empty());

    // The answer arrives while no row is there to take it. It has to be kept for the line, or the
    // text would come back untranslated.
    translator->isDue = true;
    TickFor(0.1f);
    GuildManager::Instance()->SetGuildChatData(lines, std::nullopt);
    UIEvent::Invoke<EventGuildChatRefresh>();
    Tick();
    EXPECT_TRUE(Shows("Hello"));
    // Switches translation off, and the row returns to Otto's own words.
    Tap(*Shown<UIGuildChatPopup>(), "translate");
    Settle();
    EXPECT_TRUE(Shows("Hallo")) << "the player wants to read it as it was written";
}

TEST_F(UIGuildChatPopupTest, LongTranslationsLeaveTheNewestLineInView) {
    const auto translator = OfferTranslation();
    for (int i = 0; i < 14; ++i) OttoSays(fmt::format("Hallo {}", i));
    Open();
    // The requests are already waiting, and all of them get this text of 300 letters. The rows
    // grow long after they were laid out, and the view has to move along so that the last one
    // stays active.
    translator->answer = R"([{"translations":[{"text":")" + std::string(300, 'm') + R"("}]}])";
    translator->isDue = true;
    TickFor(3);
    EXPECT_TRUE(Rows().back()->Object().IsActiveSelf());
}

TEST_F(UIGuildChatPopupTest, ALineIsSentToTheTranslatorOnce) {
    const auto translator = OfferTranslation();
    // The translator answers with an error. During the 30 seconds the chat looks for news several
    // times, and none of these may ask for the same line again.
    translator->answer = R"({"error":{}})";
    translator->isDue = true;
    OttoSays("Hallo");
    Open();
    TickFor(30);
    EXPECT_EQ(translator->requests, 1);
}

TEST_F(UIGuildChatPopupTest, ALostLookForNewsIsNoTroubleForThePlayer) {
    Open();
    // The connection breaks at the answer to a look that the player never asked for, so no message
    // with an OK button may turn up.
    Server().FailOnce("RSGuildChatAllPacketBody", Fault{Fault::Kind::Cut});
    TickFor(15);
    EXPECT_FALSE(Shows("OK"));
    OttoSays("Hallo");
    // The later look finds the line, which shows that the chat has recovered by itself. It gets up
    // to 30 seconds for that.
    EXPECT_TRUE(TickUntil([] { return Shows("Hallo"); }, 30));
}

TEST_F(UIGuildChatPopupTest, AFaceStandsByTheFirstOfSeveralLines) {
    Open();
    // Each line has the same userKey, so only name, kind and order can tell the speakers apart.
    const auto line = [](std::string name, GuildChatType type, int64_t time) {
        return GuildChatData{
            .userKey = 99, .name = std::move(name), .msg = "5", .type = static_cast<int>(type), .time = time};
    };
    using enum GuildChatType;
    GuildManager::Instance()->SetGuildChatData(
        {{line("A", MESSAGE, 1), line("A", MESSAGE, 2), line("A", SYSTEM, 3), line("A", MESSAGE, 4),
          line("B", MESSAGE, 5), line("B", GuildChatType{9}, 6), line("B", MESSAGE, 7),
          line(std::string(100'000, 'x'), HEART, 8)}},
        std::nullopt);
    UIEvent::Invoke<EventGuildChatRefresh>();
    std::vector<bool> heads;
    for (const UIScrollItemGuildChat* row : Rows()) {
        const SceneObject* head = row->Object().FindChild("head", Depth::Children);
        heads.push_back(head && head->IsActiveSelf());
    }
    // Eight lines make seven rows, as the unknown kind 9 gets none. A's second message has no
    // face, nor has the system line, but A's message after it shows one again. B shows one at 5
    // and again at 7, since the line without a row also ends the run. The last row has to cope
    // with a name of 100,000 letters.
    EXPECT_THAT(heads, ElementsAre(true, false, false, true, true, true, true));
}

} // namespace
} // namespace game
