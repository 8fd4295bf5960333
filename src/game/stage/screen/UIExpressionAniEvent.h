#pragma once

#include "engine/core/Clock.h"
#include "game/frame/UIEventData.h"

namespace engine {
class Animator;
}

namespace game {

enum class ComplimentType;

/// Lumi beside the board. What happens in the stage only ever lifts her to a higher `ExpressionAni`; when that has
/// played she is idle again, or worried if little of the limit is left. A win lasts.
class UIExpressionAniEvent final : public Component {
    COMPONENT(UIExpressionAniEvent, Component);

public:
    // For each stage.
    void SetLimitValue();
    void InitAni() { SetExpressionState(ExpressionAni::IDLE); }

    /// Whatever she shows now. She has no face for `BAD` and `SUGGEST`.
    void SetExpressionState(ExpressionAni expression);
    /// The limit has changed.
    void SetLimitCountAni();
    /// It may cut short the end of `PROGRESS`, though that is the higher one.
    void ExpressionCompliment(ComplimentType type);
    /// The point that monsters aim at, in the board's world.
    Vec2 GetWorldPosition() const;

private:
    void OnCreated() override;
    void ChangeExpression(const ExpressionData& data);
    void HideExpression(const BoolEventData& isHide);
    void OnStageFail() { SetExpressionState(ExpressionAni::STUN); }

    void Play();
    Routine ReturnToIdleWhenOver();
    void ReturnToIdle();

    Link<Animator> mAni;
    Link<SceneObject> mAttackerPos;

    ExpressionAni mCurState = ExpressionAni::IDLE;
    Deadline mProgressOutranksUntil;
    int mIdeleBad1 = 0; ///< With so much of the limit left, or less, she worries.
};

} // namespace game
