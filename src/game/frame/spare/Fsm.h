#pragma once

#include "game/frame/FsmState.h"

namespace game {

/// Runs one state at a time, and changes states at the end of a frame. Its owner keeps the states alive.
class Fsm {
public:
    /// Happens in the next `LateUpdate`; until then the present state hears nothing more. Null enters none.
    void ChangeState(FsmState* state) {
        mExitState = true;
        mNextState = state;
    }
    /// Whether a change is pending.
    bool ExitState() const { return mExitState; }
    bool IsNullState() const { return !mCurrentState && !mNextState; }

    void Update() {
        if (IsRunning()) mCurrentState->Update();
    }
    void LateUpdate() {
        if (!mExitState) return;
        if (mCurrentState) mCurrentState->OnExit();
        mExitState = false;
        mCurrentState = std::exchange(mNextState, nullptr);
        if (mCurrentState) mCurrentState->OnEnter();
    }
    void OnApplicationPaused() {
        if (IsRunning()) mCurrentState->OnPause();
    }
    void OnApplicationResumed() {
        if (IsRunning()) mCurrentState->OnResume();
    }
    /// Forgets its states without leaving them.
    void OnDestroy() { mCurrentState = mNextState = nullptr; }

private:
    bool IsRunning() const { return mCurrentState && !mExitState; }

    bool mExitState = false;
    FsmState* mCurrentState = nullptr;
    FsmState* mNextState = nullptr;
};

} // namespace game
