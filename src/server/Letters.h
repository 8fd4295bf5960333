#pragma once

#include <string>
#include <string_view>

namespace server {

class Store;

/// Of a usual terminal.
inline constexpr int kColumns = 80;

/// The letters to support, oldest first, as `./serve --letters` prints them. Nothing in them can steer a terminal.
std::string ListLetters(Store& store, int columns = kColumns);

/// A player's words, indented and in lines that the terminal needn't break, so that none can pass for one of ours.
std::string Quoted(std::string_view words, int columns = kColumns);

} // namespace server
