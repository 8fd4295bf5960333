#pragma once

#include <string>
#include <vector>

namespace server {

/// The addresses by which other machines of this network may reach us, the likeliest first.
std::vector<std::string> HomeAddresses();

} // namespace server
