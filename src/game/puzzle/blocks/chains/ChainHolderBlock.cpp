/*
 * Lays a chain of separate pictures over a straight run of cells and takes it down when one
 * particular obstacle is destroyed. Create reads the run and the anchor's cell from the level
 * record, builds the pieces and the collider, and leaves the anchor to be looked up once the layer
 * has loaded. When that anchor is reported destroyed, a routine frees the way, lets the pieces
 * drop and then destroys the block. The list of pieces joins the two halves: what the building
 * hangs is what the fall moves.
 */
#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/render/SpriteRenderer.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {
namespace {

// In the template's units.
constexpr float kCell = 110.5f;
constexpr float kThickness = 0.96f * kCell;
constexpr float kGravity = 9.81f * 850;

constexpr int kLinksKeptReady = 16;
constexpr int kLinkOrder = 9;
constexpr int kFallingOrder = 81;
constexpr float kFallSeconds = 1.5f;
constexpr int kFallSound = 21411;

/// Only the picture falls: a solid link would drive the blocks down before it.
void LetFall(SceneObject& piece) {
    Random& chance = Chance::Get().Looks();
    const float gravity = kGravity * chance.Range(0.25f, 0.55f);
    const float spin = chance.Range(45.0f, 360.0f);
    const Vec2 toss{chance.Range(-70.0f, 70.0f), chance.Range(100.0f, 260.0f)};
    // The place is worked out from the start and the elapsed seconds, so uneven frames add up to
    // no error. With a factor of 0.4 the gravity is about 3335, which makes 3752 units down after
    // 1.5 seconds, against at most 390 up from the toss.
    const auto show = [&piece, from = piece.Position(), gravity, spin, toss](float seconds) {
        piece.SetPosition(from + toss * seconds - Vec2{0, gravity * seconds * seconds / 2});
        piece.SetRotation(spin * seconds);
    };
    // The value runs from 0 to kFallSeconds in just that time, and linearly, so it is the elapsed
    // time itself. Another easing would bend the fall.
    TweenValue(piece, 0.0f, kFallSeconds, kFallSeconds, show).With(Ease::Linear);
}

} // namespace

/// A chain along a row or column. It bars the blocks until the obstacle that it hangs on has gone, and then falls.
class ChainHolderBlock final : public ObstacleBlock {
    COMPONENT(ChainHolderBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        const Level& level = board.CurrentLevel();
        const auto* record =
            dynamic_cast<const ChainHolderTile*>(level.GetTile(birth.layer, birth.cell.x, birth.cell.y));
        const Cell start = record ? board.Grid().CellOf(record->startAnchor) : birth.cell;
        const Cell end = record ? board.Grid().CellOf(record->endAnchor) : birth.cell;
        // The record may name its ends in either order. Anchors at (5,2) and (2,2) give mFirst
        // (2,2) and mLast (5,2), and the range tests and the length rely on that order.
        mFirst = {std::min(start.x, end.x), std::min(start.y, end.y)};
        mLast = {std::max(start.x, end.x), std::max(start.y, end.y)};
        mAnchorCell = record ? level.GetCoordToXY(record->linkAnchor) : std::nullopt;
        ObstacleBlock::Create(board, birth);
        ConnecteChains();
        // The lookup waits for the event, so it doesn't matter which of the two blocks is created
        // first.
        board.Events().Add<LevelLayerLoadedEvent, &ChainHolderBlock::LinkAnchorTile>(*this);
    }

    bool IsLarge() const override { return true; }
    bool Covers(Cell cell) const override { return IsWithin(cell, 0); }
    // The margin adds the neighbours, diagonal ones too: a chain from (2,2) to (5,2) refuses x
    // from 1 to 6 and y from 1 to 3.
    bool IsApproveConcrete(Cell cell) const override { return !IsWithin(cell, 1); }
    void SetBoosterHighlight(bool) override {}

private:
    bool IsWithin(Cell cell, int margin) const {
        return cell.x >= mFirst.x - margin && cell.x <= mLast.x + margin && cell.y >= mFirst.y - margin &&
               cell.y <= mLast.y + margin;
    }

    bool IsUpright() const {
        return TileData().dirType == BlockAnchor::Top || TileData().dirType == BlockAnchor::Bottom;
    }

    // The plate stands at the end that is further from the anchor.
    void ConnecteChains() {
        const auto along = [this](Cell cell) { return IsUpright() ? cell.y : cell.x; };
        // Counts steps, not cells: four cells make a length of 3, and a single cell makes 0.
        const int length = along(mLast) - along(mFirst);
        const Vec2 step = IsUpright() ? Vec2{0, -kCell} : Vec2{kCell, 0};
        const Vec2 span = step * static_cast<float>(length);
        // Doubling the anchor's place spares halving an odd sum. For a run from 2 to 5 an anchor
        // at 3 gives 6 < 7, so the plate goes to the far end. A tie, or no anchor, leaves it at
        // mFirst.
        const bool isReversed = mAnchorCell && 2 * along(*mAnchorCell) < along(mFirst) + along(mLast);

        mPieces.clear();
        SetPosition(Board().Grid().GetTilePos(mFirst), Coord::Keep);
        SetSorting(GetLayerSortingOrder());
        // An upright span has a negative y, so subtracting it lengthens the box. The block sits in
        // the middle of its first cell, hence the offset by half the span.
        mBox->SetSize({kThickness + span.x, kThickness - span.y});
        mBox->SetOffset(span / 2);
        Hang(*mHeadNode, isReversed ? span : Vec2{});
        Hang(*mTailNode, isReversed ? Vec2{} : span);
        mEye->SetRotation((IsUpright() ? -90.0f : 0.0f) + (isReversed ? 180.0f : 0.0f));
        // The head and the tail fill both ends, so a length of 3 needs two links, and a length of
        // 0 or 1 needs none.
        for (int i = 1; i < length; ++i) AddLink(step * static_cast<float>(i));
    }

    void Hang(SceneObject& piece, Vec2 place) {
        piece.SetPosition(place);
        piece.SetRotation(0);
        mPieces.emplace_back(piece);
    }

    // A link is borrowed, and so goes back to its pool when the chain leaves.
    void AddLink(Vec2 place) {
        const std::string_view resource = IsUpright() ? "blast_obstacle_chain_h" : "blast_obstacle_chain_w";
        TilePools& pools = Board().Grid().GetTilePools();
        pools.AddPool(kLinksKeptReady, resource);
        SceneObject* link = pools.GetPoolOrAddObject(resource);
        if (!link) return;
        link->SetParent(&Object(), Placement::Reset);
        link->Get<SpriteRenderer>().SetOrder(GetLayerSortingOrder() + kLinkOrder);
        Hang(*link, place);
    }

    void LinkAnchorTile() {
        Tile* anchor = mAnchorCell ? Board().Grid().FindLyingIn(TileLayer::Center, *mAnchorCell) : nullptr;
        // If the cell holds no obstacle, this stays null and the chain doesn't listen for
        // destroyed tiles.
        mLinkAnchor = dynamic_cast<ObstacleBlock*>(anchor);
        if (mLinkAnchor) Board().Events().Add<DestroyTileEvent, &ChainHolderBlock::OnDestroyTileEvent>(*this);
    }

    void OnDestroyTileEvent(Ref<Tile> tile) {
        if (tile == mLinkAnchor && IsAvailable()) StartRoutine(DeconnectChains());
    }

    Routine DeconnectChains() {
        // The blocks behind it haven't begun to rise yet, and what they bring may still win the stage.
        const ConditionHold acting = Board().Conditions().HoldARC(PBCondiType::Acting);
        AddFlag(TileFlags::Exploding);
        SetEnableCollider(false);
        SoundManager::PlaySound(kFallSound);
        SetSorting(kFallingOrder);
        for (const Ref<SceneObject> piece : mPieces) {
            if (auto* link = piece->Find<SpriteRenderer>()) link->SetOrder(kFallingOrder);
            LetFall(*piece);
        }
        // The hold above lives as long as this routine, so it also spans this wait, which lasts
        // just as long as the fall.
        co_await Seconds(kFallSeconds);
        Destroy(Exit::Explosion, Scoring::Unscored);
    }

    Link<BoxCollider> mBox;
    Link<SceneObject> mHeadNode; ///< The plate.
    Link<SceneObject> mEye;      ///< The link in the plate.
    Link<SceneObject> mTailNode; ///< The link at the other end.

    Cell mFirst; ///< Its left or upper end.
    Cell mLast;
    std::optional<Cell> mAnchorCell;
    Ref<Tile> mLinkAnchor;
    std::vector<Ref<SceneObject>> mPieces;
};

DESCRIBE(ChainHolderBlock) {
    FIELD(mBox);
    FIELD(mHeadNode);
    FIELD(mEye);
    FIELD(mTailNode);
}

} // namespace game
