#pragma once

#include <string>
#include <string_view>

namespace game::UIUtils {

/// What a toast says to words that hold a forbidden one, which it names. Empty if they hold none.
std::string ComplainAboutForbiddenWord(std::string_view words);

} // namespace game::UIUtils
