/*
 * Splits a line's settings into phrases and lets readers take them out one by one, so that
 * whatever remains is a mistake to report. The words are views into the given text and not copies,
 * so that text must outlive the Settings and the Words taken from it. Phrases are never empty,
 * which the readers rely on when they call front().
 */
#include "game/puzzle/board/level/drawing/Settings.h"

#include "engine/core/Text.h"

namespace game::drawing {

Words WordsOf(std::string_view text) {
    Words words;
    // Trimming before each step swallows runs of blanks, so no empty words arise.
    for (text = Trim(text); !text.empty(); text = Trim(text.substr(words.back().size())))
        words.push_back(text.substr(0, text.find_first_of(" \t")));
    return words;
}

std::optional<Cell> ParsePlace(std::string_view word) {
    const std::vector<std::string_view> parts = Split(word, ',');
    if (parts.size() != 2) return std::nullopt;
    const std::optional<int> column = ParseNumber<int>(parts[0]);
    const std::optional<int> row = ParseNumber<int>(parts[1]);
    return column && row ? std::optional(Cell{*column, *row}) : std::nullopt;
}

Settings::Settings(std::string_view text) {
    bool beginsPhrase = true;
    for (std::string_view word : WordsOf(text)) {
        const bool endsPhrase = word.ends_with(',');
        if (endsPhrase) word.remove_suffix(1);
        // "8 hits, to 7,3" becomes {8, hits} and {to, 7,3}: only a comma at a word's end closes a
        // phrase. A lone comma leaves an empty word, which is skipped and adds no phrase.
        if (!word.empty()) (beginsPhrase ? mPhrases.emplace_back() : mPhrases.back()).push_back(word);
        beginsPhrase = endsPhrase;
    }
}

std::optional<Words> Settings::TakeAfter(std::string_view word) {
    const auto phrase = std::ranges::find_if(mPhrases, [word](const Words& each) { return each.front() == word; });
    // A keyword with nothing after it isn't taken, so CheckAllTaken can still report it.
    if (phrase == mPhrases.end() || phrase->size() < 2) return std::nullopt;
    Words rest(phrase->begin() + 1, phrase->end());
    mPhrases.erase(phrase);
    return rest;
}

std::optional<int> Settings::TakeNumber(std::string_view words) {
    for (auto phrase = mPhrases.begin(); phrase != mPhrases.end(); ++phrase) {
        Words rest = *phrase;
        // The number is sought in front, else at the end: "2 at once" and "every 4" leave {at,
        // once} and {every} to compare. Without `words`, only a lone number fits.
        const auto place = ParseNumber<int>(rest.front()) ? rest.begin() : rest.end() - 1;
        const std::optional<int> number = ParseNumber<int>(*place);
        rest.erase(place);
        if (!number || rest != WordsOf(words)) continue;
        mPhrases.erase(phrase);
        return number;
    }
    return std::nullopt;
}

std::optional<Words> Settings::TakeNext() {
    if (mPhrases.empty()) return std::nullopt;
    Words phrase = std::move(mPhrases.front());
    mPhrases.erase(mPhrases.begin());
    return phrase;
}

Result<> Settings::CheckAllTaken() const {
    if (mPhrases.empty()) return {};
    return Fail("\"{}\" means nothing here: see content/levels/README.md.", fmt::join(mPhrases.front(), " "));
}

} // namespace game::drawing
