#pragma once

#include "server/Call.h"

namespace server {

/// Whether the caller may bear this name: it fits for others to read, and nobody else has it.
bool IsNameAvailable(Call& call, std::string_view name);

/// Others can see it, and don't take it for a space. So are all signs in names of players and guilds, but for " ".
bool IsSeenInNames(char32_t codePoint);
bool HoldsForbiddenWord(const Catalogue& catalogue, std::string_view name);

} // namespace server
