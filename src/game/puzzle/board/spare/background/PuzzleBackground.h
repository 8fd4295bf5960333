#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/spare/background/TileGrid.h"

#include <memory>

namespace game {

class TileGridMesh;
class Tileset;

/// A chequered floor in the shape of a board's level, with a rim that follows its holes. It is for boards that stand
/// free: ours hang in a `BoardFrame`, and use none. Add it to the board's object, and it goes when the board does.
class PuzzleBackground final : public Component {
    COMPONENT(PuzzleBackground, Component);

public:
    void Initialize(PuzzleBoard& board);
    /// Lays the floor of the board's level, in place of the last one. Nothing happens before `Initialize`.
    void OnLoadedLevel();
    void OnClosedLevel();

    /// Null while no level is loaded.
    TileGridMesh* GridMesh() const;

private:
    Ref<PuzzleBoard> mBoard;
    std::shared_ptr<const Tileset> mTileset;
    Ref<TileGridMesh> mGridMesh;
};

/// The background that has been added to the board, or null.
PuzzleBackground* CurrentBackground(const PuzzleBoard& board);
/// Every cell that is no hole is solid.
TileGrid FloorOf(const Level& level);

} // namespace game
