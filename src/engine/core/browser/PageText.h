#pragma once

#include <cstdlib>
#include <memory>
#include <string>

namespace engine {

/// A text that the page has made by `stringToNewUTF8`, which is ours to free.
inline std::string TakeText(char* text) {
    const std::unique_ptr<char, decltype(&std::free)> owner(text, std::free);
    return text;
}

} // namespace engine
