#pragma once

#include <fmt/format.h>

#include <cstdint>
#include <string>

namespace game {

/// The end of a guest's letter: whose save is on the device. Anybody can write it, so it proves nothing.
inline std::string PlayerLine(int64_t userKey) {
    return fmt::format("Player : {}\n", userKey);
}

} // namespace game
