/*
 * Plays a controller's states on an object. A late update tries transitions, lets time pass, fires
 * the events that fall due, shows the tracks and then tries transitions again, now with exit
 * times. The calls it sends may change the state, swap the controller or switch the animator off,
 * so mVisit is compared around them and local references keep the controller alive. Fields are
 * borrowed while a state moves them and given back otherwise.
 */
#include "engine/motion/Animator.h"

#include "engine/core/Describe.h"

namespace engine {
namespace {

using Test = Transition::Condition::Test;

/// Nine ticks add up to a little less than 0.15f, and shall reach it.
constexpr double kSlack = 1e-4;

/// The nearest object, from this one upwards, on which a component has the operation.
std::pair<SceneObject*, const Operation*> FindReceiver(SceneObject& start, std::string_view name) {
    for (SceneObject* object = &start; object; object = object->Parent()) {
        for (const Component& component : object->Components()) {
            if (const Operation* operation = component.Type().FindOperation(name)) return {object, operation};
        }
    }
    return {};
}

Result<> CheckEvent(SceneObject& start, const CallText& call) {
    if (const Operation* operation = FindReceiver(start, call.operation).second) {
        const Result<Argument> argument = call.ArgumentFor(*operation);
        return argument ? Result<>() : argument.Why();
    }
    std::vector<std::string_view> known;
    for (const SceneObject* object = &start; object; object = object->Parent()) {
        for (const Component& component : object->Components()) {
            for (const Operation& operation : component.Type().operations) known.push_back(operation.name);
        }
    }
    return Fail("nobody has an operation \"{}\".{}", call.operation, DidYouMean(call.operation, known));
}

} // namespace

DESCRIBE(Animator) {
    type.Field("controller", &Animator::mController);
    type.Field("realTime", &Animator::mRealTime);
    type.Field("speed", &Animator::mSpeed);
    OPERATION(SetTrigger);
}

void Animator::SetController(Asset<AnimationController> controller) {
    // Comes before the fields and the controller are dropped: the fields must still put their
    // values back, and mState points into the old controller.
    Rewind();
    mFields.clear();
    mController = std::move(controller);
    if (IsRunning()) OnActivated();
}

void Animator::SetInteger(std::string_view name, int value) {
    if (!mController) return;
    // Comes before the value is stored, since Rewind clears the parameters and would take the new
    // one along.
    ForgetFormerLife();
    const std::vector<std::string>& names = mController->parameters;
    const auto found = std::ranges::find(names, name);
    if (found == names.end()) return;
    mParameters.resize(names.size());
    mParameters[found - names.begin()] = value;
    mResting = false;
}

int Animator::GetInteger(std::string_view name) const {
    for (size_t i = 0; i < mParameters.size(); ++i) {
        if (mController->parameters[i] == name) return mParameters[i];
    }
    return 0;
}

bool Animator::Play(std::string_view state, float from) {
    const AnimationState* found = mController ? mController->FindState(state) : nullptr;
    if (!found) return false;
    ForgetFormerLife();
    // A loop takes the fraction, so 2.25 starts at 0.25 and -0.25 at 0.75; a clip that plays once
    // is held between 0 and 1.
    Enter(*found, found->loops ? from - std::floor(from) : Clamp01(from));
    return true;
}

float Animator::Progress() const {
    if (!mState) return 0;
    // This also covers a clip of length 0, which counts as played at once and is never divided by.
    const bool atEnd = mSeconds + kSlack >= mState->length;
    return static_cast<float>(mRun + (atEnd ? 1 : mSeconds / mState->length));
}

void Animator::OnActivated() {
    ForgetFormerLife();
    if (!mState && mController && !mController->states.empty()) Enter(mController->states.front(), 0);
}

void Animator::OnDeactivated() {
    if (!Object().IsActive() && !Object().IsDestroyed()) Rewind();
}

// One that was switched off doesn't hear its object go back to the pool.
void Animator::ForgetFormerLife() {
    if (mState && !mLife) Rewind();
}

void Animator::Rewind() {
    ++mVisit;
    // Cleared before the fields are given back, since that can run other code. mShowDue must go
    // with it, as ShowNow would use the null state.
    mState = nullptr;
    mShowDue = false;
    mParameters.clear();
    for (AnimatedField& field : mFields) field.GiveBack();
}

void Animator::LateUpdate() {
    if (mResting || !mState) return;
    const Asset<AnimationController> held = mController; // A call may set another.
    // Those without an exit time come first, so that the new state moves in this very tick.
    TakeTransition(std::nullopt);
    if (!mState || !IsRunning()) return;
    const float before = Progress();
    if (!Advance()) return;
    Show();
    if (!mState || (mState->onUpdate && !Fire(*mState->onUpdate)) || TakeTransition(before)) return;
    // A finished clip without an update hook can't change until a parameter does. The exact
    // comparison holds because Progress yields a plain 1 at the end.
    mResting = !mState->loops && !mState->onUpdate && Progress() == 1;
}

void Animator::BeforeDraw() {
    if (std::exchange(mShowDue, false)) ShowNow();
}

bool Animator::Advance() {
    const AnimationState& state = *mState;
    mSeconds += Clock::Get().Delta(mRealTime ? Time::Real : Time::Game) * std::max(0.0f, mSpeed);
    if (!state.loops) mSeconds = std::min<double>(mSeconds, state.length);
    // With a length of 1 and events at 0.1 and 0.9, a step from 0.8 to 1.2 fires the later one,
    // wraps to 0.2 and fires the earlier one. The index moves on before each call, so an Enter
    // within the call can set it anew.
    while (true) {
        while (mNextEvent < state.events.size() && state.events[mNextEvent].time <= mSeconds + kSlack) {
            if (!Fire(state.events[mNextEvent++])) return false;
        }
        if (!state.loops || mSeconds + kSlack < state.length) return true;
        mSeconds -= state.length;
        mNextEvent = 0;
        ++mRun;
    }
}

bool Animator::TakeTransition(std::optional<float> progressBefore) {
    const Transition* taken = FindTransition(progressBefore);
    if (!taken) return false;
    // Triggers are used up before Enter, whose calls may set them again for the next state.
    for (const Transition::Condition& condition : taken->conditions) {
        if (condition.test == Test::Triggered) mParameters[condition.parameter] = 0;
    }
    Enter(mController->states[taken->to], 0);
    return true;
}

const Transition* Animator::FindTransition(std::optional<float> progressBefore) const {
    for (const Transition& transition : mController->transitions) {
        // A bool that stays set must not begin its state anew in every tick.
        const bool repeats = &mController->states[transition.to] == mState && !transition.HasTrigger();
        if (!repeats && IsOpen(transition, progressBefore)) return &transition;
    }
    for (const Transition& transition : mState->transitions) {
        if (IsOpen(transition, progressBefore)) return &transition;
    }
    return nullptr;
}

bool Animator::IsOpen(const Transition& transition, std::optional<float> progressBefore) const {
    if (transition.exit) {
        // In a loop the way out is open for a moment in each run.
        const auto passes = [&](float progress) { return std::floor(progress - *transition.exit); };
        if (!progressBefore || Progress() < *transition.exit) return false;
        // With an exit of 0.75, a step from 1.7 to 1.8 raises the count from 0 to 1 and opens the
        // way; from 1.8 to 1.9 it stays 1 and the way is shut.
        if (mState->loops && passes(Progress()) == passes(*progressBefore)) return false;
    }
    return std::ranges::all_of(transition.conditions, [this](const Transition::Condition& condition) {
        // Triggered and Unequal both hold when the value differs, and a trigger is compared with
        // 0, so any other number sets it off.
        return (mParameters[condition.parameter] == condition.value) == (condition.test == Test::Equal);
    });
}

void Animator::Enter(const AnimationState& state, float from) {
    const Asset<AnimationController> held = mController;
    const AnimationState* left = std::exchange(mState, &state);
    ++mVisit;
    mLife = *this;
    mSeconds = from * state.length;
    mRun = 0;
    // Started at 1 second, an event at 0.8 is left out, while one at 1 still fires in the next
    // step.
    mNextEvent = static_cast<size_t>(std::ranges::count_if(
        state.events, [this](const AnimationEvent& event) { return event.time < mSeconds - kSlack; }));
    mResting = false;
    mParameters.resize(mController->parameters.size());

    // From here on a step may run code that enters another state or rewinds; the rest is then left
    // to that newer visit. Even onExit already finds the new state in place.
    const uint32_t visit = mVisit;
    if (left && left->onExit) Fire(*left->onExit);
    if (mVisit == visit) BorrowFields();
    if (mVisit == visit) Show();
    if (mVisit == visit && state.onEnter) Fire(*state.onEnter);
}

void Animator::BorrowFields() {
    // Once the list has all targets, nothing is looked up again. A target that isn't found gets an
    // empty field, which keeps the indices of both lists equal.
    for (size_t i = mFields.size(); i < mController->targets.size(); ++i) {
        const Result<AnimatedField> field = AnimatedField::Find(Object(), mController->targets[i]);
        mFields.push_back(field ? *field : AnimatedField());
    }
    // All are given back before any is borrowed, since "scale" and "scale.x" are one value.
    for (size_t i = 0; mState && i < mFields.size(); ++i) {
        if (std::ranges::count(mState->tracks, i, &Track::target) == 0) mFields[i].GiveBack();
    }
    // Borrow leaves an already remembered value alone, so a field moved by two states in a row
    // goes back to what it was before the first.
    for (size_t i = 0; mState && i < mState->tracks.size(); ++i) mFields[mState->tracks[i].target].Borrow();
}

void Animator::Show() {
    if (mController->looksOnly) mShowDue = true;
    else ShowNow();
}

void Animator::ShowNow() {
    // After a wrap the time may lie a little below 0, which is shown as 0.
    const auto time = static_cast<float>(mSeconds > 0 ? mSeconds + kSlack : 0);
    // An object that a track activates may do anything.
    for (size_t i = 0, visit = mVisit; visit == mVisit && i < mState->tracks.size(); ++i) {
        mFields[mState->tracks[i].target].Show(mState->tracks[i], time);
    }
}

bool Animator::Fire(const AnimationEvent& event) {
    const uint32_t visit = mVisit;
    if (const auto [receiver, operation] = FindReceiver(Object(), event.call.operation); receiver) {
        if (const Result<Argument> argument = event.call.ArgumentFor(*operation))
            receiver->Send(operation->name, *argument);
    }
    // Comparing visits also notices a call that enters the same state again, which mState wouldn't
    // show.
    return visit == mVisit && IsRunning();
}

void Animator::CheckTemplate(std::vector<std::string>& complaints) const {
    if (!mController) return;
    const auto note = [&](const XmlPlace& place, const Result<>& result) {
        if (!result) complaints.push_back(Problem{*place.file, place.line, result.Reason()}.ToString());
    };
    for (const AnimationState& state : mController->states) {
        for (const Track& track : state.tracks) {
            // Looked up afresh, as mFields is filled only when a state is entered.
            Result<AnimatedField> field = AnimatedField::Find(Object(), mController->targets[track.target]);
            note(track.place, field ? field->Check(track) : field.Why());
        }
    }
    for (const AnimationEvent* event : mController->AllEvents()) note(event->place, CheckEvent(Object(), event->call));
}

} // namespace engine
