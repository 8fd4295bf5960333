/*
 * Holds one current expression and plays its animation. Events pass through ChangeExpression,
 * which lets only a higher enum value through, while SetExpressionState replaces whatever is
 * shown. Play starts the animation together with a routine that goes back to idle when it is over.
 * The order of the ExpressionAni values is therefore the order of priority, and SetLimitValue has
 * to run before the worried idle can follow the table's threshold.
 */
#include "game/stage/screen/UIExpressionAniEvent.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/motion/Animator.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/view/BoardAndScreen.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {
namespace {

/// How long she holds the last pose of an expression.
constexpr float kHoldSeconds = 0.1f;
/// Nearly every big move collects for a goal, and its compliment follows a little later than this.
constexpr float kProgressOutranksSeconds = 0.15f;
constexpr int kWaysToSayGood = 2;

/// A state of characters/lumi.anim.
std::string StateNameOf(ExpressionAni expression) {
    std::string name = ToLowerAscii(EnumName(expression));
    // GOOD has numbered states, such as good1, and one is picked at random each time it plays.
    if (expression == ExpressionAni::GOOD) name += std::to_string(Chance::Get().Looks().Range(1, kWaysToSayGood + 1));
    return name;
}

ExpressionAni ExpressionFor(ComplimentType type) {
    switch (type) {
    case ComplimentType::Good: return ExpressionAni::GOOD;
    case ComplimentType::Great: return ExpressionAni::GREAT;
    case ComplimentType::Excellent: return ExpressionAni::EXCELLENT;
    case ComplimentType::Awesome: return ExpressionAni::AWESOME;
    default: return ExpressionAni::IDLE;
    }
}

} // namespace

DESCRIBE(UIExpressionAniEvent) {
    FIELD(mAni);
    FIELD(mAttackerPos).Optional();
}

void UIExpressionAniEvent::OnCreated() {
    UIEvent::AddEvent<EventChangeExpression, &UIExpressionAniEvent::ChangeExpression>(*this);
    UIEvent::AddEvent<EventHideExpression, &UIExpressionAniEvent::HideExpression>(*this);
    UIEvent::AddEvent<EventStageFailAction, &UIExpressionAniEvent::OnStageFail>(*this);
}

void UIExpressionAniEvent::SetLimitValue() {
    mIdeleBad1 = GameTableManager::Instance()->SystemConf()->mirelleTurnA;
}

void UIExpressionAniEvent::SetExpressionState(ExpressionAni expression) {
    // Asking for the expression already shown does nothing, so repeated events neither restart the
    // animation nor extend the PROGRESS deadline.
    if (expression == ExpressionAni::BAD || expression == ExpressionAni::SUGGEST || expression == mCurState) return;
    mCurState = expression;
    if (expression == ExpressionAni::PROGRESS)
        mProgressOutranksUntil = Clock::Get().After(kProgressOutranksSeconds, Time::Game);
    Play();
}

void UIExpressionAniEvent::SetLimitCountAni() {
    // Relies on the idle states standing first in the enum, up to IDLE_BAD2. A higher expression
    // is left to finish, and the limit is looked up when it ends.
    if (mCurState <= ExpressionAni::IDLE_BAD2) ReturnToIdle();
}

void UIExpressionAniEvent::ExpressionCompliment(ComplimentType type) {
    // A compliment 0.1 seconds after PROGRESS began must still outrank it to show; one after 0.2
    // seconds replaces it directly.
    const bool hasPointed = mCurState == ExpressionAni::PROGRESS && Clock::Get().Reached(mProgressOutranksUntil);
    if (hasPointed) SetExpressionState(ExpressionFor(type));
    else ChangeExpression({ExpressionFor(type)});
}

Vec2 UIExpressionAniEvent::GetWorldPosition() const {
    const SceneObject& target = mAttackerPos ? *mAttackerPos : mAni->Object();
    return UIScreenToPuzzleBoardPoint(target.WorldPosition());
}

void UIExpressionAniEvent::ChangeExpression(const ExpressionData& data) {
    if (data.mExpression > mCurState) SetExpressionState(data.mExpression);
}

void UIExpressionAniEvent::HideExpression(const BoolEventData& isHide) {
    mAni->Object().SetActive(!isHide.mValue);
    if (!isHide.mValue) Play(); // A hidden animator has forgotten its state.
}

void UIExpressionAniEvent::Play() {
    // The routine of the previous expression would otherwise send her to idle in the middle of
    // this one.
    StopAllRoutines();
    mAni->Play(StateNameOf(mCurState));
    if (mCurState != ExpressionAni::WIN) StartRoutine(ReturnToIdleWhenOver());
}

Routine UIExpressionAniEvent::ReturnToIdleWhenOver() {
    const AnimationState* state = mAni->CurrentState();
    // A looping state has no end to wait for, so it stays until something replaces it.
    if (!state || state->loops) co_return;
    co_await Seconds(state->length + kHoldSeconds);
    ReturnToIdle();
}

void UIExpressionAniEvent::ReturnToIdle() {
    const PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    const PuzzleBoard* board = stage.CurrentPhaseBoard();
    // Without a board, during the awarding or after a win, she keeps her last expression.
    if (!board || board->CurrentlyAwarding() || stage.GetOutcome() == Outcome::Won) return;
    // With a threshold of 5, a limit of 5 worries her and 6 does not.
    SetExpressionState(stage.CurrentLimit() <= mIdeleBad1 ? ExpressionAni::IDLE_BAD1 : ExpressionAni::IDLE);
}

} // namespace game
