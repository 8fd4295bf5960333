/*
 * Shows a hand over a suggested tile when the player has waited a while. `Guide` picks the rounds
 * that get help, `Update` counts the ticks in which a move is awaited, and `Withdraw` resets both
 * count and hand when none is. The search runs once per wait, on the tick that reaches the
 * threshold.
 */
#include "app/stages/PointingHand.h"

#include "app/stages/RoundScreen.h"
#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/tables/rows/StageRows.h"

namespace app {
namespace {

constexpr int kGuidedStages = 5;
constexpr int kTicksBeforeFirstMove = 15;
constexpr int kTicksBeforeLaterMoves = 150;

} // namespace

DESCRIBE(PointingHand) {
    FIELD(mHand);
}

void PointingHand::Guide(Round& round) {
    const int stage = round.CurrentStage()->index - kFirstNormalStage;
    // Offsets 0 to 4 are guided; for others `mRound` stays empty, which keeps the hand hidden.
    mRound = Ref<Round>(stage >= 0 && stage < kGuidedStages ? &round : nullptr);
    Withdraw();
}

void PointingHand::Withdraw() {
    mTicksWaited = 0;
    mHand->SetActive(false);
}

void PointingHand::Update() {
    if (!mRound || !mRound->AwaitsMove()) return Withdraw();
    const bool isFirstStage = mRound->CurrentStage()->index == kFirstNormalStage;
    const bool isVeryFirstMove = isFirstStage && mRound->Board().CurrentTurnCount() == 0;
    // Tested for equality, so the count runs on and the hand keeps its place. If no tile is found
    // on that tick, the hand stays away until the next wait.
    if (++mTicksWaited != (isVeryFirstMove ? kTicksBeforeFirstMove : kTicksBeforeLaterMoves)) return;

    const Ref<Tile> tile = isFirstStage ? FindGoalGroup() : FindSpecialBlock();
    if (!tile) return;
    Object().SetWorldPosition(FromBoardToScreen(tile->GetPosition()));
    mHand->SetActive(true);
}

Ref<Tile> PointingHand::FindGoalGroup() const {
    const std::vector<PuzzleMove> moves = mRound->Board().ListMoves();
    const auto best = std::ranges::max_element(moves, {}, [this](const PuzzleMove& move) {
        // Pairs compare their first part first: a group of 2 that a goal wants beats a group of 9
        // that none does.
        return std::pair(mRound->CurrentScore().TryGoalCollectable(*move.tapped) != nullptr, move.tiles.size());
    });
    if (best == moves.end()) return {};
    if (best->tapped->IsSelectExplode()) return best->tapped;

    // The hand comes from the lower right, and shall hide nothing of the group.
    const PuzzleTileGrid& grid = mRound->Board().Grid();
    // Tiles in play come first, then the largest x - y: (3, 1) with 2 beats (2, 4) with -2. The
    // group must hold at least one tile.
    return std::ranges::max(best->tiles, {}, [&grid](Ref<Tile> tile) {
        const Vec2 place = tile->GetPosition();
        return std::pair(grid.IsInPlay(place), place.x - place.y);
    });
}

Ref<Tile> PointingHand::FindSpecialBlock() const {
    const PuzzleTileGrid& grid = mRound->Board().Grid();
    for (const Ref<Tile> tile : grid.GetAvailableCenterTiles()) {
        if (tile->IsSelectExplode() && grid.IsInPlay(tile->GetPosition())) return tile;
    }
    return {};
}

} // namespace app
