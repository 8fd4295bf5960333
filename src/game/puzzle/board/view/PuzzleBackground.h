#pragma once

#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprite.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// A chequered floor in the shape of a level, with a rim that follows its holes, in one mesh around this object.
/// For boards that stand free: ours hang in a `BoardFrame`, and use none.
class PuzzleBackground final : public MeshRenderer {
    COMPONENT(PuzzleBackground, MeshRenderer);

public:
    void OnLoadedLevel(const Level& level);
    void OnClosedLevel() { GetMesh().Edit().clear(); }

private:
    Asset<Sprite> mTileset; ///< Four by four tiles, laid out like art/stage/simple_1.svg.
};

} // namespace game
