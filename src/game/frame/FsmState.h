#pragma once

#include <utility>

namespace game {

/// Something that is entered and left any number of times, as scenes and skills are. An override calls its base.
class FsmState {
public:
    virtual ~FsmState() = default;

    virtual bool IsEnter() const { return mIsEnter; }
    /// Paused, or overridden by another state.
    bool IsSuspended() const { return mIsSuspended; }
    void SetSuspended(bool suspended) { mIsSuspended = suspended; }

    /// False when it is entered already.
    virtual bool OnEnter() { return !std::exchange(mIsEnter, true); }
    /// False when it is not entered.
    virtual bool OnExit() { return std::exchange(mIsEnter, false); }
    virtual void OnOverride() { mIsSuspended = true; }
    virtual void OnPause() { mIsSuspended = true; }
    virtual void OnResume() { mIsSuspended = false; }
    virtual bool Update() { return true; }

private:
    bool mIsEnter = false;
    bool mIsSuspended = false;
};

} // namespace game
