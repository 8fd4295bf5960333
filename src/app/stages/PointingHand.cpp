#include "app/stages/PointingHand.h"

#include "app/stages/RoundScreen.h"
#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace app {
namespace {

constexpr int kTicksBeforeFirstMove = 15;
constexpr int kTicksBeforeLaterMoves = 150;

} // namespace

DESCRIBE(PointingHand) {
    FIELD(mHand);
}

void PointingHand::Guide(Round* round) {
    mRound = Ref<Round>(round);
    mTicksWaited = 0;
    mHand->SetActive(false);
}

void PointingHand::Update() {
    if (!mRound || !mRound->AwaitsMove()) return Guide(mRound.Get());
    const bool isFirstMove = mRound->Board().CurrentTurnCount() == 0;
    if (++mTicksWaited == (isFirstMove ? kTicksBeforeFirstMove : kTicksBeforeLaterMoves)) Point();
}

void PointingHand::Point() {
    const std::vector<PuzzleMove> moves = mRound->Board().ListMoves();
    const auto best = std::ranges::max_element(moves, {}, [this](const PuzzleMove& move) {
        return std::pair(mRound->CurrentScore().TryGoalCollectable(*move.tapped) != nullptr, move.tiles.size());
    });
    if (best == moves.end()) return;

    // It comes from the lower right, and shall hide nothing of the group.
    const PuzzleTileGrid& grid = mRound->Board().Grid();
    const Ref<Tile> corner = std::ranges::max(best->tiles, {}, [&grid](Ref<Tile> tile) {
        const Vec2 place = tile->GetPosition();
        return std::pair(grid.IsInPlay(place), place.x - place.y);
    });
    Object().SetWorldPosition(FromBoardToScreen(corner->GetPosition()));
    mHand->SetActive(true);
}

} // namespace app
