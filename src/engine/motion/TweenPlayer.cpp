/*
 * Moves tweens on by working out their state from the time since their start, rather than adding
 * up ticks. `Advance` seeks each tween that is due, and a sequence seeks its steps in turn, on its
 * own time. An end goes through `Settle`, which fixes the outcome and runs the actions; only
 * afterwards does `Advance` release the functions and clear the list.
 */
#include "engine/motion/TweenPlayer.h"

#include <cmath>
#include <limits>

namespace engine {

using detail::TweenState;

namespace {

constexpr double kEndless = std::numeric_limits<double>::infinity();

} // namespace

double TweenState::Length() const {
    return runs == kForever ? kEndless : delay + static_cast<double>(duration) * runs;
}

bool TweenState::Seek(double seconds) {
    if (seconds < delay) return false;
    const bool ends = seconds >= Length();
    const bool atEndOfRun = ends || duration == 0;
    // With runs of 2 seconds, 5 seconds are 2.5 runs: run 2, share 0.5. The end of three runs is
    // run 2 at share 1, not run 3 at 0. An endless tween sent to its end finishes the run it is
    // in.
    const double runsDone =
        atEndOfRun ? (runs == kForever ? static_cast<double>(run) : runs - 1) : (seconds - delay) / duration;
    const auto newRun = static_cast<int64_t>(runsDone);
    const double share = atEndOfRun ? 1 : runsDone - static_cast<double>(newRun);

    seeking = true;
    // Steps that the last tick left unfinished are brought to their end, actions included, before
    // the new run starts them afresh.
    if (std::exchange(run, newRun) < newRun) {
        SeekSteps(kEndless);
        RewindSteps();
    }
    SeekSteps(atEndOfRun ? kEndless : share * duration);
    // Odd runs go back, so two runs end at share 0, where they began.
    const bool backwards = looping == Looping::PingPong && run % 2 == 1;
    if (show) show(curve.At(static_cast<float>(backwards ? 1 - share : share)));
    seeking = false;
    return ends;
}

void TweenState::SeekSteps(double seconds) {
    for (size_t i = 0; i < steps.size() && IsActive(); ++i) {
        TweenState& tween = *steps[i].tween;
        // Before its start a step gets a negative time, which `Seek` turns down. A step that is
        // done isn't sought again in this run, so its actions run once.
        if (steps[i].done || !tween.IsActive() || !tween.Seek(seconds - steps[i].start)) continue;
        steps[i].done = true;
        // The step stays active, since the sequence may loop.
        for (size_t action = 0; action < tween.onArrival.size() && tween.IsActive(); ++action)
            tween.onArrival[action]();
    }
}

void TweenState::RewindSteps() {
    for (Step& step : steps) {
        step.done = false;
        step.tween->run = 0;
        step.tween->RewindSteps();
    }
}

void TweenState::Complete() {
    // Asked from inside one of its own steps, it can only stop where it is.
    if (!seeking) Seek(kEndless);
    if (IsActive()) Settle(Outcome::Arrived);
}

void TweenState::Cancel() {
    // This doesn't ask `IsActive`, which is false once the owner is gone, since the cancel actions
    // must run then too.
    if (outcome == Outcome::Pending) Settle(Outcome::Cancelled);
}

void TweenState::Settle(Outcome how) {
    // Set before any action runs, so that a `Kill` from inside one finds the tween over and
    // doesn't settle it twice.
    outcome = how;
    for (const Step& step : steps) {
        if (step.done) step.tween->outcome = Outcome::Arrived;
        else step.tween->Cancel();
    }
    for (const auto& action : how == Outcome::Arrived ? onArrival : onCancel) {
        // An arrival action may destroy the owner; those after it are then left out.
        if (owner || how == Outcome::Cancelled) action();
    }
}

void TweenState::Release() {
    for (const Step& step : steps) step.tween->Release();
    show = nullptr;
    onArrival.clear();
    onCancel.clear();
}

TweenPlayer::~TweenPlayer() {
    for (const auto& tween : std::exchange(mTweens, {})) tween->Release();
}

std::vector<std::shared_ptr<TweenState>> TweenPlayer::TweensOf(const Referable& owner) const {
    std::vector<std::shared_ptr<TweenState>> found;
    for (const auto& tween : mTweens) {
        // A slot is null while `Advance` clears its list, and a destructor run by that may ask
        // here.
        if (tween && tween->IsActive() && !tween->inSequence && tween->BelongsTo(owner)) found.push_back(tween);
    }
    return found;
}

void TweenPlayer::Advance() {
    const Clock& clock = Clock::Get();
    // By index, since tweens start tweens.
    for (size_t i = 0, count = mTweens.size(); i < count; ++i) {
        TweenState& tween = *mTweens[i];
        if (tween.inSequence) continue;
        if (!tween.owner) tween.Cancel();
        if (!tween.IsActive() || tween.pausedAt || !clock.Reached(tween.start)) continue;
        const bool ends = tween.Seek(clock.Now(tween.start.time) - tween.start.seconds);
        if (ends && tween.IsActive()) tween.Settle(Outcome::Arrived);
    }
    for (size_t i = 0; i < mTweens.size(); ++i) { // NOLINT(modernize-loop-convert): a destructor may start tweens
        const bool over = mTweens[i]->outcome != Outcome::Pending;
        // A step leaves the list without `Release`, for its sequence still needs its functions.
        if (mTweens[i]->inSequence) mTweens[i] = nullptr;
        else if (over) std::exchange(mTweens[i], nullptr)->Release();
    }
    std::erase(mTweens, nullptr);
}

} // namespace engine
