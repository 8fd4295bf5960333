#pragma once

#include <string_view>

namespace game {

/// Whether something like "name@host.top" stands anywhere in the text.
bool HoldsMailAddress(std::string_view text);

} // namespace game
