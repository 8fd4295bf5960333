#include "engine/core/Describe.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactListener.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Layers.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// The balloon. It rides up with the blocks, and is collected when it touches a goal post.
class GoalCollectBlock final : public ObstacleBlock, public ContactListener {
    COMPONENT(GoalCollectBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        mCollisionGoalPost = nullptr;
        ObstacleBlock::Create(board, birth);
    }

    void OnContactBegan(Collider&, Collider& other) override {
        if (IsDestroyed() || other.Object().Tag() != kGoalPostTag) return;
        mCollisionGoalPost = other.Object();
        Collect();
    }

    void OnContinueGame() override { Collect(); }

private:
    static constexpr int kDeliveryFx = 119920;

    void Collect() {
        PuzzleBoard& board = Board();
        if (!mCollisionGoalPost || board.IsStageEnd()) return;
        board.PlayTileEffect(kDeliveryFx, {.position = mCollisionGoalPost->WorldPosition()});
        mCollisionGoalPost = nullptr;
        board.ExplodeTileNonRecursive(this, Scoring::Scored, Fx::Shown);
    }

    Ref<SceneObject> mCollisionGoalPost; ///< A post that it reached too late counts if the player goes on.
};

DESCRIBE(GoalCollectBlock) {}

} // namespace game
