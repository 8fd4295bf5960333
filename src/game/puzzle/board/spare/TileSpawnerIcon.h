#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

struct AssignmentLevelSpawner;

/// Shows which block a spawner brings: a small copy of the block's template that takes no part in play.
class TileSpawnerIcon final : public Component {
    COMPONENT(TileSpawnerIcon, Component);

public:
    /// Shows this block in place of the last one; nothing for a block without a row or a template.
    void Initialize(int blockID);

private:
    Link<SceneObject> mIconAnchor; ///< The copy hangs from it.
};

/// Puts an icon over each open cell of the spawner, until the level closes.
/// The board shows none by itself: its blocks come in behind the clouds.
void CreateIconObjects(const PuzzleBoard& board, const AssignmentLevelSpawner& spawner);

} // namespace game
