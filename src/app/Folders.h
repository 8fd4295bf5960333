#pragma once

#include "engine/core/Files.h"

#include <vector>

namespace app {

/// The checkout that this program was built from.
engine::Path ProjectFolder();
/// What tools/content has made, and over it content/ itself, so that an edited template needs no build.
std::vector<engine::Path> ContentFolders();
/// What of those a player's device holds only in zip packages.
std::vector<std::string> PackedFolders();
/// Where a person's settings and progress are kept.
engine::Path PlayerFolder();

} // namespace app
