#pragma once

#include <string>
#include <string_view>

namespace engine {

struct InputEvent;
enum class Key;

/// What typing does to one line of text. The text is always sound UTF-8 without controls,
/// and the caret a byte offset between two of its letters.
class LineEditor {
public:
    enum class Outcome { Unchanged, Changed, Submitted };

    const std::string& Text() const { return mText; }
    /// Cleaned and cut like what is typed. The caret goes to its end.
    void SetText(std::string_view text);
    /// The same for what has just been typed: the caret stays before the letters that follow it.
    void Correct(std::string_view text);
    /// In letters; 0 is none. A text that is too long now is cut.
    void SetLimit(size_t limit);

    size_t Caret() const { return mCaret; }
    /// Does nothing while an input method is at work.
    void MoveCaret(size_t offset);

    /// For each of `Input::Events` while the line has the keyboard.
    Outcome Apply(const InputEvent& event);
    /// At the caret, as much as the limit allows. Line breaks become blanks.
    void Insert(std::string_view typed);

    /// What an input method is still putting together at the caret. It is no part of `Text` yet.
    const std::string& Composition() const { return mComposition; }
    /// For when the line loses the keyboard: the composition counts as typed.
    void FinishComposition();
    /// The text with the composition in it, and the caret behind that.
    std::string ShownText() const;
    size_t ShownCaret() const { return mCaret + mComposition.size(); }

private:
    std::string WhatFits(std::string_view typed) const;
    void Press(Key key);
    void Erase(size_t begin, size_t end);

    std::string mText;
    std::string mComposition;
    size_t mCaret = 0;
    size_t mLimit = 0;
};

} // namespace engine
