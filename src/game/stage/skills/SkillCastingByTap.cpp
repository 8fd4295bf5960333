/*
 * Lets the player aim a skill by tapping and confirm it with a second tap at the same target.
 * OnEnter opens an input lock and puts the stage in InputMode; taps then arrive at the two OnInput
 * methods, one for tiles and one for places. Aim stores the target and shows its range, while
 * Confirm waits for acting pieces before it spends the item. Cancelling goes back to None and
 * spends nothing.
 */
#include "game/stage/skills/SkillCastingByTap.h"

#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/skills/Skill.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/SkillTargets.h"
#include "game/stage/skills/UIStageInputLock.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// A tap that is nearer than this to the one before confirms it.
constexpr float kSamePlace = kCellSize / 2;

PuzzleStageManager& Stage() {
    return *PuzzleStageManager::Instance();
}

const std::vector<EventSkillData>& Inputs() {
    return SkillManager::Instance()->GetSkillInputData();
}

void Refuse() {
    UIWindowToast::Open(TextId::SkillTargetRefused);
}

/// It lies over the board, and whoever aims at another target needs to see that.
void TakeRefusalBack() {
    if (auto* toast = UIManager::Instance()->FindUIWindow<UIWindowToast>(Inactive::Skip)) toast->CloseImmediate();
}

} // namespace

bool SkillCastingByTap::OnEnter() {
    if (!SkillCasting::OnEnter()) return false;
    mInputLock = UIManager::Instance()->OpenModalWindow<UIStageInputLock>();
    if (!mInputLock) {
        // Without the lock the player couldn't cancel through it, so the skill is put back at
        // once. That already runs OnExit, before this method returns false.
        SkillCancel();
        return false;
    }
    mInputLock->SetData(mSkill.Row());
    mInputLock->SetSkilCancelCallback([this, aiming = Ref<Lifetime>(mAiming)] {
        if (aiming) SkillCancel();
    });
    mInputStartTime = Clock::Get().Now(Time::Game);
    Stage().OnChangedBoostMode(BoosterModeType::InputMode, this);
    return true;
}

bool SkillCastingByTap::OnExit() {
    // From here on the lock's cancel callback does nothing, even if it is called while the lock
    // closes.
    mAiming.Renew();
    mConfirming.StopAll();
    if (const Ref<UIStageInputLock> lock = std::exchange(mInputLock, nullptr)) lock->OnClose();
    Stage().OnChangedBoostMode(BoosterModeType::InputExit);
    return SkillCasting::OnExit();
}

bool SkillCastingByTap::InputAvaliave(const Tile& tile) const {
    return tile.IsSkillExplode() && InputBlockDataCheck(mSkill.Row(), tile);
}

TileList SkillCastingByTap::GetExplosionList() const {
    const PuzzleBoard* board = Stage().CurrentPhaseBoard();
    return board ? TilesAimedAt(*board, *mSkill.Row().table, Inputs()) : TileList();
}

void SkillCastingByTap::OnInput(Tile& tile) {
    // A tile that is already the target confirms, and this is asked first. Another tile becomes
    // the target if the skill may hit it; one that it may not hit leaves the old aim in place.
    if (SkillManager::Instance()->IsHaveInputData(tile)) Confirm();
    else if (InputAvaliave(tile)) Aim(InputOf(tile));
    else Refuse();
}

void SkillCastingByTap::OnInput(Vec2 worldPosition) {
    const PuzzleBoard& board = *Stage().CurrentPhaseBoard();
    // A tap on the part of the grid that belongs to another phase is ignored without a message.
    if (board.Grid().GetPhaseNumToPosition(worldPosition) != board.GetCurrentPhaseNum()) return;
    const auto isNear = [&](const EventSkillData& input) {
        // The comparison is strict: a tap 0.4 cells from the stored point confirms, while one
        // exactly 0.5 cells away aims anew.
        return Distance(input.mTouchPos, worldPosition) < kSamePlace;
    };
    if (std::ranges::any_of(Inputs(), isNear)) Confirm();
    else Aim({.mTouchPos = worldPosition});
}

void SkillCastingByTap::Aim(const EventSkillData& target) {
    TakeRefusalBack();
    // A confirmation still waiting was meant for the old target. Left running, it would spend the
    // item on the new one.
    mConfirming.StopAll();
    // Clearing first keeps one target at a time, so the next tap is compared with the latest aim
    // alone.
    SkillManager::Instance()->ClearInputData();
    SkillManager::Instance()->AddInputData(target);
    if (mInputLock) mInputLock->SelectPreview(target);
    Stage().OnChangedBoostMode(BoosterModeType::ShowRange, this);
}

void SkillCastingByTap::Confirm() {
    // Repeated taps restart the wait, so that no two routines can each spend an item.
    mConfirming.StopAll();
    mConfirming.Start(UseWhenNoPieceActs());
}

/// A boss in its move may be out of reach, or may take the target away. Nothing is spent until that is over.
Routine SkillCastingByTap::UseWhenNoPieceActs() {
    const Ref<PuzzleBoard> board = Stage().CurrentPhaseBoard();
    while (board && board->HasPBCondition(PBCondiType::Acting)) co_await NextFrame();
    // The boss's move may have ended the stage, which then puts the helper back.
    if (!Stage().TakesTaps()) co_return;
    // The targets are worked out afresh after the wait, since the pieces may have changed. If none
    // is left, the player is told so, and the skill stays in Casting with its item unspent.
    if (GetExplosionList().empty()) Refuse();
    else SkillUse();
}

void SkillCastingByTap::SkillCancel() {
    // This runs OnExit first, which closes the lock and ends the input mode, before the board
    // starts suggesting matches again.
    mSkill.ChangeState(SkillState::None);
    if (Stage().TakesTaps()) Stage().CurrentPhaseBoard()->Suggest().StartSuggestedMatch();
}

} // namespace game
