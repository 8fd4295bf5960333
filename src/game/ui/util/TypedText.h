#pragma once

#include <string>
#include <string_view>

namespace game::UIUtils {

/// One word always has the same letters, whatever the keyboard: accents in one piece, ordinary spaces in place of the
/// wide Japanese ones, and the apostrophe of Дар’я and O’Brien, since no name may have the quote that many type for it.
std::string InUsualLetters(std::string_view typed);
/// Without the letters in which `TextTables::CheckingEmoji` finds one.
std::string WithoutEmoji(std::string_view typed);

} // namespace game::UIUtils
