/*
 * Feeds made-up input events to a LineEditor and compares what it shows, returns and keeps. Four
 * small makers build one event each; the table test runs whole sequences of them through a fresh
 * editor, while the other two tests follow a single editor from step to step. Offsets and carets
 * count bytes of UTF-8, but the limit counts letters as a reader sees them, so 한 is three bytes
 * and one letter.
 */
#include "engine/text/LineEditor.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using LineEditorTest = EngineTest;

InputEvent Typed(std::string text) {
    return {.kind = InputEvent::Kind::Text, .text = std::move(text)};
}
InputEvent Composed(std::string text) {
    return {.kind = InputEvent::Kind::Composition, .text = std::move(text)};
}
InputEvent Corrected(std::string line, size_t caret) {
    return {.kind = InputEvent::Kind::Line, .text = std::move(line), .caret = caret};
}
InputEvent Pressed(Key key) {
    return {.kind = InputEvent::Kind::Key, .key = key};
}

TEST_F(LineEditorTest, EditsByWholeLettersWithinItsLimit) {
    using enum Key;
    // With room for four letters, "ab" takes just 한글 out of 한글날이, while an accent may still join
    // the last letter of a full line because it adds no letter. A line break becomes one space,
    // and control or broken bytes vanish.
    const struct {
        std::vector<InputEvent> events;
        std::string_view shown;
    } cases[] = {
        {{Typed("a👨‍👩‍👧e\u0301"), Pressed(Backspace), Pressed(Backspace)}, "a|"},
        {{Typed("한🇰🇷b"), Pressed(Home), Pressed(Right), Pressed(Delete)}, "한|b"},
        {{Typed("a"), Pressed(Delete), Pressed(Right), Pressed(Home), Pressed(Left), Pressed(Backspace)}, "|a"},
        {{Typed("ab"), Pressed(Left), Typed("한글날이")}, "a한글|b"},
        {{Typed("abce"), Typed("\u0301x"), Pressed(Home), Pressed(End)}, "abce\u0301|"},
        {{Typed("a\r\nb\x01\xff\xe2\x82")}, "a b|"},
        {{Typed("ab"), Pressed(Left), Composed("ㅎ"), Composed("하"), Pressed(Backspace)}, "a하|b"},
        {{Composed("한"), Typed("하"), Composed("나"), Composed("")}, "하|"},
        {{Typed("abc"), Composed("にほ")}, "abcに|"},
        {{Typed("!"), Pressed(Home), Pressed(Paste)}, "a b|!"},
        {{Typed("teh"), Corrected("the cat", 3)}, "the| "},
        {{Corrected("한a", 3), Composed("그")}, "한그|a"},
        {{Typed("ab"), Corrected("한", 99)}, "한|"},
    };
    // The "!" leaves room for three more letters, so the paste yields "a b" and drops the rest.
    Device::Get().SetClipboard("a\nbcd");
    for (const auto& [events, shown] : cases) {
        LineEditor editor;
        editor.SetLimit(4);
        for (const InputEvent& event : events) editor.Apply(event);
        EXPECT_EQ(editor.ShownText().insert(editor.ShownCaret(), "|"), shown);
    }
}

TEST_F(LineEditorTest, TellsChangesFromCompositionsAndSubmits) {
    using enum LineEditor::Outcome;
    LineEditor editor;
    EXPECT_EQ(editor.Apply(Pressed(Key::Backspace)), Unchanged);
    EXPECT_EQ(editor.Apply(Typed("a")), Changed);
    EXPECT_EQ(editor.Apply(Corrected("b", 1)), Changed);
    EXPECT_EQ(editor.Apply(Corrected("a", 1)), Changed);
    // The same text with another caret counts as no change.
    EXPECT_EQ(editor.Apply(Corrected("a", 0)), Unchanged);
    EXPECT_EQ(editor.Apply(Pressed(Key::End)), Unchanged);
    EXPECT_EQ(editor.Apply(Composed("に")), Unchanged);
    // While a composition is open, Enter submits nothing, and Text() leaves the composed に out
    // until it is finished.
    EXPECT_EQ(editor.Apply(Pressed(Key::Enter)), Unchanged);
    EXPECT_EQ(editor.Text(), "a");

    editor.FinishComposition();
    EXPECT_EQ(editor.Text(), "aに");
    EXPECT_EQ(editor.Apply(Pressed(Key::Enter)), Submitted);
}

TEST_F(LineEditorTest, TheCaretNeverStandsInsideALetter) {
    LineEditor editor;
    editor.SetText("한글날");
    // Byte 1 lies inside 한, which takes bytes 0 to 2, so the caret goes on to 3.
    editor.MoveCaret(1);
    EXPECT_EQ(editor.Caret(), 3);
    editor.MoveCaret(99);
    // The caret stands at the end, byte 9, and must come back to 6 with the cut.
    editor.SetLimit(2);
    EXPECT_EQ(editor.Text(), "한글");
    EXPECT_EQ(editor.Caret(), 6);
}

} // namespace
} // namespace engine
