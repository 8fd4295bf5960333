/*
 * Edits one line by applying input events to a text, a caret and a composition that is shown at
 * the caret but not yet in the text. Whatever comes in is first made one line and cut to the
 * limit. Typed text and a finished composition both go through `Insert`, while whole lines go
 * through `SetText`. The caret can't be moved while there is a composition, so both clear it
 * before they place the caret.
 */
#include "engine/text/LineEditor.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

std::string AsOneLine(std::string_view text) {
    std::string line;
    for (const char32_t codePoint : ToCodePoints(text)) {
        // Dropped rather than made a blank, so "\r\n" leaves one blank and not two.
        if (codePoint == '\r' || codePoint == kReplacementMark) continue;
        if (codePoint == '\t' || IsLineBreak(codePoint)) line += ' ';
        else if (!IsControl(codePoint)) AppendCodePoint(line, codePoint);
    }
    return line;
}

} // namespace

void LineEditor::SetText(std::string_view text) {
    const std::string line = AsOneLine(text);
    // Cut after cleaning, so that dropped characters use up none of the limit.
    mText = mLimit > 0 ? FirstLetters(line, mLimit) : line;
    mComposition.clear();
    mCaret = mText.size();
}

void LineEditor::Correct(std::string_view text) {
    // Measured from the end: with "12|34" corrected to "1-234", two bytes stay behind and the
    // caret lands at 3. If the new text is shorter than that, it goes to the start.
    const size_t behindCaret = mText.size() - mCaret;
    SetText(text);
    MoveCaret(mText.size() - std::min(behindCaret, mText.size()));
}

void LineEditor::SetLimit(size_t limit) {
    mLimit = limit;
    // Only when something must be cut, as `SetText` also moves the caret to the end and drops the
    // composition.
    if (limit > 0 && CountLetters(mText) > limit) SetText(mText);
}

void LineEditor::MoveCaret(size_t offset) {
    if (!mComposition.empty()) return;
    // A step back and one forward put the caret on a border between letters, even if the offset
    // lies within one.
    mCaret = offset == 0 ? 0 : NextLetter(mText, PreviousLetter(mText, offset));
}

LineEditor::Outcome LineEditor::Apply(const InputEvent& event) {
    const std::string before = mText;
    if (event.kind == InputEvent::Kind::Text) {
        Insert(event.text);
    } else if (event.kind == InputEvent::Kind::Line) {
        SetText(event.text);
        MoveCaret(std::min(event.caret, mText.size()));
    } else if (event.kind == InputEvent::Kind::Composition) {
        mComposition = WhatFits(event.text);
    } else if (event.kind == InputEvent::Kind::Key && mComposition.empty()) { // Else the key is the input method's.
        if (event.key == Key::Enter) return Outcome::Submitted;
        Press(event.key);
    }
    // Compares only the text, so a moved caret or a new composition counts as unchanged.
    return mText == before ? Outcome::Unchanged : Outcome::Changed;
}

void LineEditor::Insert(std::string_view typed) {
    // A copy is needed before the composition is cleared, because `FinishComposition` passes the
    // composition itself.
    const std::string added = WhatFits(typed);
    mText.insert(mCaret, added);
    mComposition.clear();
    MoveCaret(mCaret + added.size());
}

void LineEditor::FinishComposition() {
    Insert(mComposition);
}

std::string LineEditor::ShownText() const {
    return std::string(mText).insert(mCaret, mComposition);
}

std::string LineEditor::WhatFits(std::string_view typed) const {
    if (mLimit == 0) return AsOneLine(typed);
    // Counted together with what stands before it, since an accent joins that and takes no room.
    const std::string front = mText.substr(0, mCaret) + AsOneLine(typed);
    // What stands behind the caret is never pushed out. With a limit of 5 and "abc|d", typing
    // "xyz" leaves room for 4 letters in front, so "abcx" is kept and "x" returned. The inner
    // minimum keeps the unsigned difference from wrapping.
    const size_t room = mLimit - std::min(mLimit, CountLetters(mText.substr(mCaret)));
    const std::string_view kept = FirstLetters(front, room);
    return std::string(kept.substr(std::min(mCaret, kept.size())));
}

void LineEditor::Press(Key key) {
    switch (key) {
    case Key::Left: mCaret = PreviousLetter(mText, mCaret); break;
    case Key::Right: mCaret = NextLetter(mText, mCaret); break;
    case Key::Home: mCaret = 0; break;
    case Key::End: mCaret = mText.size(); break;
    case Key::Backspace: Erase(PreviousLetter(mText, mCaret), mCaret); break;
    case Key::Delete: Erase(mCaret, NextLetter(mText, mCaret)); break;
    case Key::Paste: Insert(Device::Get().Clipboard()); break;
    default: break;
    }
}

void LineEditor::Erase(size_t begin, size_t end) {
    mText.erase(begin, end - begin);
    // Not just assigned, since the letters on both sides may join once what parted them is gone.
    MoveCaret(begin);
}

} // namespace engine
