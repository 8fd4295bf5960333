/*
 * Stands in for stage, screen and world at once, so that a real board can be played without the
 * rest of the game. What the board reports through the three interfaces ends in public fields,
 * which a test can read, or set beforehand to steer the answers. Score, goals and compliments go
 * into `state`, and a change of phase is handed on to the scroller.
 */
#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"

namespace game {

// An enum class declared like this has int beneath it, so its size is known and `limitType{}` can
// be a member without the full list of values.
enum class LimitType;

/// A real board under a stage that decides nothing and notes all that it is told.
class BoardRound final : public Component, public IPuzzleStage, public IPuzzleScreen, public IPuzzleWorld {
public:
    /// With scroller and camera, and as yet without a board.
    static BoardRound& Create();

    /// As `ReadLevelDrawing` reads it.
    static Level LevelOf(std::string_view drawing);
    /// Lays the level out and starts it; one of several phases starts when the camera has arrived.
    Result<> Begin(Level level);
    // Sets only `state` and `hasStarted` anew by itself. It doesn't clear the counters and lists
    // below, so they add up over several rounds.
    void Restart();
    // Needs a `Begin` that has worked, since there is no board to refer to before.
    PuzzleBoard& Board() const { return *mScroller->CurrentBoard(); }

    GameState state;
    // Given back to the board by `CurrentLimit` and replaced by `SetLimit`; a test may fill it up
    // between moves.
    int limit = 100;
    LimitType limitType{};
    int defeats = 0;
    int collectEvent = 0;
    // Runs at the next `CheckEndGame` and is gone after that.
    std::function<void()> whenChecked;

    bool hasStarted = false;
    int endChecks = 0;
    int regenRequests = 0;
    int flownToGoal = 0;
    int eventMarks = 0;
    std::vector<int> destroyed;
    std::vector<StageResult> results;
    std::vector<int> lostTo; ///< The blocks that have ended the stage.

    // Stays false even when the goals are met, so a test that wants to stop then has to ask
    // `IsGoalsComplete`.
    bool IsEndGame() const override { return false; }
    bool IsGoalsComplete() const override { return state.CheckCollectGoalsComplete(Board().CurrentLevel()); }
    void LoseGame(float, int killedBossId) override { lostTo.push_back(killedBossId); }
    void CheckEndGame() override;
    void StopCheckEndGame() override {}
    void SetLimit(int left) override { limit = left; }
    // Takes what is added and not the total: 30 and then 20 make 50. `SetLimit` above takes the
    // new value itself.
    void UpdateScore(int score) override { state.score += score; }
    void UpdateGameState(int blockID, int baseID) override { state.GoalCollectCount(blockID, baseID); }
    void NextPhase(int phaseNum) override { mScroller->OnChangePhase(phaseNum, {}); }
    void StartRegenLevel() override { ++regenRequests; }
    void SuggestedMatch() override {}
    int UpdateBonusScore(int) override { return 0; }
    void ShowCompliment() override {}
    void UpdateCompliment(int count) override { state.consecutiveMaxCombo = count; }
    // Touches the running count only; `consecutiveMaxCombo` is kept apart and changes in
    // `UpdateCompliment`.
    void ResetComplimentCount() override { state.currentComplimentCount = 0; }
    void AddComplimentCount() override { ++state.currentComplimentCount; }
    void SubComplimentCount() override { --state.currentComplimentCount; }
    void OpenResultPopup(StageResult result) override { results.push_back(result); }
    int CurrentLimit() const override { return limit; }
    int ContinueRegenCount() const override { return 0; }
    GameState& CurrentScore() override { return state; }
    RowRef<StageTableBase> CurrentStage() const override;
    RowRef<StageMapTable> CurrentMap() const override { return nullptr; }
    PuzzleBoardScroller* CurrentScroller() const override { return mScroller.Get(); }
    IPuzzleScreen* CurrentScreen() override { return this; }

    bool SetGoalElement(const Tile&) override {
        ++flownToGoal;
        return true;
    }

    int GetConsDefeats() const override { return defeats; }
    int GetOpenCollectEvent() const override { return collectEvent; }
    void OnBlockDestroyed(int blockID) override { destroyed.push_back(blockID); }
    void OnEventMarkCompleted() override { ++eventMarks; }

    void Update() override;

private:
    void Start();

    // Set by `Create`; all that reaches the board goes through it.
    Ref<PuzzleBoardScroller> mScroller;
};

} // namespace game
