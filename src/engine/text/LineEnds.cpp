#include "engine/text/LineEnds.h"

#include "engine/text/Unicode.h"

#include <hb.h>
#include <linebreak.h>

namespace engine {
namespace {

/// Hiragana behind which a verb or a polite word goes on, as in 受け取る and お知らせ.
constexpr std::u32string_view kGoOn = U"おごうつきぎしじちびみりえけげせめれ";

hb_script_t ScriptOf(char32_t codePoint) {
    return hb_unicode_script(hb_unicode_funcs_get_default(), codePoint);
}

bool IsHiragana(char32_t codePoint) {
    return ScriptOf(codePoint) == HB_SCRIPT_HIRAGANA;
}

/// Of a line whose last letter that isn't blank is this one.
LineEnd EndAfter(char32_t last) {
    constexpr std::u32string_view kCommas = U"、，：；,:;";
    constexpr std::u32string_view kStops = U"。！？.!?";
    if (kStops.find(last) != kStops.npos) return LineEnd::AtStop;
    return kCommas.find(last) != kCommas.npos ? LineEnd::AtComma : LineEnd::Gladly;
}

utf32_t ForGeneralRules(char32_t codePoint) {
    // libunibreak 1.1 aborts at the halves of a flag, and takes U+FFFF for the end of the text.
    if ((codePoint >= 0x1f1e6 && codePoint <= 0x1f1ff) || codePoint == 0xffff) return U'一';
    // They break Korean after any syllable; as Latin letters its words stay whole.
    return ScriptOf(codePoint) == HB_SCRIPT_HANGUL ? 'a' : codePoint;
}

std::vector<LineEnd> ByGeneralRules(std::u32string_view letters) {
    [[maybe_unused]] static const bool ready = [] {
        init_linebreak();
        return true;
    }();
    std::vector<LineEnd> ends(letters.size());
    if (letters.empty()) return ends;
    std::vector<utf32_t> codePoints(letters.size());
    std::vector<char> breaks(letters.size());
    std::ranges::transform(letters, codePoints.begin(), ForGeneralRules);
    set_linebreaks_utf32(codePoints.data(), codePoints.size(), nullptr, breaks.data());
    char32_t last = 0;
    for (size_t i = 0; i < ends.size(); ++i) {
        if (!IsBlank(letters[i])) last = letters[i];
        if (breaks[i] != LINEBREAK_ALLOWBREAK) continue;
        const char32_t next = i + 1 < letters.size() ? letters[i + 1] : 0;
        const bool isAbbreviation = last == U'.' && next >= U'0' && next <= U'9'; // "Lv. 2"
        ends[i] = isAbbreviation ? LineEnd::Gladly : EndAfter(last);
    }
    return ends;
}

/// Japanese has no blanks, and the general rules break it behind almost any letter. But a phrase mostly ends in
/// hiragana, and the next one begins in another script.
void KeepJapanesePhrases(std::u32string_view letters, std::vector<LineEnd>& ends) {
    for (size_t i = 0; i + 1 < letters.size(); ++i) {
        if (ends[i] == LineEnd::Never || !IsLetterOrDigit(letters[i])) continue;
        const bool goesOn = IsHiragana(letters[i + 1]) || kGoOn.find(letters[i]) != kGoOn.npos;
        if (!IsHiragana(letters[i]) || goesOn) ends[i] = letters[i] == U'を' ? LineEnd::InPhrase : LineEnd::InWord;
    }
}

/// The last letter of a Chinese or Japanese paragraph takes the one before it along to its line.
void LeaveNoLetterAlone(std::u32string_view letters, std::vector<LineEnd>& ends) {
    bool isLast = true;
    for (size_t i = letters.size(); i-- > 1;) {
        if (IsLineBreak(letters[i])) isLast = true;
        if (!isLast || !IsLetterOrDigit(letters[i])) continue;
        isLast = false;
        const hb_script_t script = ScriptOf(letters[i]);
        if (script == HB_SCRIPT_HAN || script == HB_SCRIPT_HIRAGANA || script == HB_SCRIPT_KATAKANA)
            ends[i - 1] = LineEnd::Never;
    }
}

} // namespace

std::vector<LineEnd> FindLineEnds(std::u32string_view letters) {
    std::vector<LineEnd> ends = ByGeneralRules(letters);
    if (std::ranges::any_of(letters, IsHiragana)) KeepJapanesePhrases(letters, ends);
    LeaveNoLetterAlone(letters, ends);
    return ends;
}

} // namespace engine
