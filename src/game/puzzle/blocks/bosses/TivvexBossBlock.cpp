#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "game/frame/Collections.h"
#include "game/puzzle/blocks/bosses/BossBlock.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/Placement.h"
#include "game/puzzle/board/specials/SpecialBlock.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/DarkScreenGuard.h"

#include <numbers>

namespace game {
namespace {

/// For the blocks that outlast the landing to reach the cells that the hare has left.
constexpr float kSecondsToMakeWay = 0.5f;

/// Draws a piece above the dark for as long as this lives.
class Spotlight {
public:
    explicit Spotlight(Tile& tile) : mTile(tile) { tile.SetHighlight(true); }
    Spotlight(const Spotlight&) = delete;
    Spotlight& operator=(const Spotlight&) = delete;
    ~Spotlight() {
        if (!IsBlockDestroyed(mTile)) mTile->SetHighlight(false);
    }

private:
    Ref<Tile> mTile;
};

/// The share of the full arc that a leap gets: 1 along a row, 0 along a column.
float GetJumpFactor(Vec2 way) {
    return std::atan2(std::abs(way.x), std::abs(way.y)) / (std::numbers::pi_v<float> / 2);
}

} // namespace

/// The hare: it leaps onto a block of the family that its row's `refID` names, and flattens all that it lands on.
/// Only its figure flies; the piece changes its cell when that comes down.
class TivvexBossBlock final : public BossBlock {
    COMPONENT(TivvexBossBlock, BossBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        mIsPlayingAttackEnd = false;
        mIsInTheAir = false;
        KillTweens(Figure());
        Figure().SetPosition({});
        BossBlock::Create(board, birth);
    }

    int CalcExplodeDamage(Hit hit) override { return mIsInTheAir ? 0 : BossBlock::CalcExplodeDamage(hit); }
    int CheckNextTransition(int step) const override { return mIsInTheAir ? step : 0; }

private:
    void OnAttack() override { Act(MoveAttackRoutine()); }

    void OnLevelWasRearranged(Mover mover) override {
        BossBlock::OnLevelWasRearranged(mover);
        if (mover != Mover::Player || !IsAvailable() || HasAttackedInThisTurn()) return;
        if (std::exchange(mIsPlayingAttackEnd, false)) PlayAnimation(BlockAnimType::Idle);
    }

    TileList CollectTargetTiles() const {
        TileList targets = Board().Grid().GetAvailableCenterTiles();
        std::erase_if(targets, [this](Ref<Tile> tile) {
            return tile->BaseID() != RefID() || !IsUnclaimed(*tile) || tile->IsExistUpperTile();
        });
        return targets;
    }

    /// The target's cell if the hare fits there, or else any around it where it does.
    std::optional<Cell> FindLanding(Vec2 targetPosition) const {
        const PuzzleTileGrid& grid = Board().Grid();
        const Vec2 wanted = grid.GetTilePos(grid.NearestCell(targetPosition));
        const Cell cell = grid.NearestCell(GetAvailableTileGridPosition(*this, wanted));
        return FitsIn(cell) ? std::optional(cell) : std::nullopt;
    }

    bool FitsIn(Cell cell) const {
        const int phase = Board().CurrentLevel().GetPhaseStepId(cell.x, cell.y);
        return phase == Board().GetCurrentPhaseNum() && IsAvailableTileCoord(*this, cell);
    }

    Routine MoveAttackRoutine() {
        const Ref<Tile> target = GetRandomItem(CollectTargetTiles(), Board().Dice());
        std::optional<Cell> landing = target ? FindLanding(target->GetPosition()) : std::nullopt;
        if (!landing) co_return;

        const DarkScreenGuard dark(Board());
        Board().DrawDarkScreen(true);
        const Spotlight onHare(*this);
        const Spotlight onTarget(*target);
        mIsPlayingAttackEnd = false;
        SetAnimatorTrigger("Attack"); // Not by `PlayAnimation`: the attack's effect belongs to the landing.
        co_await Seconds(mAttackReadySec);

        // The target was chosen while the blocks were still rising.
        if (GetAvailableTile(target)) landing = FindLanding(target->GetPosition());
        if (landing) co_await Fly(*landing);
        // A hasty player's move may have let another piece take the place.
        if (landing && FitsIn(*landing)) {
            Land(*landing, target);
        } else {
            if (landing) co_await Fly(GetCell());
            PlayAnimation(BlockAnimType::Idle);
        }
    }

    Routine Fly(Cell cell) {
        const PuzzleTileGrid& grid = Board().Grid();
        const Vec2 to = GetPosition() + grid.GetTilePos(cell) - grid.GetTilePos(GetCell());
        const Vec2 way = to - Figure().WorldPosition();
        SetAnimatorTrigger("Leap");
        mIsInTheAir = true;
        co_await TweenJump(Figure(), to, mJumpPower * GetJumpFactor(way), way.Length() / mMoveSpeed, Space::World)
            .With(mMoveCurve);
        mIsInTheAir = false;
    }

    void Land(Cell cell, Ref<Tile> target) {
        PuzzleTileGrid& grid = Board().Grid();
        if (GetAvailableTile(target)) Flatten(target);
        const Cell size = GetSize(TileData());
        for (const Ref<Tile> tile : grid.GetAvailableCenterTiles()) {
            if (!tile || !IsDestroyType(*tile)) continue;
            const auto [x, y] = grid.NearestCell(tile->GetPosition());
            if (x >= cell.x && x < cell.x + size.x && y >= cell.y && y < cell.y + size.y) Flatten(tile);
        }
        Figure().SetPosition({});
        grid.MoveFirmPiece(*this, cell, kSecondsToMakeWay).Kill(Completion::Run);

        mIsPlayingAttackEnd = true;
        PlayAnimation(BlockAnimType::AttackEnd);
        PlayEffect(TileData().attackFX);
    }

    /// What no blow breaks is only pushed aside: the goals may need every balloon.
    bool IsDestroyType(Tile& tile) const {
        if (!tile.HasFlag(TileFlags::Destructable)) return false;
        if (AsColorBlock(&tile)) return Board().CurrentLevel().IsAvailableColor(GetBlockColor(tile));
        return dynamic_cast<SpecialBlock*>(&tile) || (dynamic_cast<ObstacleBlock*>(&tile) && tile.IsMoveable());
    }

    /// A bomb doesn't go off, and so shows no blast.
    void Flatten(Ref<Tile> tile) {
        if (!IsAvailableSpecialBlock(tile)) tile->ShowExplosionFx();
        Board().DestroyTile(tile, Scoring::Unscored);
    }

    float mJumpPower = 0.2f; ///< The height of a leap along a row, in world units.
    float mMoveSpeed = 0.5f; ///< In world units a second.
    Curve mMoveCurve = Ease::Linear;
    float mAttackReadySec = 1;

    bool mIsPlayingAttackEnd = false;
    bool mIsInTheAir = false;
};

DESCRIBE(TivvexBossBlock) {
    FIELD(mJumpPower);
    FIELD(mMoveSpeed);
    FIELD(mMoveCurve);
    FIELD(mAttackReadySec);
}

} // namespace game
