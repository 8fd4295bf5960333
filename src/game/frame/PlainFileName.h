#pragma once

#include <string_view>

namespace game {

/// Whether a name from outside is safe as the last part of a path: letters, digits, ".", "_" and "-", and no dot first.
constexpr bool IsPlainFileName(std::string_view name) {
    constexpr std::string_view kAllowed = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789._-";
    constexpr size_t kLongest = 200;
    return !name.empty() && name.size() <= kLongest && name[0] != '.' && name.find_first_not_of(kAllowed) == name.npos;
}

} // namespace game
