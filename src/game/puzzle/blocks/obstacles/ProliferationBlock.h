#pragma once

#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// Goo. It only knows what it could grow over; ProliferationSpawner.cpp lets it grow, and keeps its goal.
class ProliferationBlock final : public ObstacleBlock {
    COMPONENT(ProliferationBlock, ObstacleBlock);

public:
    /// The pieces beside it that it may take over.
    TileList ProliferationNeighborTiles() const;
    /// Lets new goo creep from that place in the world over a picture of the piece that it has replaced.
    void CreepFrom(Vec2 origin, const BlockData& meal);

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    /// Broken goo counts for nothing: its goal is that none is left.
    void UpdateGameState() override {}

private:
    Link<SceneObject> mBlob;
    Link<SpriteRenderer> mMeal;
};

} // namespace game
