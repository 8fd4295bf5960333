#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Result.h"
#include "game/frame/MonoSingleton.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/tables/rows/StageRows.h"

#include <map>
#include <memory>

namespace engine {
class Prefab;
}

namespace game {

class PuzzleBoard;
class SkillCastingInput;
class UIWindowStageScreen;
struct Level;
struct StageChoice;
struct StageEndMsg;
struct UIGameReultData;

NAMED_ENUM(StageState, Idle, Started, Finished, PhaseTransStarted, PhaseTransFinished, PhaseTrans, Paused);

/// How far a try is decided. `StageState` can't tell: it is `Paused` during a pause and after a win alike.
enum class Outcome {
    Playing,
    Won,        ///< The celebration runs.
    HandedOver, ///< What follows it has been opened, or there is no try.
};

/// What a skill, a lesson or a shop does to the board's input.
enum class BoosterModeType { InputMode, InputExit, ActionMode, ActionExit, ShowRange };

/// Where the player wants to go from a stage that they have not won.
enum class AfterLoss { Retry, Home };

/// Runs the stage that is being played: it builds the board, lets taps through, counts the limit, decides who has won
/// and hands that over in a `StageEndMsg`. Each topic has a source file of its own, named below.
class PuzzleStageManager final : public MonoSingleton<PuzzleStageManager>, public IPuzzleStage, public IPuzzleWorld {
    COMPONENT(PuzzleStageManager, Component);

public:
    PuzzleStageManager();
    ~PuzzleStageManager() override;

    // What is to be played. Whoever leads into the stage scene calls `Select`.
    void Select(const StageChoice& stage);
    int16_t LastSelectedStage = 1;
    StageModeType LastStageType = StageModeType::Normal;
    /// The helpers that were chosen in the stage-ready window. They are spent when they come into play.
    std::vector<int> StageStartUseItemList;

    // Building and taking down: PuzzleStageManager.Build.cpp

    static void Initialize();
    /// Loads what only the selected stage shows. Call it while the screen is dark.
    Routine Prepare();
    /// Builds the selected stage in the loaded scene, and starts it. One that can't be built leads back to the lobby.
    void OnEnterScene();
    /// The same stage again. Call it while the screen is dark; it fades in.
    void RestartGame();
    /// The stage that the save names as selected. Call it while the screen is dark; it fades in.
    void OnNextStageStart();
    void OnStageEnd();
    void OnExitScene();
    /// For a stage that can't go on: logs the reason, tells the player, and leads to the lobby.
    void AbandonStage(std::string_view reason);
    /// The row that a stage is played by, or null.
    RowRef<StageTableBase> FindStage(StageModeType mode, int stageId) const;
    /// The level of a stage, or the reason why it can't be played.
    Result<Level> LoadLevelOf(StageModeType mode, int stageId) const;
    /// For tools and tests: from now on the stage of the row's `index` is played by that row, on this level.
    void ReplaceStage(RowRef<StageTableBase> row, Level level);

    // Play: PuzzleStageManager.cpp

    StageState CurrentStageState() const { return mState; }
    Outcome GetOutcome() const { return mOutcome; }
    void OnChangeStageState(StageState state);
    /// Whether taps reach the board now.
    bool TakesTaps() const;
    /// It takes taps, and the last move is over and judged.
    bool AwaitsMove() const;
    void OnPauseButtonPressed();
    void NextPhase(int phaseNum) override;

    /// Null without a stage.
    PuzzleBoard* CurrentPhaseBoard() const;
    PuzzleBoardScroller* CurrentScroller() const override;
    IPuzzleScreen* CurrentScreen() override;
    RowRef<StageTableBase> CurrentStage() const override { return mStage; }
    RowRef<StageMapTable> CurrentMap() const override { return mMap; }

    // Moves and seconds: PuzzleStageManager.Limit.cpp

    int CurrentLimit() const override { return mLimit; }
    void SetLimit(int limit) override;
    /// A gift of moves or seconds. `finishCallBack` follows a moment later.
    void SkillAddTurn(int count, Callback finishCallBack = {});

    // Score, goals and compliments: PuzzleStageManager.Score.cpp

    /// Empty outside the stage scene.
    GameState& CurrentScore() override { return *mScore; }
    void UpdateScore(int score) override;
    int UpdateBonusScore(int turnCount) override;
    void UpdateGameState(int blockID, int baseID) override;
    bool IsGoalsComplete() const override;
    /// The scores that earn the selected stage's stars, rising. Empty if there is no such stage.
    std::vector<int> GetStarScore() const;
    /// The percent that events add to this try's score.
    int ScoreAdd() const { return mScoreAdd; }

    void ShowCompliment() override;
    void UpdateCompliment(int consecutiveCount) override;
    void ResetComplimentCount() override;
    void AddComplimentCount() override;
    void SubComplimentCount() override;

    // Winning and losing: PuzzleStageManager.End.cpp

    bool IsEndGame() const override { return mState == StageState::Finished; }
    void CheckEndGame() override;
    void StopCheckEndGame() override { mCheckGameRoutine.Stop(); }
    void LoseGame(float delay, int killedBossId) override;
    /// The limit is used up, and the player may still buy more.
    bool IsOfferingContinue() const { return mIsOfferingContinue; }
    /// For the handler of `StageContinueMsg`, which takes the price.
    void Continue();
    int ContinueCount() const { return mContinueCount; }
    void OnAwardSkipButtonPressed();

    // The hand-off: PuzzleStageManager.Result.cpp. Only the first of a try counts; the others do nothing.

    void OpenResultPopup(StageResult result) override;
    /// For the continue and failed popups: `OpenResultPopup(AfterLoss::Home, kStageLost)`.
    void OpenResultPopup(AfterLoss afterLoss, StageResult result);
    /// For the pause popup's quit: the try is given up, and the lobby follows.
    void QuitStage();

    // A stuck board: PuzzleStageManager.Regen.cpp

    void StartRegenLevel() override;
    void SuggestedMatch() override { mContinueRegenCount = 0; }
    int ContinueRegenCount() const override { return mContinueRegenCount; }

    // Skills: PuzzleStageManager.Boosters.cpp

    /// `castingState` must last until `InputExit`.
    void OnChangedBoostMode(BoosterModeType boostMode, SkillCastingInput* castingState = nullptr);
    /// A skill waits for its target.
    bool BoosterMode() const { return mBoosterState != nullptr; }
    bool CurrentlyHandleInput() const { return mHandlesInput; }
    bool IsSkillActionAble() const;
    /// The reward of an advertisement: one colour block becomes a special.
    void SetAdViewBooster() const;
    /// The last step of a stage's start: a winning streak brings its bombs.
    void CanBoosterEventShow() const;

    // The lesson at a stage's start: PuzzleStageManager.Lesson.cpp

    /// The row whose lessons count. Null on a replaced level, of which they know nothing.
    const StageTableBase* StageWithLessons() const;
    /// The blocks rise again, and the board takes taps.
    void ReleaseFromLesson();

    // What the board asks about the player: PuzzleStageManager.World.cpp

    int GetConsDefeats() const override;
    int GetOpenCollectEvent() const override;
    void OnBlockDestroyed(int blockID) override;
    void OnEventMarkCompleted() override;
    void OnPlainMatch() override;

private:
    enum class Ending { StageIsOver, MayContinue };

    struct Replacement {
        RowRef<StageTableBase> row;
        std::unique_ptr<Level> level;
    };

    Result<> OnStageStart();
    Result<> BeginTry();
    /// Begins by `begin` while the screen is dark, and fades in.
    Routine BeginInTheDark(Result<> (PuzzleStageManager::*begin)());
    void StopTheTry();

    void StartGame();
    void AnnounceGoals();
    void StageStartUseItem();
    void StageStart();
    void Update() override;
    bool IsInPlay() const;
    void Resume();
    void ChangePhaseIfDue();

    void HoldBoardForLesson();
    Routine LessonRoutine();

    bool IsTimed() const;
    void ShowLimit(int limit);
    void RestartCountdown();
    Routine Countdown();

    void ScoreEventCheck();

    Routine ShowBoosterRange();

    bool IsAtItsEnd() const;
    Routine EndCheck();
    void EndGame(Ending ending);
    Routine Celebrate();
    Routine LimitContinueCheck();
    Routine LoseRoutine(float delay, int killedBossId);
    void OpenContinuePopup();
    void OpenFailedPopup(int killedBossId);

    bool HandOver(StageResult result);
    StageEndMsg CountTry(AfterLoss afterLoss, StageResult result) const;

    Routine RegenRoutine();
    void EndRegenLevel();
    void StopRecoloring();

    std::map<int, Replacement> mReplacements; ///< By stage.
    std::vector<Asset<Prefab>> mEntrances;    ///< Of the stage's bosses.
    Ref<UIWindowStageScreen> mScreen;
    Ref<PuzzleBoardScroller> mScroller;
    RowRef<StageTableBase> mStage;
    RowRef<StageMapTable> mMap;
    std::unique_ptr<GameState> mScore;
    std::unique_ptr<UIGameReultData> mWin; ///< From the celebration on, until its window has it.
    StageState mState = StageState::Idle;
    Outcome mOutcome = Outcome::HandedOver;
    int mLimit = 0;
    int mReachedPhase = 1;
    int mContinueCount = 0;
    int mContinueRegenCount = 0;
    int mScoreAdd = 0;
    bool mHandlesInput = true;
    bool mIsOfferingContinue = false;
    bool mIsPausedByPlayer = false;
    bool mIsRecoloring = false; ///< From the board's request until its new colours stand.
    SkillCastingInput* mBoosterState = nullptr;
    RoutineHandle mCheckGameRoutine;
    RoutineHandle mCountdownRoutine;
    RoutineHandle mRegenRoutine;
    RoutineHandle mRangeRoutine;
};

} // namespace game
