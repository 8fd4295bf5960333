/*
 * Gives an obstacle its steps of breaking. Damage comes in through CalcExplodeDamage, whose base
 * version uses up the shield and then calls MoveNextTransition here to advance the step and its
 * look. What the steps could not absorb goes back to the caller. The step starts at 1, and the
 * row's transitionStep is the last one that damage can reach.
 */
#include "game/puzzle/board/tiles/ObstacleBlock.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/StageDamageText.h"

namespace game {

DESCRIBE(ObstacleBlock) {}

void ObstacleBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    SetGroupID(birth.group);
    mTransStep = 1;
    Tile::Create(board, birth);
    // Hidden, so that a new piece starts in its first look without the effect of a break.
    SetTransitionAnimation(1, Fx::Hidden);
}

void ObstacleBlock::DoDestroy(Exit exit, Scoring scoring) {
    PuzzleTileGrid& grid = Board().Grid();
    // Only an explosion of an upper piece uncovers the center piece beneath it; other exits leave
    // that one untold.
    if (exit == Exit::Explosion && LayerType() == TileLayer::Upper) {
        if (Tile* beneath = grid.FindLyingIn(TileLayer::Center, GetCell())) beneath->OnUncovered();
    }
    grid.RemoveGroupTileList(*this);
    ReportDestroyed();
    Tile::DoDestroy(exit, scoring);
}

void ObstacleBlock::OnEndPhase(int phaseNum) {
    // Only a fixed piece whose cell belongs to the phase that ended goes on from here.
    if (IsMoveable() || Board().CurrentLevel().GetPhaseStepID(GetCoord()) != phaseNum) return;
    if (IsGroupTile()) return Board().Grid().RemoveGroupTileMember(*this);
    ShowExplosionFx(); // Its row still shows above the clouds.
    Object().SetActive(false);
}

// A large obstacle stands in the middle of its cells.
void ObstacleBlock::SetPosition(Vec2 position, Coord coord) {
    const Cell size = GetSize(TileData());
    // One cell gives no shift. A piece of 2 by 3 cells moves by one radius along x and by minus
    // two along y.
    const Vec2 offset{static_cast<float>(size.x - 1), static_cast<float>(1 - size.y)};
    Tile::SetPosition(position + offset * kTileRadius, coord);
}

TileList ObstacleBlock::Explode(Cause cause) {
    // Called for its note of the turn, which IsTurnExploded reads. The piece reaches only itself.
    Tile::Explode(cause);
    return {this};
}

int ObstacleBlock::CalcExplodeDamage(Hit hit) {
    const int left = Tile::CalcExplodeDamage(hit);
    if (left < 1) NotifyExplodeLayer();
    // A remainder means that the hit went past the last step, and that final blow counts as one.
    // With 2 steps, standing at 1 and without a shield, a hit of 3 takes one step and leaves 2, so
    // 3 + 1 - 2 = 2 is sent.
    UIEvent::SendStageDstory(left >= 1 ? hit.count + 1 - left : hit.count, GetPosition());
    return left;
}

// Changes nothing, so CheckExplodeDamage can use it to look ahead. At step 1 of 3, a request for 5
// gives 2, and one for 0 counts as 1.
int ObstacleBlock::CheckNextTransition(int step) const {
    return std::min(std::max(step, 1), std::max(0, TileData().transitionStep - mTransStep));
}

int ObstacleBlock::MoveNextTransition(int step) {
    const int taken = IsFinalTransition() ? 0 : ObstacleBlock::CheckNextTransition(step);
    mTransStep += taken;
    // Several steps taken at once show only the last look and its effect.
    if (taken > 0) SetTransitionAnimation(mTransStep, Fx::Shown);
    return taken;
}

int ObstacleBlock::GetCurrentAinmStep() const {
    return GetTransitionAnimStep(TileData(), mTransStep);
}

void ObstacleBlock::SetTransitionAnimation(int step, Fx fx) {
    const int look = GetTransitionAnimStep(TileData(), step);
    // A step without a look in the row plays no effect either.
    if (look < 1) return;
    if (Animator* animator = GetAnimator()) {
        animator->SetInteger("TransitionStep", look);
        if (fx == Fx::Hidden) animator->Play(fmt::format("step{}", look), 1);
    }
    if (fx == Fx::Shown) PlayEffect(GetTransitionFX(TileData(), step));
}

void ObstacleBlock::NotifyExplodeLayer() {
    for (const Ref<Tile> other : Board().Grid().GetAllLayerTiles(GetCell())) {
        if (other && other != this) other->OnNotifyExplodeLayerTile(LayerType());
    }
}

void ObstacleBlock::OnMoveCollectInside(bool isInside) {
    if (Animator* animator = GetAnimator()) animator->SetBool("CollectInside", isInside);
}

} // namespace game
