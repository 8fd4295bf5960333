/*
 * Decides whether a player may bear a name. Cheap checks of length and signs come first, then the
 * forbidden words, and last the store, which knows who bears it.
 */
#include "server/Names.h"

#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "server/Identities.h"

namespace server {
namespace {

constexpr size_t kFewestLetters = 2;
constexpr size_t kMostLetters = 12;

/// Other players see names in labels and in sentences: no quotes, no markup.
bool IsFitForNames(char32_t codePoint) {
    if (codePoint >= 0x80) return IsSeenInNames(codePoint);
    return std::isalnum(static_cast<int>(codePoint)) ||
           std::u32string_view(U" -_.").find(codePoint) != std::u32string_view::npos;
}

/// Such names are kept for the accounts that are still to come.
bool LooksLikeFirstName(std::string_view lowerName, const Catalogue& catalogue) {
    // With the prefix "Guest", the name "guest17" is refused, while "guesthouse" passes.
    const std::string prefix = ToLower(catalogue.settings.namePrefix);
    return lowerName.starts_with(prefix) && ParseNumber<int64_t>(lowerName.substr(prefix.size()));
}

} // namespace

bool IsSeenInNames(char32_t codePoint) {
    // It looks like a space but is no blank to Unicode, so it is named here.
    constexpr char32_t kBlankBraille = 0x2800;
    return !IsRareSign(codePoint) && codePoint != kReplacementMark && codePoint != kBlankBraille &&
           !IsBlank(codePoint) && !IsInvisible(codePoint) && !IsLineBreak(codePoint);
}

bool HoldsForbiddenWord(const Catalogue& catalogue, std::string_view name) {
    // Only the name is lowered, so a forbidden word matches only if it is listed in lower case. It
    // is also found inside longer words.
    const std::string lowerName = ToLower(name);
    return std::ranges::any_of(catalogue.forbiddenWords,
                               [&](const std::string& word) { return lowerName.find(word) != std::string::npos; });
}

bool IsNameAvailable(Call& call, std::string_view name) {
    // This size is in bytes and bounds the work below; the limits after it count letters.
    if (name.size() > kLongestWord || Trim(name) != name) return false;
    if (const size_t letters = CountLetters(name); letters < kFewestLetters || letters > kMostLetters) return false;
    if (!std::ranges::all_of(ToCodePoints(name), IsFitForNames)) return false;

    if (HoldsForbiddenWord(call.catalogue, name)) return false;
    const std::optional<int64_t> bearer = call.store.BearerOf(name);
    // Players may keep the name they already bear, even one that looks like a first name.
    return bearer ? *bearer == call.account.userKey : !LooksLikeFirstName(ToLower(name), call.catalogue);
}

} // namespace server
