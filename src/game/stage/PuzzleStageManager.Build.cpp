/*
 * Loads a stage, lays out its boards, begins a try on them and clears all of it away again.
 * Entering the scene and going on to the next stage run `OnStageStart`, which loads the level,
 * finds the screen and the scroller, creates the boards and ends in `BeginTry`. A restart keeps
 * the boards, resets them and runs `BeginTry` alone. A start that fails at any step hands its
 * reason to `AbandonStage`, which cleans up and leaves the scene. `StopTheTry` is the part of the
 * cleanup that a restart and an end have in common.
 */
#include "game/stage/PuzzleStageManager.h"
#include "engine/core/Log.h"
#include "game/analytics/LogManager.h"
#include "game/packages/KeptAtlases.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/PlayableLevel.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/stage/popups/UIBossEntrance.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/stage/screen/UIWindowStageText.h"
#include "game/stage/skills/SkillManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/StageTables.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr float kFadeInSeconds = 0.3f;
constexpr float kToastSeconds = 3;

/// How far a new player's first stage has got.
void ReportSteps(std::initializer_list<std::string_view> steps) {
    for (const std::string_view step : steps) LogManager::SendOnce(step);
}

// Passes a good level through and turns a bad one into a failure with its reason, so both kinds of
// level, replaced and read from a file, meet the same tests.
Result<Level> RefuseIfUnplayable(Level level) {
    if (level.width > kMostColumns)
        return Fail("Level {} is {} columns wide; only {} fit the screen.", level.id, level.width, kMostColumns);
    if (const Result<> playable = CheckPlayable(level); !playable) return playable.Why();
    return level;
}

} // namespace

void PuzzleStageManager::Initialize() {
    PuzzleConfiguration::Load();
}

void PuzzleStageManager::ReplaceStage(RowRef<StageTableBase> row, Level level) {
    // The key is the index alone, without a mode: a replacement for 12 answers for stage 12 in
    // each mode. A second one for the same index takes the place of the first.
    mReplacements[row->index] = {row, std::make_unique<Level>(std::move(level))};
}

RowRef<StageTableBase> PuzzleStageManager::FindStage(StageModeType mode, int stageId) const {
    const auto replaced = mReplacements.find(stageId);
    return replaced != mReplacements.end() ? replaced->second.row : StageTables::GetStageTable(mode, stageId);
}

Result<Level> PuzzleStageManager::LoadLevelOf(StageModeType mode, int stageId) const {
    const RowRef<StageTableBase> stage = FindStage(mode, stageId);
    if (!stage) return Fail("There is no such stage.");
    const RowRef<StageMapTable> map = TableStore::GetNullableData<StageMapTable>(stage->stage);
    // A replaced stage needs a map with a level name too, though its own level is then used
    // instead of the file.
    if (!map || map->mapId.empty()) return Fail("The stage names no level.");

    const auto replaced = mReplacements.find(stageId);
    // This passes a copy. `CreateBoards` later consumes the level it is given, and the kept one
    // must serve the next start as well.
    if (replaced != mReplacements.end()) return RefuseIfUnplayable(*replaced->second.level);
    Result<Level> level = LoadLevelFile(map->mapId.front());
    return level ? RefuseIfUnplayable(std::move(*level)) : level.Why();
}

void PuzzleStageManager::Select(const StageChoice& stage) {
    LastStageType = stage.mode;
    LastSelectedStage = static_cast<int16_t>(stage.index);
}

Routine PuzzleStageManager::Prepare() {
    co_await TutorialManager::PrepareForStage(StageTables::GetStageTable(LastStageType, LastSelectedStage));
    // Cleared in any case, or a stage without a boss would keep the entrances of the one before.
    mEntrances.clear();
    const RowRef<StageMapTable> map = FindStageMap(LastStageType, LastSelectedStage);
    if (map && map->difficulty == StageMapTable::kBoss) {
        const Result<Level> level = LoadLevelOf(LastStageType, LastSelectedStage);
        // A level that fails to load is passed over here; `OnStageStart` loads it again and
        // reports the failure.
        if (level) mEntrances = LoadEntrances(*level);
    }
    co_await KeptAtlases::UploadOthers();
}

void PuzzleStageManager::OnEnterScene() {
    // Clears what an earlier stage may have left. With nothing there it does no harm, as the
    // scroller is tested for null.
    OnStageEnd();
    *mScore = GameState();
    if (const Result<> started = OnStageStart(); !started) AbandonStage(started.Reason());
}

Result<> PuzzleStageManager::OnStageStart() {
    Result<Level> level = LoadLevelOf(LastStageType, LastSelectedStage);
    if (!level) return level.Why();
    mStage = FindStage(LastStageType, LastSelectedStage);
    mMap = TableStore::GetData<StageMapTable>(mStage->stage);
    ReportSteps({"A711_stage", "A712_stageMap"});

    mScreen = UIWindowStageScreen::Instance();
    // A screen that is already open is used again.
    if (!mScreen) mScreen = UIManager::Instance()->OpenModalWindow<UIWindowStageScreen>();
    if (!mScreen) return Fail("There is no stage screen.");
    ReportSteps({"A713_puzzleUi"});

    mScroller = World::Get().FindFirst<PuzzleBoardScroller>(Inactive::Skip);
    if (!mScroller) return Fail("The scene has no place for a board.");
    PuzzleCamera::OnStageStart();
    mScore->SetBoardScroller(*mScroller);
    ReportSteps({"A714_phaseScroll", "A715_cam", "A716_continue", "A717_limitSet", "A718_phaseBoardScore"});

    // The boards take the level over, which is why a restart resets them instead of loading anew.
    if (Result<> made = mScroller->CreateBoards(*this, std::move(*level), *this); !made) return made;
    ReportSteps({"A719_phaseBoardGen"});
    // Comes last, so that the heart is spent only when level, screen and boards are all there.
    return BeginTry();
}

/// On a board that has just been laid out.
Result<> PuzzleStageManager::BeginTry() {
    // Tested again because a restart comes here directly, after waits in which either may have
    // gone.
    if (!mScreen || !CurrentPhaseBoard()) return Fail("The stage has lost its screen or its board.");
    CachingManager::Instance()->SpendHeartOfStage();
    // Continues and recolorings are counted per try, so a restart has all of them again.
    mContinueCount = 0;
    mContinueRegenCount = 0;
    mReachedPhase = 1;
    mLimit = mStage->limitValue;
    mWin = nullptr;
    mScroller->Reposition();
    mScore->Reset();
    HoldBoardForLesson();
    mScore->InitLevel();
    mScreen->InitLevel(*mStage, *mMap, mScroller->GetPhaseTotalGoalList());
    UpdateScore(0);
    ReportSteps(
        {"A720_phaseBoardAdjust", "A721_gameInfoInit", "A722_phaseSet", "A723_missionInit", "A724_puzzleScreen"});

    UIManager::Instance()->OpenModalWindow<UIWindowStageText>();
    UIManager::Instance()->SetQuitDialogLocked(true);
    StartGame();
    return {};
}

void PuzzleStageManager::AbandonStage(std::string_view reason) {
    LogError("Stage {} can't be played: {}", LastSelectedStage, reason);
    LogManager::Send("C03_StageReadyCrash", {{"StageID", std::to_string(LastSelectedStage)}});
    // The start may have failed halfway, and `OnStageEnd` copes with a scroller that was never
    // found. It also unlocks the quit dialog.
    OnStageEnd();
    CachingManager::Instance()->ReturnHeartOfStage();
    UIWindowToast::Open(TextId::StageFailsToLoad, kToastSeconds, SortingLayerType::Top);
    GameSceneManager::Instance()->GamePlayEnd();
}

void PuzzleStageManager::RestartGame() {
    StopTheTry();
    TutorialManager::Instance()->TutorialStepStop();
    // `StopTheTry` has marked the try as handed over, so this must follow it for the new one to
    // count as being played.
    mOutcome = Outcome::Playing;
    mState = StageState::Idle;
    if (mScroller) mScroller->ResetBoards();
    // Must come after `StopTheTry`, which stops all routines and would stop this one too.
    StartRoutine(BeginInTheDark(&PuzzleStageManager::BeginTry));
}

void PuzzleStageManager::OnNextStageStart() {
    // Drops screen, scroller and boards, so the next stage needs the whole of `OnStageStart` and
    // not just `BeginTry`.
    OnStageEnd();
    Select(CachingManager::Instance()->GetLastSelectStage());
    StartRoutine(BeginInTheDark(&PuzzleStageManager::OnStageStart));
}

Routine PuzzleStageManager::BeginInTheDark(Result<> (PuzzleStageManager::*begin)()) {
    co_await ResourcesManager::UnloadUnusedAssets();
    co_await Prepare();
    // The picture fades in only after a good start; otherwise the player leaves the stage.
    if (const Result<> begun = (this->*begin)(); begun) UIFade::FadeIn(kFadeInSeconds);
    else AbandonStage(begun.Reason());
}

/// Nothing that the try has set going may act on the next one.
void PuzzleStageManager::StopTheTry() {
    if (IsInPlay()) EndGame(Ending::StageIsOver);
    SkillManager::Instance()->InitializeSkillState();
    // The stopped routines can no longer put their own flags back, so the lines below do it for
    // them.
    StopAllRoutines();
    mOutcome = Outcome::HandedOver;
    mIsOfferingContinue = false;
    mIsPausedByPlayer = false;
    mIsRecoloring = false;
    mBoosterState = nullptr;
}

void PuzzleStageManager::OnStageEnd() {
    StopTheTry();
    mState = StageState::Idle;
    mScreen = nullptr;
    if (mScroller) mScroller->RemoveBoard();
    mScroller = nullptr;
    UIManager::Instance()->SetQuitDialogLocked(false);
}

void PuzzleStageManager::OnExitScene() {
    // Runs first, while the scroller is still known and can remove its board. The rest forgets
    // what a next stage in the same scene would have replaced.
    OnStageEnd();
    mStage = nullptr;
    mMap = nullptr;
    *mScore = GameState();
    mEntrances.clear();
    PuzzleCamera::OnExitScene();
    UIWindowStageScreen::OnExitScene();
}

} // namespace game
