#pragma once

#include "engine/Engine.h"
#include "game/packages/Folders.h"

namespace game {

/// An engine that sees what a player's device holds: none of the plain folders that become packages.
class ShippedContent {
    engine::Engine mEngine{{.contentFolders = ContentFolders(), .packedFolders = PackedFolders()}};
};

} // namespace game
