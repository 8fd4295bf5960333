#pragma once

#include "engine/motion/AnimatedField.h"
#include "engine/motion/AnimationController.h"

namespace engine {

/// Plays an `AnimationController` on its object and what lies below.
///
/// It steps with the late updates, so a parameter shows in the tick in which it is set. A field that the present
/// state has no track for has its own value back. Switched off, the animator holds still; when its object is
/// deactivated it forgets state and parameters, and starts afresh the next time.
class Animator : public Component {
    COMPONENT(Animator, Component); // Fields: controller, realTime, speed.

public:
    const Asset<AnimationController>& Controller() const { return mController; }
    void SetController(Asset<AnimationController> controller);

    // A parameter that the controller doesn't know is ignored.

    /// It stays set until a transition takes it.
    void SetTrigger(std::string_view name) { SetInteger(name, 1); }
    void ResetTrigger(std::string_view name) { SetInteger(name, 0); }
    void SetBool(std::string_view name, bool value) { SetInteger(name, value ? 1 : 0); }
    void SetInteger(std::string_view name, int value);
    int GetInteger(std::string_view name) const;

    /// At once, from that share of the clip; earlier events are left out. False if there is no such state.
    bool Play(std::string_view state, float from = 0);
    /// Its name, length and whether it loops. Null before the first activation, and without a controller.
    const AnimationState* CurrentState() const { return mState; }
    bool IsIn(std::string_view state) const { return mState && mState->name == state; }
    /// The share of the clip that has played: it stops at 1, but in a loop 2.5 is the middle of the third run.
    float Progress() const;

    void OnActivated() override;
    void LateUpdate() override;
    void BeforeDraw() override;
    void OnDeactivated() override;
    void CheckTemplate(std::vector<std::string>& complaints) const override;

private:
    void ForgetFormerLife();
    void Rewind();
    void Enter(const AnimationState& state, float from);
    void BorrowFields();
    /// Exit times count only after a step, for which the progress before it is given.
    bool TakeTransition(std::optional<float> progressBefore);
    const Transition* FindTransition(std::optional<float> progressBefore) const;
    bool IsOpen(const Transition& transition, std::optional<float> progressBefore) const;
    /// Lets a tick pass and fires its events; answers like `Fire`.
    bool Advance();
    void Show();
    void ShowNow();
    /// False if the call has taken the animator out of its state, or stopped it.
    bool Fire(const AnimationEvent& event);

    Asset<AnimationController> mController;
    bool mRealTime = false;
    float mSpeed = 1;

    const AnimationState* mState = nullptr;
    double mSeconds = 0; ///< Into this run of the clip.
    int mRun = 0;
    size_t mNextEvent = 0;
    uint32_t mVisit = 0;  ///< Counts changes of state, so that one made by a call is noticed.
    bool mResting = true; ///< Nothing happens until a parameter changes.
    bool mShowDue = false;
    Ref<Component> mLife; ///< The life of its object to which the state belongs.
    std::vector<int> mParameters;
    std::vector<AnimatedField> mFields; ///< One for each target of the controller.
};

} // namespace engine
