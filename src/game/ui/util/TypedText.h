#pragma once

#include <string>
#include <string_view>

namespace game::UIUtils {

/// As most keyboards type it, so that one word always has the same letters: with accents in one piece, and with
/// ordinary spaces in place of the wide ones of Japanese keyboards.
std::string InUsualLetters(std::string_view typed);
/// Without the letters in which `TextTables::CheckingEmoji` finds one.
std::string WithoutEmoji(std::string_view typed);

} // namespace game::UIUtils
