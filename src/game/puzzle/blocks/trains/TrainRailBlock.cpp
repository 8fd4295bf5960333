/*
 * Picks a rail piece's sprites and rotation from the level's data, not from the tiles around it,
 * so a rail can be laid before its neighbours.
 */
#include "engine/core/Describe.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/blocks/trains/RailShape.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// One cell of a rail. It lies on the floor, and turns to join its neighbours.
class TrainRailBlock final : public ObstacleBlock {
    COMPONENT(TrainRailBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        ObstacleBlock::Create(board, birth);
        // The spawner asks the same function for its outline, so the rail comes to lie just as it
        // was drawn.
        const RailShape shape = ShapeOfRail(board.CurrentLevel(), birth.group, birth.cell);
        mBed->SetSprite(shape.isBend ? "rail_bed_bend" : "rail_bed");
        mSteel->SetSprite(shape.isBend ? "rail_bend" : "rail");
        Object().SetRotation(shape.degrees);
    }

    // Asks for the spawn animation whatever `fx` says; only the base class gets that value.
    void PlaySpawn(Fx fx) override {
        PlayAnimation(BlockAnimType::Spawn);
        ObstacleBlock::PlaySpawn(fx);
    }

    bool IsListedInGroup() const override { return false; }

private:
    Link<SpriteRenderer> mBed;
    Link<SpriteRenderer> mSteel;
};

DESCRIBE(TrainRailBlock) {
    FIELD(mBed);
    FIELD(mSteel);
}

} // namespace game
