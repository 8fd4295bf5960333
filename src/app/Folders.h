#pragma once

#include "engine/core/Files.h"

#include <vector>

namespace app {

/// The checkout that this program was built from.
engine::Path ProjectFolder();
/// What tools/content has made, and over it content/ itself, so that an edited template needs no build.
std::vector<engine::Path> ContentFolders();
/// Where a person's settings and progress are kept.
engine::Path PlayerFolder();

} // namespace app
