#pragma once

#include "game/frame/Game.h"
#include "game/tables/RowRef.h"

namespace game {

class GameState;
class IPuzzleScreen;
class PuzzleBoardScroller;
enum StageResult : int16_t;
struct StageMapTable;
struct StageTableBase;

/// Whoever runs a round: the board reports to it, and it decides who wins. It must outlive its board's last tick.
class IPuzzleStage {
public:
    virtual bool IsEndGame() const = 0;
    virtual bool IsGoalsComplete() const = 0;
    /// `killedBossId` is the block that defeated the player, or 0.
    virtual void LoseGame(float delay, int killedBossId) = 0;
    /// Called after each turn, and the moment the goals are met. The board may still be busy: PuzzleYieldInstruction.h.
    virtual void CheckEndGame() = 0;
    virtual void StopCheckEndGame() = 0;

    /// The moves or seconds that are left.
    virtual void SetLimit(int limit) = 0;
    /// Adds so many points.
    virtual void UpdateScore(int score) = 0;
    /// A piece has gone that may count for a goal.
    virtual void UpdateGameState(int blockID, int baseID) = 0;
    /// A block has touched a trigger. It comes again and again: ask the scroller's `CanNextPhase`.
    virtual void NextPhase(int phaseNum) = 0;
    /// The board rests and has no move. It comes again each second until `PuzzleBoard::OnStartRegenLevel`.
    virtual void StartRegenLevel() = 0;
    /// The board has a move.
    virtual void SuggestedMatch() = 0;
    /// Adds the bonus for so many spare moves, and answers it.
    virtual int UpdateBonusScore(int turnCount) = 0;

    /// A turn is over. If its compliment count, the pieces that it has broken, is high, it earns praise and points.
    virtual void ShowCompliment() = 0;
    /// Notes how many of the turn's explosions have scored. No praise depends on it.
    virtual void UpdateCompliment(int consecutiveCount) = 0;
    virtual void ResetComplimentCount() = 0;
    virtual void AddComplimentCount() = 0;
    virtual void SubComplimentCount() = 0;
    virtual void OpenResultPopup(StageResult result) = 0;

    virtual int CurrentLimit() const = 0;
    /// How often the board was recoloured without a move in between.
    virtual int ContinueRegenCount() const = 0;
    virtual GameState& CurrentScore() = 0;
    virtual RowRef<StageTableBase> CurrentStage() const = 0;
    virtual RowRef<StageMapTable> CurrentMap() const = 0;
    virtual PuzzleBoardScroller* CurrentScroller() const = 0;
    /// Null for a round without a screen.
    virtual IPuzzleScreen* CurrentScreen() = 0;

protected:
    ~IPuzzleStage() = default;
};

} // namespace game
