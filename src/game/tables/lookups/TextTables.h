#pragma once

#include "game/frame/Game.h"

#include <optional>
#include <string>
#include <unordered_set>

namespace game {

enum class TextId;

class TextTables {
public:
    /// Ids above this are system texts, which are built in.
    static constexpr int kLastGameTextId = 99'999'999;

    /// In the player's language; empty when it is missing. The view holds until the next load: copy it to keep it.
    static std::string_view GetText(int index);
    static std::string_view GetText(TextId id) { return GetText(static_cast<int>(id)); }

    /// Whether it holds an ideographic space.
    static bool CheckingSpecialText(std::string_view text);
    /// Whether it holds a character above U+FFFF that is no rare Chinese one.
    static bool CheckingEmoji(std::string_view text);

    /// Whether the sentence is a forbidden word. Letter case and blanks at its ends don't count.
    static bool CompareFilter(std::string_view sentence);
    /// The first forbidden word that it holds in any letter case, as the table writes it.
    static std::optional<std::string> ContainsFilter(std::string_view sentence);
    /// Masks the forbidden words, but only in their very letter case.
    static std::string ChangeFilter(std::string_view sentence, char change);
    static std::string ChangeFilter(std::string_view sentence, std::string_view word, char change);

private:
    static void NoteMissing(int index);

    std::unordered_set<int> mMissingTexts;
};

} // namespace game
