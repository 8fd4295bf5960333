#pragma once

#include "engine/motion/Tween.h"

namespace engine {
namespace detail {

/// What stands behind a `Tween`.
class TweenState {
public:
    struct Step {
        float start = 0;
        std::shared_ptr<TweenState> tween;
        bool done = false; ///< In this run of the sequence.
    };

    bool IsActive() const { return outcome == Outcome::Pending && owner; }
    bool BelongsTo(const Referable& someone) const { return owner == &someone || (owner && object == &someone); }
    /// Its length in seconds, with its delay and all its runs.
    double Length() const;

    /// Shows the state so long after its start. True if that is its end.
    bool Seek(double seconds);
    /// Jumps to its end.
    void Complete();
    void Cancel();
    /// Ends it where it is, and tells those who asked.
    void Settle(Outcome how);
    /// Lets go of all that its functions hold, which may be a handle of itself.
    void Release();

    Ref<Referable> owner;
    Ref<Referable> object; ///< That of the owner.
    Tween::Channel channel = Tween::Channel::Other;
    Outcome outcome = Outcome::Pending;
    bool inSequence = false;
    bool seeking = false;

    Deadline start;
    std::optional<double> pausedAt;
    float delay = 0;
    float duration = 0;
    int runs = 1;
    int64_t run = 0;
    Looping looping = Looping::Restart;
    Curve curve = Ease::QuadOut;

    Tween::Show show;
    std::vector<Step> steps;
    std::vector<std::function<void()>> onArrival;
    std::vector<std::function<void()>> onCancel;

private:
    void SeekSteps(double seconds);
    void RewindSteps();
};

} // namespace detail

/// Plays all tweens, in the order of their start.
class TweenPlayer : public Service<TweenPlayer> {
public:
    ~TweenPlayer();

    void Add(std::shared_ptr<detail::TweenState> tween) { mTweens.push_back(std::move(tween)); }
    /// The active ones that are in no sequence.
    std::vector<std::shared_ptr<detail::TweenState>> TweensOf(const Referable& owner) const;
    void Advance();

private:
    std::vector<std::shared_ptr<detail::TweenState>> mTweens;
};

} // namespace engine
