#pragma once

#include "engine/core/Files.h"

namespace content {

/// Makes one zip file in `output` for each package of game/packages/PackageList.h that has files: from `sources`,
/// or from `made` where another step makes that folder. The same files always give the same bytes.
void BuildPackages(const engine::Path& sources, const engine::Path& made, const engine::Path& output);

/// The manifest of the videos that ship with the game, but for the opening: that is played only from where it ships,
/// and browsers would fetch it in vain.
void BuildVideoManifest(const engine::Path& output);

} // namespace content
