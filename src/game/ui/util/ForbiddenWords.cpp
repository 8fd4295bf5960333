/*
 * Puts the word that the filter finds in brackets after the usual complaint, or answers with an
 * empty text.
 */
#include "game/ui/util/ForbiddenWords.h"

#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

#include <fmt/format.h>

namespace game {

std::string UIUtils::ComplainAboutForbiddenWord(std::string_view words) {
    const std::optional<std::string> word = TextTables::ContainsFilter(words);
    return word ? fmt::format("{}({})", TextTables::GetText(TextId::ForbiddenWord), *word) : "";
}

} // namespace game
