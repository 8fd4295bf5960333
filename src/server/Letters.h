#pragma once

#include <string>

namespace server {

class Store;

/// The letters to support, oldest first, as `./serve --letters` prints them. Nothing in them can steer a terminal.
std::string ListLetters(Store& store);

} // namespace server
