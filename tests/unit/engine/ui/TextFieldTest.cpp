/*
 * Types into a text field through simulated keyboard, input method and touch events, and checks
 * its text, its caret and what the device's keyboard is told. The field is built as a member and
 * then tapped in the constructor, so each test begins with it focused. Type() and Press() send
 * events to whichever field has the focus, and listeners on the field may change its text while it
 * is handling them.
 */
#include "engine/ui/TextField.h"

#include "engine/device/Application.h"
#include "engine/text/ShownWords.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Panel.h"
#include "unit/engine/ui/WidgetsTest.h"

namespace engine {
namespace {

class TextFieldTest : public WidgetsTest {
protected:
    // Members are made before this body runs, so the field already lies in the middle of the
    // screen for the tap to focus it.
    TextFieldTest() { Tap(); }

    static void Type(std::string text) { player::Do({.kind = InputEvent::Kind::Text, .text = std::move(text)}); }
    static void Press(Key key) { player::Do({.kind = InputEvent::Kind::Key, .key = key}); }

    TextField& mField = Make<TextField>(R"(<TextField use="common/field" limit="50">
        <Label name="hint" text="Name"/>
        <Label name="typed" markup="true"/>
    </TextField>)");
};

TEST_F(TextFieldTest, ListenersMaySetAndSubmitWithoutBeingCalledAgain) {
    std::string story;
    mField.onChange.Add(mField, [&] {
        story += "change ";
        mField.SetText(mField.Text() + "!");
    });
    mField.onSubmit.Add(mField, [&] {
        story += "submit ";
        mField.Submit();
    });
    Type("a");
    Press(Key::Enter);
    // Submitting has ended the typing, so these letters reach no field.
    Type("lost");
    EXPECT_EQ(story, "change submit ");
    EXPECT_EQ(mField.Text(), "a!");
}

TEST_F(TextFieldTest, TheCaretStaysWhereALetterIsRefusedOrChanged) {
    std::string accepted;
    mField.onChange.Add(mField, [&] {
        // Puts back the last accepted text; the caret must return to where it was before the
        // refused letter.
        if (mField.Text().find('?') != std::string::npos) mField.SetText(accepted);
        else mField.SetText(ToUpper(mField.Text()));
        accepted = mField.Text();
    });
    Type("lumi");
    Press(Key::Home);
    Type("?");
    Type("a");
    Press(Key::Right);
    Type("b");
    // "?" is refused at the start, so "a" gives "ALUMI" with the caret after A. Right moves it
    // past L, and "b" lands before U.
    EXPECT_EQ(mField.Text(), "ALBUMI");
}

TEST_F(TextFieldTest, WhatIsTypedIsCleanedAndCutAndNeverMarkup) {
    EXPECT_TRUE(FindWords("Name"));
    // Neither \xff nor a lone \xc3 is valid UTF-8, so both are dropped. The color tag has to show
    // as plain letters although the label takes markup.
    Type("[ff0000]\xff\xc3");
    EXPECT_TRUE(FindWords("[ff0000]"));
    EXPECT_FALSE(FindWords("Name"));
    Type(std::string(100'000, 'W'));
    // The tag's 8 letters count towards the limit of 50, which leaves room for 42.
    EXPECT_EQ(mField.Text(), "[ff0000]" + std::string(42, 'W'));
}

TEST_F(TextFieldTest, TheCaretStaysInViewInALongLine) {
    const Rect view = Named<Panel>("view").WorldClipRegion();
    Type(std::string(50, 'W'));
    EXPECT_TRUE(view.Contains(Named("caret").WorldPosition()));
    Press(Key::Home);
    EXPECT_TRUE(view.Contains(Named("caret").WorldPosition()));
}

TEST_F(TextFieldTest, ATouchElsewhereEndsTheTypingAndKeepsTheComposition) {
    int changes = 0;
    mField.onChange.Add(mField, [&] { ++changes; });
    player::Do({.kind = InputEvent::Kind::Composition, .text = "한"});
    EXPECT_TRUE(FindWords("한"));
    // An unfinished composition is shown but isn't part of the text yet, so it tells no listener.
    EXPECT_EQ(changes, 0);
    Tap({0, 500});
    EXPECT_FALSE(Input::Get().IsTyping());
    EXPECT_EQ(mField.Text(), "한");
    EXPECT_EQ(changes, 1);
}

TEST_F(TextFieldTest, AnInputMethodsCandidatesStandWhereTheCompositionBegins) {
    mField.Object().SetPosition({0, 500});
    Type("Lumi ");
    // Taken before the composition, because the caret moves on with it while the candidates must
    // stay at its first letter.
    const Vec2 start = OnScreen(Named("caret").WorldPosition() * kUIUnitsPerWorldUnit);
    player::Do({.kind = InputEvent::Kind::Composition, .text = "にほんご"});
    EXPECT_NEAR(Application::Get().typingPlace.min.x, start.x, 0.5f);
    EXPECT_NEAR(Application::Get().typingPlace.Center().y, OnScreen({0, 500}).y, 0.5f);
}

TEST_F(TextFieldTest, APhonesKeyboardSeesTheLineThatTheGameHasCorrected) {
    mField.onChange.Add(mField, [&] { mField.SetText(ToUpper(mField.Text())); });
    // A Line event brings the whole line and its caret at once, not single letters. The corrected
    // line has to go back with the caret still at 2.
    player::Do({.kind = InputEvent::Kind::Line, .text = "lumi", .caret = 2});
    EXPECT_EQ(Application::Get().typedLine, "LUMI");
    EXPECT_EQ(Application::Get().typedCaret, 2);
}

TEST_F(TextFieldTest, OneFieldHasTheKeyboardAndGivesItBackWhenItGoes) {
    auto& other = Make<TextField>(R"(<TextField use="common/field" pos="0,500"/>)");
    other.Focus();
    Type("b");
    EXPECT_EQ(mField.Text() + "|" + other.Text(), "|b");
    other.Object().Destroy();
    // No tick lies between Destroy() and these checks, so the focus must be given up at once.
    EXPECT_FALSE(Input::Get().IsTyping());
    EXPECT_EQ(TextField::Focused(), nullptr);
}

} // namespace
} // namespace engine
