#pragma once

#include <string>
#include <string_view>

namespace server {

/// What counts of a coupon's code: no capitals, blanks or invisible signs, and no wide letters of Japanese keyboards.
std::string CodeWord(std::string_view code);

} // namespace server
