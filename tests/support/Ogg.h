#pragma once

#include <string>

/// The same Ogg file with the right checksum in each page. A page with a wrong one is passed over, so that damage in it
/// would never be read.
std::string WithChecksums(std::string file);
