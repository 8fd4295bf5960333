/*
 * Pairs a bomb with a movable obstacle or a colour block and sets the bomb off. The static
 * `IsMatching` tests accept the two tiles in either order. `DoResolve` then looks the bomb up
 * again in `mTileA` and `mTileB` and hands it to the board, so it relies on the pair having passed
 * `IsMatching`.
 */
#include "game/puzzle/board/spare/SpareCombos.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/specials/RainbowBomb.h"
#include "game/puzzle/board/specials/SpecialBomb.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {
namespace {

bool HasMoveableObstacle(Tile& a, Tile& b) {
    const ObstacleBlock* obstacle = EitherAs<ObstacleBlock>(a, b);
    // The null test comes first, so a pair without an obstacle simply doesn't match.
    return obstacle && obstacle->IsMoveable();
}

} // namespace

bool RainbowBombWithObstacleCombo::IsMatching(Tile& a, Tile& b) {
    return EitherAs<RainbowBomb>(a, b) && HasMoveableObstacle(a, b);
}

void RainbowBombWithObstacleCombo::DoResolve(PuzzleBoard& board) {
    RainbowBomb& rainbow = *EitherAs<RainbowBomb>(*mTileA, *mTileB);
    // A match block set earlier would otherwise still be in place when the board explodes the
    // rainbow.
    rainbow.SetMatchBlock(nullptr);
    board.ExplodeGeneratedTiles({rainbow});
}

bool SpecialBombWithColorCombo::IsMatching(Tile& a, Tile& b) {
    return EitherAs<SpecialBomb>(a, b) && EitherAs<ColorBlock>(a, b);
}

void SpecialBombWithColorCombo::DoResolve(PuzzleBoard& board) {
    SpecialBomb& bomb = *EitherAs<SpecialBomb>(*mTileA, *mTileB);
    // The colour block's cell goes first, the bomb's own second.
    board.ExplodeGeneratedSpecialCombo({bomb}, {EitherAs<ColorBlock>(*mTileA, *mTileB)->GetCoord(), bomb.GetCoord()});
}

bool SpecialBombWithObstacleCombo::IsMatching(Tile& a, Tile& b) {
    return EitherAs<SpecialBomb>(a, b) && HasMoveableObstacle(a, b);
}

void SpecialBombWithObstacleCombo::DoResolve(PuzzleBoard& board) {
    board.ExplodeGeneratedTiles({EitherAs<SpecialBomb>(*mTileA, *mTileB)});
}

} // namespace game
