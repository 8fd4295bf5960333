/*
 * Makes tweens and steers them through handles that share one `TweenState`. `Start` fills in the
 * state and gives it to the `TweenPlayer`, which moves it on; the calls chained after that change
 * the same state through `Changed`, and do nothing once it is over. A `Sequence` is a tween
 * without a show of its own, whose duration grows with the steps that it takes over.
 */
#include "engine/motion/Tween.h"

#include "engine/motion/TweenPlayer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

using detail::TweenState;

namespace {

// A tween whose owner is gone isn't active, so it is left alone here; `TweenPlayer::Advance`
// cancels it and runs its cancel actions.
void KillState(TweenState& tween, Completion completion) {
    if (!tween.IsActive()) return;
    if (completion == Completion::Run) tween.Complete();
    else tween.Cancel();
}

void AddStep(TweenState& sequence, const std::shared_ptr<TweenState>& step, float start) {
    if (!step || !step->IsActive()) return;
    ASSERT(!step->inSequence && step->runs != kForever);
    // From now on the player skips the step and drops it from its list; the sequence keeps it
    // alive and seeks it.
    step->inSequence = true;
    sequence.steps.push_back({start, step});
    // A step at 0.2 with a delay of 0.1 and two runs of 0.3 ends at 0.9. A shorter one beside it
    // changes nothing.
    sequence.duration = std::max(sequence.duration, start + static_cast<float>(step->Length()));
}

} // namespace

Tween Tween::Start(Referable& owner, float seconds, Show show, Channel channel) {
    Tween tween;
    TweenState& state = *(tween.mState = std::make_shared<TweenState>());
    const auto* component = dynamic_cast<const Component*>(&owner);
    state.owner = owner;
    // With the object noted as well, `TweensOf` finds a component's tweens when asked for its
    // object.
    state.object = component ? component->Object() : owner;
    state.channel = channel;
    state.start = Clock::Get().After(0, Time::Game);
    state.duration = std::max(0.0f, seconds);
    state.show = std::move(show);
    TweenPlayer::Get().Add(tween.mState);
    return tween;
}

template <class Change> Tween Tween::Changed(Change change) const {
    if (IsActive()) change(*mState);
    return *this;
}

Tween Tween::With(Curve curve) const {
    return Changed([&](TweenState& state) { state.curve = std::move(curve); });
}

Tween Tween::After(float delaySeconds) const {
    return Changed([&](TweenState& state) { state.delay = std::max(0.0f, delaySeconds); });
}

Tween Tween::In(Time time) const {
    return Changed([&](TweenState& state) { state.start = Clock::Get().After(0, time); });
}

Tween Tween::Loop(int runs, Looping looping) const {
    return Changed([&](TweenState& state) {
        ASSERT((runs > 0 || runs == kForever) && (looping == Looping::Restart || state.steps.empty()));
        state.runs = runs;
        state.looping = looping;
    });
}

Tween Tween::Exclusive() const {
    return Changed([](TweenState& state) {
        for (const auto& other : TweenPlayer::Get().TweensOf(*state.object)) {
            // `Other` counts as a channel like the rest, so tweens of one's own kind and whole
            // sequences drive each other out. Steps inside a sequence are not in the list and go
            // on.
            if (other.get() != &state && other->channel == state.channel) other->Cancel();
        }
    });
}

Tween Tween::Then(std::function<void()> action) const {
    return Changed([&](TweenState& state) {
        if (action) state.onArrival.push_back(std::move(action));
    });
}

Tween Tween::IfCancelled(std::function<void()> action) const {
    return Changed([&](TweenState& state) {
        if (action) state.onCancel.push_back(std::move(action));
    });
}

Outcome Tween::GetOutcome() const {
    // Until the player has noticed that the owner is gone, the stored outcome is still pending;
    // the handle already answers that it is cancelled.
    if (!mState || (mState->outcome == Outcome::Pending && !mState->owner)) return Outcome::Cancelled;
    return mState->outcome;
}

void Tween::Pause() const {
    if (IsActive() && !mState->pausedAt) mState->pausedAt = Clock::Get().Now(mState->start.time);
}

void Tween::Play() const {
    if (!IsActive() || !mState->pausedAt) return;
    // The start moves by the length of the pause: started at 10, paused at 12 and played at 15, it
    // counts from 13 and goes on 2 seconds in.
    mState->start.seconds += Clock::Get().Now(mState->start.time) - *mState->pausedAt;
    mState->pausedAt.reset();
}

void Tween::Kill(Completion completion) const {
    if (mState) KillState(*mState, completion);
}

Sequence::Sequence(Referable& owner) : Tween(Start(owner, 0, nullptr)) {}

Sequence Sequence::Append(const Tween& tween) const {
    if (IsActive()) AddStep(*mState, tween.mState, mState->duration);
    return *this;
}

Sequence Sequence::Join(const Tween& tween) const {
    // After a step of 0.2, a joined one of 0.5 starts at 0 too, and the next `Append` follows at
    // 0.5.
    if (IsActive()) AddStep(*mState, tween.mState, mState->steps.empty() ? 0 : mState->steps.back().start);
    return *this;
}

Sequence Sequence::Wait(float seconds) const {
    return IsActive() ? Append(Start(*mState->owner, seconds, nullptr)) : *this;
}

Sequence Sequence::Call(std::function<void()> action) const {
    return IsActive() ? Append(Start(*mState->owner, 0, nullptr).Then(std::move(action))) : *this;
}

void KillTweens(const Referable& owner, Completion completion) {
    // The list is a copy, so actions may start tweens meanwhile; one that such an action has ended
    // is passed over by `KillState`.
    for (const auto& tween : TweenPlayer::Get().TweensOf(owner)) KillState(*tween, completion);
}

bool IsTweening(const Referable& owner) {
    return !TweenPlayer::Get().TweensOf(owner).empty();
}

} // namespace engine
