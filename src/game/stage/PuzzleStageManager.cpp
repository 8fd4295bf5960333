#include "game/stage/PuzzleStageManager.h"

#include "engine/core/Describe.h"
#include "game/ads/AdManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/scenes/Messages.h"
#include "game/stage/StageMusic.h"
#include "game/stage/commands/SkillItemUse.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "game/stage/popups/UIStagePausePopup.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/UIStageSkillItemBoosterPopup.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(PuzzleStageManager) {}

PuzzleStageManager::PuzzleStageManager() : mScore(std::make_unique<GameState>()) {}

PuzzleStageManager::~PuzzleStageManager() = default;

PuzzleBoard* PuzzleStageManager::CurrentPhaseBoard() const {
    return mScroller ? mScroller->CurrentBoard() : nullptr;
}

PuzzleBoardScroller* PuzzleStageManager::CurrentScroller() const {
    return mScroller.Get();
}

IPuzzleScreen* PuzzleStageManager::CurrentScreen() {
    return mScreen.Get();
}

void PuzzleStageManager::StartGame() {
    LogManager::GetLogValue().Initialize();
    LogManager::GetLogValue().StageLimitAdd(mStage->limitValue);
    ScoreEventCheck();
    mScroller->StartPhase([this] { AnnounceGoals(); });
    SoundManager::PlaySound(GetBgmSound(mStage.Get()));
    QuestManager::Instance()->BlockDataClear();
    SkillManager::Instance()->CreateSkills();
}

void PuzzleStageManager::AnnounceGoals() {
    CurrentPhaseBoard()->OnStartPhase(mScroller->CurrentPhaseNum());
    const auto whenAnnounced = [this, round = Ref<Lifetime>(CurrentPhaseBoard()->Round())] {
        if (!round) return;
        StageStartUseItem();
        if (AdManager::Instance()->UsePlayReward(AdApiType::STAGE_BOOSTER)) SetAdViewBooster();
    };
    auto* alarm = UIManager::Instance()->OpenModalWindow<UIMissionAlarmPopup>();
    if (!alarm) return whenAnnounced();
    alarm->OpenPopup(mMap->difficulty, mScroller->GetPhaseTotalGoalList(), whenAnnounced,
                     BossesOn(*CurrentPhaseBoard()));
}

void PuzzleStageManager::StageStartUseItem() {
    std::vector<int> items = std::exchange(StageStartUseItemList, {});
    // The player's other device may have spent one while the stage was loading.
    std::erase_if(items, [](int item) { return CachingManager::Instance()->GetItemCount(item) < 1; });
    if (items.empty()) return StageStart();
    Send(SkillItemUseMsg{items, LastSelectedStage});
    PuzzleBoard& board = *CurrentPhaseBoard();
    UIStageSkillItemBoosterPopup::Open(board, items, [this, round = Ref<Lifetime>(board.Round())] {
        if (round) StageStart();
    });
}

void PuzzleStageManager::StageStart() {
    mState = StageState::Started;
    mOutcome = Outcome::Playing;
    mHandlesInput = true;
    RestartCountdown();
    CurrentPhaseBoard()->OnStartGame();
    if (mLimit < 1) CheckEndGame();
    AdManager::Instance()->SetInterstitialReserveFlag(true);
    StartRoutine(LessonRoutine());
}

void PuzzleStageManager::Update() {
    if (mState == StageState::Started) ChangePhaseIfDue();
    // Time may run out, or the last move be judged, while a helper is being aimed.
    if (mBoosterState && !TakesTaps()) UIEvent::Invoke<EventSkillCancel>();
    if (!TakesTaps()) return;
    if (mBoosterState) CurrentPhaseBoard()->HandleBoosterInput(*mBoosterState);
    else CurrentPhaseBoard()->HandleInput();
}

/// From the end of the announcement until the try is won, lost or out of moves.
bool PuzzleStageManager::IsInPlay() const {
    return mOutcome == Outcome::Playing && mState != StageState::Idle && mState != StageState::Finished;
}

// The end check follows the last move only when its blocks have gone, so the limit is asked here too.
bool PuzzleStageManager::TakesTaps() const {
    return IsInPlay() && mState == StageState::Started && mHandlesInput && mLimit > 0 && CurrentPhaseBoard();
}

bool PuzzleStageManager::AwaitsMove() const {
    return TakesTaps() && !BoosterMode() && !mCheckGameRoutine.IsRunning() &&
           CurrentPhaseBoard()->CurrentlyHandleInput() && CurrentPhaseBoard()->IsResting();
}

void PuzzleStageManager::OnChangeStageState(StageState state) {
    if (std::exchange(mState, state) == state) return;
    if (state == StageState::PhaseTransStarted) UIEvent::Invoke<EventPhaseTransStart>();
}

void PuzzleStageManager::OnPauseButtonPressed() {
    if (!IsInPlay() || mState != StageState::Started) return;
    auto* popup = UIManager::Instance()->OpenModalWindow<UIStagePausePopup>();
    if (!popup) return;
    mState = StageState::Paused;
    mIsPausedByPlayer = true;
    popup->OpenPopup([this] {
        mIsPausedByPlayer = false;
        Resume();
    });
}

/// One reason for `Paused` is over. Play goes on unless there is another.
void PuzzleStageManager::Resume() {
    if (!IsInPlay() || mState != StageState::Paused || mIsPausedByPlayer || mIsRecoloring) return;
    if (IsAtItsEnd()) CheckEndGame();
    else mState = StageState::Started;
}

void PuzzleStageManager::NextPhase(int phaseNum) {
    if (!mScroller || phaseNum > mScroller->LastPhaseNum()) return;
    // A block tells of its arrival only once, and may do so while play stands still.
    mReachedPhase = std::max(mReachedPhase, phaseNum);
    if (mState == StageState::Started) ChangePhaseIfDue();
}

void PuzzleStageManager::ChangePhaseIfDue() {
    if (!mScroller || !mScroller->CanNextPhase(mReachedPhase)) return;
    mContinueRegenCount = 0;
    OnChangeStageState(StageState::PhaseTransStarted);
    mScroller->OnChangePhase(mReachedPhase, [this] {
        if (mScreen) mScreen->SetPhase(mScroller->CurrentPhaseNum());
        if (mState != StageState::PhaseTransStarted) return;
        OnChangeStageState(StageState::PhaseTransFinished);
        OnChangeStageState(StageState::Started);
        // No end check runs while the camera moves, and the last move may have set it off.
        if (IsAtItsEnd()) CheckEndGame();
    });
}

} // namespace game
