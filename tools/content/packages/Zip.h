#pragma once

#include "engine/core/Files.h"

#include <map>

namespace content {

using engine::Path;

/// Files under the names that they get in a package.
using Entries = std::map<std::string, Path>;

/// The same files always give the same bytes.
engine::Result<> Zip(const Entries& entries, const Path& zip);

} // namespace content
