#pragma once

#include <string>
#include <string_view>

namespace server {

class Store;

/// The letters to support, oldest first, as `./serve --letters` prints them. Nothing in them can steer a terminal.
std::string ListLetters(Store& store);

/// A player's words, broken into short lines and indented, so that none can pass for one of ours.
std::string Quoted(std::string_view words);

} // namespace server
