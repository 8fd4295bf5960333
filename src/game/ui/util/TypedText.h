#pragma once

#include <string>
#include <string_view>

namespace game::UIUtils {

/// With ordinary spaces in place of the wide ones that Japanese keyboards type.
std::string WithOrdinarySpaces(std::string_view typed);
/// Without the letters in which `TextTables::CheckingEmoji` finds one.
std::string WithoutEmoji(std::string_view typed);

} // namespace game::UIUtils
