#pragma once

#include "server/Call.h"

namespace server {

/// Whether the caller may bear this name: it fits for others to read, and nobody else has it.
bool IsNameAvailable(Call& call, std::string_view name);

} // namespace server
