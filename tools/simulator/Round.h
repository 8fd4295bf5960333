#pragma once

#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/tables/rows/StageRows.h"

namespace simulator {

using namespace game;

/// What is played.
struct RoundPlan {
    RowRef<StageTableBase> stage;
    /// Instead of the level that the stage names.
    std::optional<Level> level;
    /// The row of the collect event whose marks the blocks carry, or 0.
    int collectEvent = 0;
    /// How often in a row a stuck board gets new colours before the round is lost; without one, as in the game.
    std::optional<int> regenLimit;

    /// Its `stage` is null if there is none.
    static RoundPlan ForStage(StageModeType mode, int index);
    /// From whichever table has that index.
    static RoundPlan ForStage(int index);
    /// By the moves and stars of the first stage that has a level of this id; without one, by generous ones.
    static RoundPlan ForLevel(Level level);
    RoundPlan& WithMoves(int moves);
};

/// Says which table lacks its row.
Failure NoSuchStage(StageModeType mode, int index);

/// For a round that nobody watches. Blocks whose goal grows still find an element to tell.
class SilentScreen final : public IPuzzleScreen, private IGoalElement {
public:
    IGoalElement* GetGoalElement(int) override { return this; }

private:
    void UpdateGoal(const GameState&) override {}
};

/// The plainest stage that a board can have: it counts moves, score and goals, and says who has won.
/// Bots, tests and the gallery play through it. It needs no screen, no save and no window.
class Round final : public Component, public IPuzzleStage, public IPuzzleWorld {
public:
    enum class State { Panning, Playing, Won, Lost };

    /// A new root, with board and camera. Destroying its object ends it all. A screen must outlive it.
    static Result<Round*> Start(RoundPlan plan, IPuzzleScreen* screen = nullptr);
    Round(const RoundPlan& plan, IPuzzleScreen* screen);
    void Restart();

    State GetState() const { return mState; }
    PuzzleBoard& Board() const;
    bool TakesMoves() const;
    /// A move may be made, and the last one is over and judged.
    bool AwaitsMove() const;
    /// Its limit counts seconds instead of moves.
    bool IsTimed() const;
    /// How often the board was stuck.
    int RegenCount() const { return mRegenCount; }
    bool IsAtRegenLimit() const { return mRegensInARow >= mRegenLimit; }

    bool IsEndGame() const override { return mState == State::Won || mState == State::Lost; }
    bool IsGoalsComplete() const override;
    void LoseGame(float delay, int killedBossId) override;
    void CheckEndGame() override;
    void StopCheckEndGame() override { mJudging.Stop(); }
    void SetLimit(int limit) override;
    void UpdateScore(int score) override;
    void UpdateGameState(int blockID, int baseID) override;
    void NextPhase(int phaseNum) override;
    void StartRegenLevel() override;
    void SuggestedMatch() override { mRegensInARow = 0; }
    int UpdateBonusScore(int turnCount) override;
    void ShowCompliment() override;
    void UpdateCompliment(int consecutiveCount) override { mScore.consecutiveMaxCombo = consecutiveCount; }
    void ResetComplimentCount() override { mScore.currentComplimentCount = 0; }
    void AddComplimentCount() override { ++mScore.currentComplimentCount; }
    void SubComplimentCount() override { --mScore.currentComplimentCount; }
    void OpenResultPopup(StageResult result) override;

    int CurrentLimit() const override { return mLimit; }
    int ContinueRegenCount() const override { return mRegensInARow; }
    GameState& CurrentScore() override { return mScore; }
    RowRef<StageTableBase> CurrentStage() const override { return mStage; }
    RowRef<StageMapTable> CurrentMap() const override;
    PuzzleBoardScroller* CurrentScroller() const override;
    IPuzzleScreen* CurrentScreen() override { return &mScreen; }
    int GetOpenCollectEvent() const override { return mCollectEvent; }

private:
    void Update() override;
    void Begin();
    Routine CountDown();
    Routine Judge();
    Routine Recolor();
    void End(State outcome);

    RowRef<StageTableBase> mStage;
    int mCollectEvent = 0;
    int mRegenLimit = 0;
    SilentScreen mSilentScreen;
    IPuzzleScreen& mScreen;
    GameState mScore;
    State mState = State::Panning;
    int mLimit = 0;
    int mRegenCount = 0;
    int mRegensInARow = 0;
    RoutineHandle mJudging;
    RoutineHandle mRecoloring;
};

} // namespace simulator
