#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

/// A thin wall on the lower border of its cell (layer `Row`) or on the right one. Any hit breaks it, and it harms
/// nothing. Blocks rest against the collider of a row's wall; at a column's wall only the flow keeps them apart.
class PartitionBlock final : public Tile {
    COMPONENT(PartitionBlock, Tile);

public:
    bool IsPartition() const override { return true; }

    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        Tile::Create(board, birth);
        board.Grid().NoteFixedPiecesChanged();
    }

    void SetPosition(Vec2 position, Coord coord) override {
        const Vec2 border = LayerType() == TileLayer::Row ? Vec2{0, -kTileRadius} : Vec2{kTileRadius, 0};
        Tile::SetPosition(position + border, coord);
    }

    TileList Explode(Cause) override { return {this}; }
    Routine Explode(Cause cause, TileList* reached) override {
        *reached = Explode(cause);
        co_await NextFrame();
    }
    bool ExplodeDamage(Hit) override { return true; }
    int GetLayerSortingOrder() const override { return game::GetLayerSortingOrder(TileLayer::Center); }

    bool IsMoveable() const override { return false; }
    bool IsMatchable() const override { return false; }
    bool IsExistUpperTile() const override { return false; }
    Tile* GetExistUpperTile(Cover) const override { return nullptr; }
    void ExplodeLocked() override {}
    void ExplodeUnlocked() override {}
    void ExplodeNearTiles(TileList&) override {}
    void AttachMatchEffect(SceneObject&) override {}
    void ShowMatchingFx() override {}
    void PlaySpawn(Fx) override {}
    void SetDamageEffect(int) override {}
    void DamageEffectShow() override {}
};

DESCRIBE(PartitionBlock) {}

} // namespace game
