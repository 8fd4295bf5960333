#pragma once

#include "app/Folders.h"
#include "engine/Engine.h"

namespace game {

/// An engine that sees what a player's device holds: none of the plain folders that become packages.
class ShippedContent {
    engine::Engine mEngine{{.contentFolders = app::ContentFolders(), .packedFolders = app::PackedFolders()}};
};

} // namespace game
