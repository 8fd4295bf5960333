/*
 * Checks how long a toast stays, that it lets touches through and how large its box may grow. A
 * Ref to the toast turns false once it is gone, so tests let time pass with TickFor and then look
 * at the Ref. Opening another toast replaces the one on show.
 */
#include "game/ui/windows/UIWindowToast.h"

#include "engine/ui/Label.h"
#include "engine/ui/TouchRouter.h"
#include "support/WindowTest.h"

namespace game {
namespace {

using UIWindowToastTest = WindowTest;

TEST_F(UIWindowToastTest, LastsItsTimeEvenInAPausedGameAndTakesNoTouch) {
    Clock::Get().SetTimeScale(0);
    const Ref<UIWindowToast> toast = UIWindowToast::Open("Saved", 1.5f);
    TickFor(1.4f);
    ASSERT_TRUE(Shows("Saved"));
    EXPECT_FALSE(TouchRouter::TopmostAt(*FindWords("Saved")));
    TickFor(0.2f);
    EXPECT_FALSE(toast);
}

TEST_F(UIWindowToastTest, ANewOneTakesThePlaceOfTheOldForItsFullTime) {
    UIWindowToast::Open("one");
    TickFor(0.7f);
    // At the last check the first toast would be 1.4 seconds old but the second only 0.7, so the
    // second must count from its own opening.
    UIWindowToast::Open("two");
    TickFor(0.7f);
    EXPECT_TRUE(Shows("two"));
    EXPECT_FALSE(Shows("one"));
    EXPECT_EQ(Windows().ShownWindows().size(), 1u);
}

TEST_F(UIWindowToastTest, StaysUntilItIsSeenAndRead) {
    struct Case {
        std::string_view words;
        float read, gone;
    };
    // No time is given here, so it follows from the words: the short text is gone by 1.5 seconds,
    // the long one still stands at 3.5.
    for (const auto& [words, read, gone] :
         {Case{"Soon!", 1.1f, 1.5f}, {"The ranking is being updated.\nPlease try again in a moment.", 3.5f, 5}}) {
        const Ref<UIWindowToast> toast = UIWindowToast::Open(words);
        TickFor(read);
        EXPECT_TRUE(toast) << words;
        TickFor(gone - read);
        EXPECT_FALSE(toast) << words;
    }
}

TEST_F(UIWindowToastTest, GoesAfterItsOwnTimeOnceThePlayerTapsOn) {
    // Both times count from the opening. A tap at 0.1 is ignored, one at 0.4 ends the toast
    // between 0.8 and 1.1, and one at 2 ends it by 2.3.
    const auto isThereAfter = [this](float tappedAt, float seconds) {
        const Ref<UIWindowToast> toast = UIWindowToast::Open("The ranking is being updated. Please try again later.");
        TickFor(tappedAt);
        player::Tap({10, 10});
        TickFor(seconds - tappedAt);
        return static_cast<bool>(toast);
    };
    EXPECT_TRUE(isThereAfter(0.1f, 2)) << "that was the second half of a double tap";
    EXPECT_TRUE(isThereAfter(0.4f, 0.8f));
    EXPECT_FALSE(isThereAfter(0.4f, 1.1f));
    EXPECT_FALSE(isThereAfter(2, 2.3f));
}

TEST_F(UIWindowToastTest, AWideTextGetsABoxOfWholeLinesThatStaysOnTheScreen) {
    const auto boxFor = [](const std::string& text) {
        return PartOf(*UIWindowToast::Open(text), "message").Get<Label>().Size();
    };
    // Ten letters give the width of one. Text 590 wide fits on a single line, while 1300 needs
    // three lines of 600, hence a height of 150.
    const float letter = boxFor("mmmmmmmmmm").x / 10;
    EXPECT_LT(boxFor(std::string(static_cast<size_t>(590 / letter), 'm')).y, 50);
    EXPECT_EQ(boxFor(std::string(static_cast<size_t>(1300 / letter), 'm')), (Vec2{600, 150}));
    EXPECT_LE(boxFor(std::string(100'000, 'm')).y, 400);
    EXPECT_LE(boxFor("m" + std::string(1000, '\n') + "m").y, 400);
}

TEST_F(UIWindowToastTest, TheLoginToastHasItsOwnTemplate) {
    EXPECT_EQ(UIWindowToastLogin::Open("Hello")->Object().Name(), "toast_login");
}

} // namespace
} // namespace game
