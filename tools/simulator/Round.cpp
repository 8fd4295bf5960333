/*
 * Plays one stage on a real board without the game around it. A RoundPlan picks the stage row and
 * perhaps a level; Start builds the boards from it, and Begin resets score, limit and counters
 * before the first phase opens. From then on the board calls back into the round, whose mState
 * decides whether input, the clock and recolouring may act. Judge, Recolor and CountDown are
 * routines that wait for the board to settle, and End closes the round once.
 */
#include "simulator/Round.h"

#include "engine/scene/Prefab.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"
#include "simulator/Balance.h"

namespace simulator {

using PuzzleYieldInstruction::WaitWhileApplyGravitySync;

RoundPlan RoundPlan::ForStage(StageModeType mode, int index) {
    return {StageTables::GetStageTable(mode, index)};
}

// Normal stages are asked first, so they win if both tables have the index. If neither has it, the
// stage stays null, which Start turns into a failure.
RoundPlan RoundPlan::ForStage(int index) {
    RoundPlan plan = ForStage(StageModeType::Normal, index);
    return plan.stage ? plan : ForStage(StageModeType::Challenge, index);
}

// A stage matches by the first of its map ids; later ones don't count. If none matches, a row is
// made up with a limit of 50 and stars at 2000, 5000 and 8000 points, so the plan has a stage in
// either case.
RoundPlan RoundPlan::ForLevel(Level level) {
    for (const RowRef<NormalStageTable>& stage : TableStore::Rows<NormalStageTable>()) {
        const auto map = TableStore::GetNullableData<StageMapTable>(stage->stage);
        if (map && !map->mapId.empty() && map->mapId.front() == level.id) return {stage, std::move(level)};
    }
    const StageTableBase generous{
        .index = kFirstNormalStage, .stage = kFirstNormalStage, .limitValue = 50, .starScore = {2000, 5000, 8000}};
    return {MakeRow<StageTableBase>(generous), std::move(level)};
}

// Works on a copy, because the row may be the one that the tables hold. The type is set as well,
// so that a timed stage becomes one of moves. The stage must not be null.
RoundPlan& RoundPlan::WithMoves(int moves) {
    StageTableBase changed = *stage;
    changed.limitType = LimitType::Moves;
    changed.limitValue = moves;
    stage = MakeRow<StageTableBase>(changed);
    return *this;
}

Failure NoSuchStage(StageModeType mode, int index) {
    const bool isChallenge = mode == StageModeType::Challenge;
    // What lies before the first stage of its kind, so that the message counts from 1: the
    // challenge stage with index kFirstNormalStage + kFirstChallengeNumber - 1 is called W1.
    const int before = kFirstNormalStage - 1 + (isChallenge ? kFirstChallengeNumber - 1 : 0);
    return Fail("There is no stage {}{}: content/tables/{}.csv has no row {}.", isChallenge ? "W" : "", index - before,
                isChallenge ? "stage_special" : "stage_normal", index);
}

// The round must exist before the boards, as they are created with it as their stage and world. If
// they can't be made, the root is destroyed with all that hangs on it, and the caller gets the
// reason instead of a round.
Result<Round*> Round::Start(RoundPlan plan, IPuzzleScreen* screen) {
    if (!plan.stage) return Fail("there is no such stage.");
    SceneObject* root = Instantiate("boards/puzzle_stage", nullptr);
    if (!root) return Fail("the stage has no template.");

    Round& round = root->Add<Round>(plan, screen);
    PuzzleBoardScroller& scroller = *round.CurrentScroller();
    const Result<> made =
        plan.level ? scroller.CreateBoards(round, std::move(*plan.level), round) : scroller.CreateBoards(round, round);
    if (!made) {
        root->Destroy();
        return made.Why();
    }
    round.Begin();
    return &round;
}

// Without a screen the reference binds to the round's own silent one, so the other methods can
// call mScreen without a check.
Round::Round(const RoundPlan& plan, IPuzzleScreen* screen)
    : mStage(plan.stage),
      mCollectEvent(plan.collectEvent),
      mRegenLimit(plan.regenLimit.value_or(GameTableManager::Instance()->SystemConf()->regenLimitCount)),
      mScreen(screen ? *screen : mSilentScreen) {}

// The routines stop first, or an old countdown or verdict would act on the new boards. Panning
// ends a won or lost state and keeps input out until the phase has started.
void Round::Restart() {
    StopAllRoutines();
    mState = State::Panning;
    CurrentScroller()->ResetBoards();
    Begin();
}

void Round::Begin() {
    PuzzleBoardScroller& scroller = *CurrentScroller();
    scroller.Reposition();
    mScore.SetBoardScroller(scroller);
    mScore.Reset();
    mScore.InitLevel();
    ResetComplimentCount();
    mRegenCount = mRegensInARow = 0;
    mScreen.InitLevel(*mStage, *CurrentMap(), scroller.GetPhaseTotalGoalList());
    SetLimit(mStage->limitValue);

    // Play and the clock begin in this callback, so the opening pan costs no time.
    scroller.StartPhase([this] {
        mState = State::Playing;
        Board().OnStartPhase(1);
        Board().OnStartGame();
        if (IsTimed()) StartRoutine(CountDown());
    });
}

bool Round::IsTimed() const {
    return mStage->limitType == LimitType::Time;
}

// The clock stands while the camera pans or the colours change.
Routine Round::CountDown() {
    // Whether a second counts is decided at its end. The loop also leaves when the round is over,
    // and CheckEndGame then does nothing.
    while (mLimit > 0 && !IsEndGame()) {
        co_await Seconds(1);
        if (TakesMoves()) SetLimit(mLimit - 1);
    }
    CheckEndGame();
}

void Round::Update() {
    if (TakesMoves()) Board().HandleInput();
}

bool Round::TakesMoves() const {
    return mState == State::Playing && mLimit > 0 && !mRecoloring.IsRunning();
}

bool Round::AwaitsMove() const {
    return TakesMoves() && !mJudging.IsRunning() && Board().CurrentlyHandleInput() && Board().IsResting();
}

bool Round::IsGoalsComplete() const {
    return mScore.CheckCollectGoalsComplete(Board().CurrentLevel());
}

void Round::CheckEndGame() {
    // One verdict at a time: calls that come while Judge still waits are dropped, as it looks at
    // goals and limit after its waits anyway.
    if (!IsEndGame() && !mJudging.IsRunning()) mJudging = StartRoutine(Judge());
}

// Goals may still be met by what the last move set going, so it waits for collecting, falling and
// panning before it decides. Goals are asked before the limit: a last move that completes them
// wins. If neither holds, the state stays and a later call may judge again.
Routine Round::Judge() {
    if (mLimit <= 0 && !IsGoalsComplete()) co_await PuzzleYieldInstruction::WaitGoalCollectBlock(Board());
    co_await WaitWhileApplyGravitySync(Board());
    co_await Until([this] { return mState != State::Panning; });
    if (IsGoalsComplete()) End(State::Won);
    else if (mLimit <= 0) End(State::Lost);
}

void Round::LoseGame(float, int) {
    End(State::Lost);
}

void Round::OpenResultPopup(StageResult result) {
    End(result == kStageWon ? State::Won : State::Lost);
}

// The first outcome stands, and later ones are ignored. The state is set before the board hears of
// it, so whatever it calls back finds the round ended. A win turns the limit that is left into
// bonus points.
void Round::End(State outcome) {
    if (IsEndGame()) return;
    mState = outcome;
    mRecoloring.Stop();
    Board().OnEndGame(PuzzleBoard::Ending::StageIsOver);
    if (outcome == State::Won) UpdateBonusScore(mLimit);
}

void Round::SetLimit(int limit) {
    mLimit = std::max(limit, 0);
    mScreen.SetLimit(mLimit);
}

void Round::UpdateScore(int score) {
    mScore.score += score;
    mScreen.SetScore(mScore.score);
}

int Round::UpdateBonusScore(int turnCount) {
    const int bonus = CalcStageClearBonusScore(turnCount);
    UpdateScore(bonus);
    return bonus;
}

void Round::ShowCompliment() {
    const GameTableManager& tables = *GameTableManager::Instance();
    UpdateScore(tables.GetComplimentTypeByScore(tables.GetComplimentTypeByCount(mScore.currentComplimentCount)));
}

void Round::UpdateGameState(int blockID, int baseID) {
    mScore.GoalCollectCount(blockID, baseID);
    mScreen.UpdateGoals(mScore);
}

// Ignored while a pan is under way or after the end. The state leaves Panning in the callback,
// unless the round was decided meanwhile; without that check a finished round would be played on.
void Round::NextPhase(int phaseNum) {
    if (mState != State::Playing || !CurrentScroller()->CanNextPhase(phaseNum)) return;
    mState = State::Panning;
    mRegensInARow = 0;
    CurrentScroller()->OnChangePhase(phaseNum, [this] {
        if (!IsEndGame()) mState = State::Playing;
    });
}

// TakesMoves is false while a recolouring runs, so a second one can't start beside it.
void Round::StartRegenLevel() {
    if (TakesMoves()) mRecoloring = StartRoutine(Recolor());
}

Routine Round::Recolor() {
    constexpr float kSecondsToRead = 1;
    co_await WaitWhileApplyGravitySync(Board());
    // Asked again after the wait, since falling blocks may have made a match, met the goals or
    // begun a new phase.
    if (mState != State::Playing || IsGoalsComplete() || !Board().IsNeedRegenLevel()) co_return;
    // The limit is compared before the count goes up: with a limit of 3 a board is recoloured
    // three times in a row, and is lost when it gets stuck a fourth time. SuggestedMatch and a new
    // phase set the row back to 0.
    if (IsAtRegenLimit()) {
        End(State::Lost);
        co_return;
    }

    ++mRegenCount;
    ++mRegensInARow;
    co_await Seconds(kSecondsToRead);
    Board().OnStartRegenLevel([this] { Board().OnEndRegenLevel(); });
    co_await PuzzleYieldInstruction::WaitWhileRegenSync(Board());
}

PuzzleBoard& Round::Board() const {
    return *CurrentScroller()->CurrentBoard();
}

PuzzleBoardScroller* Round::CurrentScroller() const {
    return Object().FindBelow<PuzzleBoardScroller>(Inactive::Include);
}

RowRef<StageMapTable> Round::CurrentMap() const {
    return TableStore::GetData<StageMapTable>(mStage->stage);
}

} // namespace simulator
