#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

/// The duck. It hides under an obstacle of the family that its row's `refID` names, and is collected when that one
/// bursts. `MoveBlockCollector` tells it when and where to hop.
class MoveCollectBlock final : public ObstacleBlock {
    COMPONENT(MoveCollectBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        mCollectCompleted = false;
        mHopper->SetPosition({});
        ObstacleBlock::Create(board, birth);
        board.Events().Add<LevelLayerLoadedEvent, &MoveCollectBlock::OnLayerWasLoaded>(*this);
    }

    bool IsCollectCompleted() const override { return mCollectCompleted; }
    bool ExplodeDamage(Hit) override { return mCollectCompleted; }

    void OnUncovered() override {
        if (!std::exchange(mCollectCompleted, true)) PlayAnimation(BlockAnimType::Kill);
    }

    bool MoveObstacleInside(Tile& tile) override {
        PuzzleTileGrid& grid = Board().Grid();
        auto* obstacle = dynamic_cast<ObstacleBlock*>(&tile);
        const Cell cell = tile.GetCell();
        if (mCollectCompleted || !obstacle || tile.BaseID() != RefID() || grid.FindLyingIn(LayerType(), cell))
            return false;

        if (ObstacleBlock* former = ObstacleOn(TileLayer::Upper)) former->OnMoveCollectInside(false);
        const Vec2 from = mHopper->WorldPosition();
        grid.SetTile(*this, cell, Coord::Update);
        SetPosition(grid.GetTilePos(cell), Coord::Keep);
        HideIn(*obstacle);

        KillTweens(*mHopper);
        mHopper->SetWorldPosition(from);
        TweenJump(*mHopper, {}, kHopHeight, kHopSeconds);
        PlayEffect(kHopFx);
        return true;
    }

    void OnNotifyExplodeLayerTile(TileLayer layer) override {
        const ObstacleBlock* cover = ObstacleOn(layer);
        if (cover && cover->BaseID() == RefID()) SyncTransitionAnimation(*cover);
    }

    // So that it can sit between the back and the front of its basket.
    int GetLayerSortingOrder() const override { return game::GetLayerSortingOrder(TileLayer::Upper); }

private:
    static constexpr int kHopFx = 119818;
    static constexpr float kHopHeight = 70; ///< In the template's units.
    static constexpr float kHopSeconds = 0.4f;

    ObstacleBlock* ObstacleOn(TileLayer layer) const {
        return dynamic_cast<ObstacleBlock*>(Board().Grid().FindLyingIn(layer, GetCell()));
    }

    void OnLayerWasLoaded() {
        if (ObstacleBlock* cover = ObstacleOn(TileLayer::Upper)) HideIn(*cover);
    }

    void HideIn(ObstacleBlock& cover) {
        cover.OnMoveCollectInside(true);
        SyncTransitionAnimation(cover);
    }

    /// Takes the first of its own steps that has the same look as the cover.
    void SyncTransitionAnimation(const ObstacleBlock& cover) {
        if (mCollectCompleted) return;
        const int found = GetIndexOf(TileData().transitionAnimStep, cover.GetCurrentAinmStep());
        if (found >= 0) SetCurrentTransStep(found + 1);
        SetTransitionAnimation(CurrentTransStep(), Fx::Shown);
    }

    Link<SceneObject> mHopper; ///< Its picture hangs from it, and follows on an arc when the piece jumps.
    bool mCollectCompleted = false;
};

DESCRIBE(MoveCollectBlock) {
    FIELD(mHopper);
}

} // namespace game
