#pragma once

#include "app/Folders.h"
#include "engine/Engine.h"
#include "game/packages/Package.h"
#include "game/packages/PackageList.h"

namespace game {

/// An engine that sees what a player's device holds: made and built-in content, but no plain folder of tables.
class ShippedContent {
public:
    ShippedContent() { Assets::Get().Mount(*Package::OpenFolders(app::ContentFolders(), kBuiltInFolder)); }

private:
    Engine mEngine{{.contentFolders = {app::ContentFolders().front()}}};
};

} // namespace game
