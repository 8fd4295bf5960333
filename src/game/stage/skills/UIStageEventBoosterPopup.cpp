/*
 * Opens the streak window, starts the replacement of blocks after a short delay and closes once
 * both the shortest showing time and the replacement are over. `mReplacement` goes from `Waiting`
 * through `Running` to `Over`, and only `Waiting` lets the replacement start, so the routine and
 * an early `Close` can both ask for it without doing it twice.
 */
#include "game/stage/skills/UIStageEventBoosterPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kSecondsBeforeReplacing = 0.5f;
constexpr float kLeastSecondsShown = 1.2f;

} // namespace

DESCRIBE(UIStageEventBoosterPopup) {
    FIELD(mStep);
}

void UIStageEventBoosterPopup::OpenPopup(int step, Callback onClose) {
    auto* popup = UIManager::Instance()->OpenModalWindow<UIStageEventBoosterPopup>();
    if (popup) popup->Open(step, std::move(onClose));
    else if (onClose) onClose();
}

void UIStageEventBoosterPopup::Open(int step, Callback onClose) {
    // The callback is handed over before the checks, so that closing at once still has it to run.
    OpenPopup(std::move(onClose));
    mBoard = PuzzleStageManager::Instance()->CurrentPhaseBoard();
    if (!mBoard || mReplaceBoosterEvent.StartBoosterEvent(*mBoard, step).empty()) return ClosePopup();

    mReplacement = Replacement::Waiting;
    mBoard->Events().Add<ReplaceTileEvent, &UIStageEventBoosterPopup::OnReplaceTileEvent>(*this);
    UIEvent::SendHideExpression(true);
    ShowStep(step);
    StartRoutine(Play());
}

void UIStageEventBoosterPopup::ShowStep(int step) {
    mStep->SetText(FilledText(TextId::StreakBonus, step));
}

Routine UIStageEventBoosterPopup::Play() {
    co_await Seconds(kSecondsBeforeReplacing);
    ReplaceBoosterInvoke();
    // The remaining 0.7 seconds, which make 1.2 in all.
    co_await Seconds(kLeastSecondsShown - kSecondsBeforeReplacing);
    // A board that has gone also ends the wait, as its replacement may never report back.
    co_await While([this] { return mBoard && mReplacement == Replacement::Running; });
    ClosePopup();
}

void UIStageEventBoosterPopup::ReplaceBoosterInvoke() {
    if (mReplacement != Replacement::Waiting || !mBoard) return;
    // Set before `Resolve`, so that a callback that runs within that call is not overwritten.
    mReplacement = Replacement::Running;
    mReplaceBoosterEvent.Resolve(*mBoard, [self = Ref(*this), opening = Opening()] {
        // The answer may arrive after the window has closed and opened again; the opening it was
        // started for must still be the current one.
        if (self && self->Opening() == opening) self->mReplacement = Replacement::Over;
    });
}

void UIStageEventBoosterPopup::OnReplaceTileEvent(const Ref<Tile>& made) {
    if (made) made->Board().PlayTileEffect(mReplaceBoosterEvent.GetReplaceFxIndex(), {.position = made->GetPosition()});
}

void UIStageEventBoosterPopup::Close() {
    // Within the first half second this starts the replacement that `Play` has not reached yet;
    // later it does nothing.
    ReplaceBoosterInvoke();
    UIBasePopup::Close();
}

void UIStageEventBoosterPopup::OnDeactivated() {
    UIBasePopup::OnDeactivated();
    mReplacement = Replacement::Over;
    if (!mBoard) return;
    mBoard->Events().Remove<ReplaceTileEvent, &UIStageEventBoosterPopup::OnReplaceTileEvent>(*this);
    UIEvent::SendHideExpression(false);
}

} // namespace game
