#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

#include <vector>

namespace game {

/// Where the running program lies.
Path ProgramFolder();
/// What tools/content has made, and over it content/ itself, so that an edited template needs no build.
/// Both lie in data/ beside the program; in a checkout they are links.
std::vector<Path> ContentFolders();
/// For tools and tests: the checkout that those links lead into.
Path ProjectFolder();
/// What of the content a player's device holds only in zip packages.
std::vector<std::string> PackedFolders();
/// Where a person's settings and progress are kept.
Path PlayerFolder();

} // namespace game
