#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// The clam. It is shut for its row's `intervalTurn` moves, then open for as many, and only an open one can be hit.
/// The level says how many moves into that cycle it begins.
class StateChangeBlock final : public ObstacleBlock {
    COMPONENT(StateChangeBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        ObstacleBlock::Create(board, birth);
        const auto* record =
            dynamic_cast<const StateChangeTile*>(board.CurrentLevel().GetTile(birth.layer, GetCoord()));
        const int start = record ? std::max(record->startTurnCount, 0) : 0;
        mCumulativeTurnCount = start % Period();
        SetState(start / Period() % 2 == 1 ? State::Open : State::Shut, Fx::Hidden);
        board.Events().Add<LevelRearrangePostEvent, &StateChangeBlock::OnLevelWasRearranged>(*this);
    }

    int CalcExplodeDamage(Hit hit) override { return IsOpen() ? ObstacleBlock::CalcExplodeDamage(hit) : 0; }
    bool IsSkillExplode() const override { return IsOpen() && ObstacleBlock::IsSkillExplode(); }

    // A shut clam only rattles.
    void OnNearMatch(BlockColor) override {
        if (!IsOpen()) PlayAnimation(BlockAnimType::Nudge);
    }

private:
    /// Its steps of transition.
    enum class State { Shut = 1, Open = 2 };

    int Period() const { return std::max(TileData().intervalTurn, 1); }
    bool IsOpen() const { return HasFlag(TileFlags::Destructable); }

    void SetState(State state, Fx fx) {
        if (state == State::Open) AddFlag(TileFlags::Destructable);
        else RemoveFlag(TileFlags::Destructable);
        SetCurrentTransStep(static_cast<int>(state));
        SetTransitionAnimation(CurrentTransStep(), fx);
    }

    void OnLevelWasRearranged(Mover mover) {
        if (mover != Mover::Player || !IsAvailable() || ++mCumulativeTurnCount < Period()) return;
        mCumulativeTurnCount = 0;
        SetState(IsOpen() ? State::Shut : State::Open, Fx::Shown);
    }

    int mCumulativeTurnCount = 0; ///< The player's moves since it opened or shut.
};

DESCRIBE(StateChangeBlock) {}

} // namespace game
