/*
 * Keeps the number and the look of a large obstacle in step with its hits: the base class works
 * out the damage, then this one advances the picture and rewrites the number.
 */
#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"

namespace game {

/// The machine: a large piece whose number tells the hits that it still needs. Only its shield takes them. Its steps
/// are mere looks, and each hit doubles the step's number.
class VendingBlock final : public ObstacleBlock {
    COMPONENT(VendingBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        ObstacleBlock::Create(board, birth);
        // One more than the shield, since the machine still needs a hit at shield 0: a shield of 4
        // shows 5.
        if (ShieldText()) ShieldText()->InitShield(*this, CurrentShield() + 1);
    }

    int GetTransitionRemainStep() const override { return 0; }
    int CheckNextTransition(int) const override { return 0; }

    int CalcExplodeDamage(Hit hit) override {
        const int left = ObstacleBlock::CalcExplodeDamage(hit);
        if (left > 0) return left;
        // Doubles the step up to the row's limit: with a transitionStep of 5 it goes 1, 2, 4, 5.
        // The current step must be at least 1, or the clamp's bounds would cross.
        SetCurrentTransStep(std::clamp(TileData().transitionStep, 1, 2 * CurrentTransStep()));
        SetTransitionAnimation(CurrentTransStep(), Fx::Shown);
        if (ShieldText()) ShieldText()->UpdateShield(CurrentShield() + 1);
        return left;
    }

    void ExplodeLocked() override {
        // Tested before the base call, so that a piece that is locked already gets no second set
        // of sights.
        if (!HasFlag(TileFlags::ExplodeLocked)) AimAtCorners();
        ObstacleBlock::ExplodeLocked();
    }

private:
    void AimAtCorners() {
        const Cell size = GetSize(TileData());
        // At cell (3, 4) with a size of 2 by 2 these are (3, 4), (4, 4), (3, 5) and (4, 5).
        for (const Cell corner : {Cell{0, 0}, {size.x - 1, 0}, {0, size.y - 1}, {size.x - 1, size.y - 1}}) {
            const Vec2 place = Board().Grid().GetTilePos({GetCell().x + corner.x, GetCell().y + corner.y});
            SceneObject* sights =
                Board().PlayTileEffect(FxPools::BlockExplosionLocked, {.position = place, .autoKill = false});
            if (sights) AttachMatchEffect(*sights);
        }
    }
};

DESCRIBE(VendingBlock) {}

} // namespace game
