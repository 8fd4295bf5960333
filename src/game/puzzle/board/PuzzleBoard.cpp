/*
 * Carries a round from loading to closing. LoadLevel checks a level before keeping it, ReloadLevel
 * resets the counters and lays it out, and the phase and game calls then start or stop the filling
 * and the suggestions. CloseLevel takes everything down again. The flag mIsOpen ties these
 * together: CloseLevel and FixedUpdate do nothing while it is false. Initialize has to come first,
 * since the stage pointer starts out null, and ReloadLevel needs a level that LoadLevel has
 * accepted.
 */
#include "game/puzzle/board/PuzzleBoard.h"

#include "engine/core/Describe.h"
#include "engine/physics/Physics.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PlayableLevel.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/search/TileCollector.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/puzzle/board/view/BoardFrame.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

// Makes sure that each colour the level can bring, fixed or weighted, has a block row and a pool.
// It stops at the first colour that fails, and the pools added up to then stay. A colour named in
// both lists is simply looked up twice.
Result<> CheckColors(const Level& level, TilePools& pools) {
    std::vector<BlockColor> colors = level.availableColors;
    for (const auto& [color, weight] : level.availableProbs) colors.push_back(color);
    for (const BlockColor color : colors) {
        const RowRef<BlockData> block = GameTableManager::Instance()->GetBlockDataByColor(color);
        if (block && pools.AddPool(block->poolCount, block->resource)) continue;
        return Fail("Level {} needs {} blocks, and there are none.", level.id, EnumName(color));
    }
    return {};
}

} // namespace

DESCRIBE(PuzzleBoard) {
    FIELD(mGrid);
    FIELD(mFrame);
}

PuzzleBoard::PuzzleBoard()
    : mSuggest(std::make_unique<PuzzleSuggest>(*this)), mSpawners(std::make_unique<SpawnerGroups>()) {
    mCollectors.push_back(std::make_unique<PieceBlockCollector>(*this));
    mCollectors.push_back(std::make_unique<MoveBlockCollector>(*this));
}

// Defined here because the header only declares the types behind the unique pointers, and
// destroying them needs the full types.
PuzzleBoard::~PuzzleBoard() = default;

PuzzleTileGrid& PuzzleBoard::Grid() const {
    return *mGrid;
}

void PuzzleBoard::Initialize(IPuzzleStage& stage, IPuzzleWorld& world) {
    mStage = &stage;
    mWorld = &world;
}

Result<> PuzzleBoard::LoadLevel(Level level) {
    CloseLevel();
    // If a check fails, the board is already closed but mLevel still holds the earlier level,
    // which ReloadLevel can lay out again.
    if (Result<> playable = CheckPlayable(level); !playable) return playable;
    if (Result<> complete = CheckColors(level, mGrid->GetTilePools()); !complete) return complete;
    mLevel = std::make_unique<Level>(std::move(level));
    ReloadLevel();
    return {};
}

void PuzzleBoard::ReloadLevel() {
    // Does nothing when LoadLevel has just closed the board; it matters when a running level is
    // restarted directly.
    CloseLevel();
    mLevel->Reset();
    mIsOpen = true;
    // Takes a single draw from Chance as the seed, so what the round rolls later doesn't shift
    // that sequence. A plain reload draws again and so gets a new seed.
    mDice = Random(Chance::Get().Rules().Next());
    mMovesBegun = mTurnsEnded = mCollectEventId = 0;
    mPhaseNum = 1;
    mHasBegunToFill = mIsHoldingTiles = false;
    mNextSuggestion = {};
    BeginTurn();
    // CloseLevel removes all listeners, so the collectors sign up again for each round, before the
    // first event goes out.
    for (const auto& collector : mCollectors) collector->AddListeners();

    // The new physics world has to stand before the grid lays out its pieces in it.
    Physics::Get().BeginWorld(BoardPhysicsSettings());
    mGrid->OnLoadedLevel(*this);
    mFrame->Fit(*mLevel);
    PuzzleCamera::OnLoadedLevel(*this);
    mEvents.Invoke<LevelLayerLoadedEvent>(mLevel.get());

    EnableCollectEvent();
    mSpawners->CreateTileSpawnersFromLevel(*this);
    mSpawners->SetEntriesOf(mGrid->GetFlow());
    mEvents.Invoke<LevelLoadedEvent>(mLevel.get());
    StartRoutine(PlaySpawnAnimRoutine(1));
    mSpawners->CreateTileFromSpanwers();
    mSuggest->DetectPossibleSwaps();
}

void PuzzleBoard::CloseLevel() {
    // The flag falls before anything is taken down, so a nested call from one of the steps below
    // returns at once.
    if (!std::exchange(mIsOpen, false)) return;
    StopAllRoutines();
    // Ends the tweens and delayed calls of the round. Code that kept a reference to the old round,
    // such as ReportTile, can tell by it that the level has closed.
    mRound.Renew();
    mConditions.Reset();
    mEvents.RemoveAll();
    mMatchingSeqs.clear();
    mPressedTiles.clear();
    StopSuggesting();
    mSpawners->DestroyTileSpanwers();
    mGrid->OnClosedLevel();
    PuzzleCamera::OnClosedLevel();
}

void PuzzleBoard::OnDeactivated() {
    mSuggest->StopSuggestedMatch();
}

void PuzzleBoard::StopSuggesting() {
    mSuggest->StopSuggestedMatch();
    mSuggest->ClearSuggestedMatch();
}

void PuzzleBoard::OnStartPhase(int phaseNum) {
    mEvents.Invoke<BoardPhaseStarted>(phaseNum);
    // A phase without data of its own keeps the spawner group that is active.
    if (const LevelPhase* phase = mLevel->GetPhaseData(phaseNum)) mSpawners->SetActiveSpawner(phase->spawnerGroup);
    mSpawners->SetEntriesOf(mGrid->GetFlow());
    mGrid->OnStartPhase(phaseNum);
    mHasBegunToFill = true;
    // Only the first phase starts a refill here; later ones go straight to suggestions.
    if (phaseNum == 1) StartRoutine(mSpawners->Refill());
    else mSuggest->StartSuggestedMatch();
}

void PuzzleBoard::OnEndPhase(int phaseNum) {
    mEvents.Invoke<BoardPhaseEnd>(phaseNum);
    LetGoOfPressedTiles();
    StopSuggesting();
}

void PuzzleBoard::SetCurrentPhaseNum(int phaseNum) {
    mPhaseNum = phaseNum;
    mFrame->ShowPhase(*mLevel, phaseNum, PuzzleCamera::kNextPhaseSeconds);
}

void PuzzleBoard::OnStartGame() {
    // A group chosen through SetSelectedTile is resolved first, and suggestions start only if
    // there was none.
    if (!HandleDetectMatches()) mSuggest->StartSuggestedMatch();
}

void PuzzleBoard::OnEndGame(Ending ending) {
    OnStopRegenLevel();
    // An ending that may continue keeps the event marks, since OnContinueGame doesn't place them
    // again.
    if (ending == Ending::StageIsOver) DisableCollectEvent();
    LetGoOfPressedTiles();
    StopSuggesting();
    MatchingSequenceKill();
}

void PuzzleBoard::OnContinueGame() {
    mSuggest->StartSuggestedMatch();
    for (const Ref<Tile> tile : mGrid->GetAvailableCenterTiles()) {
        if (tile) tile->OnContinueGame();
    }
    mStage->CheckEndGame();
}

bool PuzzleBoard::CurrentlyHandleInput() const {
    return mIsOpen && !HasPBCondition(PBCondiType::TileExploed | PBCondiType::TileSwapping | PBCondiType::Awarding);
}

bool PuzzleBoard::IsStill() const {
    return !HasPBCondition(kBusyConditions | PBCondiType::Acting) && !CurrentlyMatching() &&
           !mGrid->IsExistRearrangingTile();
}

bool PuzzleBoard::IsResting() const {
    // The busy conditions are tested first, though IsStill covers them too, so a busy board is
    // answered without asking the spawners or the suggestions.
    return !HasPBCondition(kBusyConditions) && !mSpawners->IsRefilling() && !mSuggest->HasMovingMatchTiles() &&
           IsStill();
}

void PuzzleBoard::FixedUpdate() {
    if (!mIsOpen) return;
    TopUp();
    Flow& flow = mGrid->GetFlow();
    // Copied in each step, so a change to the configuration takes effect from the next step
    // without a reload.
    flow.Tuning() = PuzzleConfiguration::Instance().flow;
    flow.Lead();
    FeelLandings();
    mConditions.ReportHangs();
}

} // namespace game
