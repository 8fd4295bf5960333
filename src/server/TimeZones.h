#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace server {

/// Seconds east of UTC in a zone like "Europe/Lisbon" at a Unix time; empty for a zone that this machine doesn't know.
std::optional<int64_t> TimeGapOf(std::string_view zone, int64_t time);

} // namespace server
