/*
 * Tests the inquiry form from typed text to the letter that the server holds, for players who are
 * logged in and for guests. Open has to come first, as it puts up the popup that TapOn and Type
 * work on. LettersOf reads what arrived, with key 0 for guests, and the letters are unpacked from
 * MessagePack to compare their fields. Failures are staged on the server's side, and sending again
 * from the same popup must then work.
 */
#include "game/help/UIServiceCenterPopup.h"

#include "engine/core/MessagePack.h"
#include "engine/ui/TextField.h"
#include "game/help/MailAddress.h"
#include "game/protocol/UserBodies.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "support/AccountTest.h"
#include "support/LinkTest.h"

#include <regex>

namespace game {
namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

class UIServiceCenterPopupTest : public AccountTest {
protected:
    void Open() {
        mPopup = Windows().OpenModalWindow<UIServiceCenterPopup>();
        Settle();
    }

    void TapOn(std::string_view part) {
        Tap(*mPopup, part);
        Settle();
    }

    void Type(std::string_view field, std::string text) {
        TapOn(field);
        player::Do({.kind = InputEvent::Kind::Text, .text = std::move(text)});
    }

    std::vector<std::string> LettersOf(int64_t userKey) {
        return Server().Stored().Reports(userKey, server::ReportKind::Inquiry);
    }

    Ref<UIServiceCenterPopup> mPopup;
};

TEST(MailAddressTest, AgreesWithTheUsualPatternAndTakesAnyLength) {
    const std::string name = "[a-zA-Z0-9!#$%&'*+/=?^_`{|}~-]+";
    const std::string word = "[a-zA-Z0-9](?:[a-zA-Z0-9-]*[a-zA-Z0-9])?";
    const std::regex pattern(name + "(?:\\." + name + ")*@(?:" + word + "\\.)+" + word);
    // All texts of seven of these letters.
    constexpr std::string_view kLetters = "a@.- ";
    // Seven places with five letters give 5^7 = 78,125 texts, and the digits of number in base 5
    // spell each of them once.
    for (int number = 0; number < 78'125; ++number) {
        std::string text;
        for (int rest = number; text.size() < 7; rest /= 5) text += kLetters[rest % 5];
        ASSERT_EQ(HoldsMailAddress(text), std::regex_search(text, pattern)) << text;
    }
    // The pattern isn't run on this one, because common std::regex implementations recurse as they
    // match and can run out of stack on long texts.
    EXPECT_TRUE(HoldsMailAddress(std::string(200'000, 'a') + "@b.c"));
}

TEST_F(UIServiceCenterPopupTest, ALetterReachesTheServerOnceItHasTextAndAddress) {
    LogIn();
    Open();
    TapOn("send");
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::InquiryEmpty)));
    Type("message", "고마워🐑👨‍👩‍👧\u3000Lumi");
    // Emoji are dropped and the wide space becomes a plain one, so three syllables, a space and
    // four letters make 8.
    EXPECT_TRUE(Shows("8/256"));
    Type("address", "bram@loft");
    TapOn("send");
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::EmailInvalid)));

    PartOf(*mPopup, "address").Get<TextField>().SetText("bram@loft.test");
    TapOn("topic");
    // Back closes only the open list; the popup has to stay for the taps that follow.
    PressBack();
    EXPECT_FALSE(PartOf(*mPopup, "topics").IsActive());
    Settle();
    TapOn("topic");
    TapOn("topic_payment");
    // The answer is held back for 1.5 seconds, so the second tap, 0.3 seconds after the first,
    // falls into a request still under way and must not add another letter.
    Server().FailOnce("RSCustomerSatisfactionBody", {.delay = 1.5});
    TapOn("send");
    TickFor(0.3f);
    TapOn("send");
    TickFor(3);

    EXPECT_TRUE(mPopup->IsClose());
    const std::vector<std::string> letters = LettersOf(LoginState::Current().userKey);
    ASSERT_EQ(letters.size(), 1u);
    const auto [type, content, email] = *FromMessagePack<RQCustomerSatisfactionBody>(letters[0]);
    EXPECT_EQ(type, 2);
    EXPECT_TRUE(content.starts_with("고마워 Lumi\n"));
    EXPECT_EQ(email, "bram@loft.test");

    Open();
    EXPECT_TRUE(Shows("0/256"));
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::InquiryChooseKind)));
}

TEST_F(UIServiceCenterPopupTest, AGuestsLetterSurvivesAFloodOfLettersAndAServerThatIsAway) {
    Open();
    Type("message", std::string(200'000, 'm'));
    Type("address", "a@b.c" + std::string(200'000, 'a'));
    EXPECT_TRUE(Shows("256/256"));

    Server().Stop();
    TapOn("send");
    TickFor(15);
    EXPECT_FALSE(mPopup->IsClose());
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NoConnectionTitle)));
    while (Windows().ShownWindows().back() != mPopup) Windows().InActiveWindow(*Windows().ShownWindows().back());

    Server().Start();
    // The typed text has survived the failed attempt, and just one letter may be stored in the
    // end.
    TapOn("send");
    ASSERT_TRUE(TickUntil([&] { return mPopup->IsClose(); }));
    ASSERT_EQ(LettersOf(0).size(), 1u);
    EXPECT_EQ(FromMessagePack<RQCustomerSatisfactionGuestBody>(LettersOf(0)[0])->type, 4);
}

TEST_F(UIServiceCenterPopupTest, WhoeverCantLogInIsStillNamed) {
    const auto write = [this] {
        Open();
        Type("message", "I can't log in");
        Type("address", "bram@loft.test");
        TapOn("send");
        // An ASSERT can't be used here, as it returns without a value and the lambda returns a
        // string.
        EXPECT_TRUE(TickUntil([&] { return mPopup->IsClose(); }));
        return FromMessagePack<RQCustomerSatisfactionGuestBody>(LettersOf(0).back())->request;
    };
    EXPECT_THAT(write(), Not(HasSubstr("Player"))) << "nobody has played here yet";
    LogIn();
    const int64_t player = LoginState::Current().userKey;
    // After the logout the letter is stored as a guest's, under key 0, but it still ends with the
    // key of the last player.
    Account().OnLogout(GameAccountManager::SignOut::No);
    EXPECT_THAT(write(), EndsWith(fmt::format("\nPlayer : {}\n", player)));
    Open();
    EXPECT_TRUE(Shows(fmt::format("Player ID: {}", player))) << "what is sent";
}

using GuestLetterTest = LinkTest;

TEST_F(GuestLetterTest, LooksTheServerUpFirstAndCanBeSentAgainWhenThatFails) {
    const UIServiceCenterPopup& popup = *Windows().OpenModalWindow<UIServiceCenterPopup>();
    PartOf(popup, "message").Get<TextField>().SetText("Hello");
    PartOf(popup, "address").Get<TextField>().SetText("pip@loft.test");
    const auto send = [&](float seconds) {
        Settle();
        Tap(popup, "send");
        TickFor(seconds);
    };

    // First the info page holds nonsense, then there is no page at all. Either way the notice
    // appears, and it is put away so that the form can be tapped again.
    for (const bool isAnswered : {true, false}) {
        if (isAnswered) InfoPage() = "nonsense";
        else Server().pages.clear();
        send(30);
        ASSERT_TRUE(Shows(TextTables::GetText(TextId::NoConnectionTitle))) << isAnswered;
        Windows().InActiveWindow(*Windows().ShownWindows().back());
    }

    Publish(SoundInfo());
    send(1);
    // One request in all, so neither failed lookup sent a letter.
    ASSERT_EQ(Server().requests.size(), 1u);
    EXPECT_EQ(FromMessagePack<RQCustomerSatisfactionGuestBody>(Server().requests[0].data)->email, "pip@loft.test");
    Server().Answer(RSCustomerSatisfactionGuestBody());
    Settle();
    EXPECT_TRUE(popup.IsClose());
}

} // namespace
} // namespace game
