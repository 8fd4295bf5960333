/*
 * Lets a live board play its award for spare moves again and again. Award and Skip only give the
 * board its orders; LateUpdate reads the board's state and sets the buttons and the counter by it.
 */
#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "gallery/pages/LiveBoard.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/PuzzleBoard.h"

namespace gallery {

using namespace game;

/// Spare moves turn into special blocks, which then go off. A tap skips what is left of that.
class AwardPage final : public LiveBoard {
    COMPONENT(AwardPage, LiveBoard);

private:
    static constexpr int kSpareMoves = 8;

    void Award() {
        CurrentRound()->SetLimit(kSpareMoves);
        CurrentRound()->Board().AwardSpecialBlocks();
    }

    void Skip() { CurrentRound()->Board().Conditions().AddPBCondition(PBCondiType::AwardSkiped); }

    void LateUpdate() override {
        const simulator::Round* round = CurrentRound();
        if (!round) return;
        const bool isAwarding = round->Board().CurrentlyAwarding();
        mStart->SetActive(!isAwarding);
        mSkip->SetActive(isAwarding && !round->IsEndGame());

        // Counts down with the round during the award, and otherwise shows the eight moves that
        // the next one will have.
        const int moves = isAwarding ? round->CurrentLimit() : kSpareMoves;
        // Goes on only when the number changed, so the label doesn't swell every frame. The
        // starting value of -1 lets the first number through.
        if (std::exchange(mMovesShown, moves) == moves) return;
        mMoves->SetText(std::to_string(moves));
        motion::Swell(mMoves->Object());
    }

    Link<SceneObject> mStart;
    Link<SceneObject> mSkip;
    Link<Label> mMoves;
    int mMovesShown = -1;
};

DESCRIBE(AwardPage) {
    FIELD(mStart);
    FIELD(mSkip);
    FIELD(mMoves);
    OPERATION(Award);
    OPERATION(Skip);
}

} // namespace gallery
