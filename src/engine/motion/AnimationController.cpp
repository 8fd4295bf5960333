/*
 * Builds an AnimationController from the text of an .anim file and answers questions about it.
 * Load reads the file and lets a Reader fill the new controller in place, the names of the states
 * first, then their tracks, events and transitions. States, parameters and targets are referred to
 * by index into the controller's lists. A mistake in the content is complained about where it
 * stands and reading goes on, so one load can report several.
 */
#include "engine/motion/AnimationController.h"

#include "engine/core/Clock.h"
#include "engine/core/ValueTypes.h"
#include "engine/scene/TemplateFile.h"

namespace engine {
namespace {

using Test = Transition::Condition::Test;

template <class T> T ValueOf(const XmlElement& element, std::string_view name, T value = {}) {
    if (const XmlAttribute* attribute = element.Find(name)) {
        const Result<> read = kValueType<T>.parse(&value, attribute->value);
        if (!read) attribute->Complain("{}: {}", name, read.Reason());
    }
    return value;
}

/// Its place in the list, which it joins if it is new.
template <class T> size_t Enroll(std::vector<T>& list, T entry) {
    // For a new entry the search stops at the end, so the index is already the place where
    // push_back puts it: "c" in {a, b} gets 2. Earlier indices stay right, since entries only join
    // at the end.
    const auto index = static_cast<size_t>(std::ranges::find(list, entry) - list.begin());
    if (index == list.size()) list.push_back(std::move(entry));
    return index;
}

// Empty both without the attribute and when its text is no call, but only the latter is complained
// about here. The time stays 0 until ReadEvent sets it.
std::optional<AnimationEvent> ReadCall(const XmlAttribute* attribute) {
    if (!attribute) return std::nullopt;
    const Result<CallText> call = CallText::Parse(attribute->value);
    if (call) return AnimationEvent{*attribute, *call};
    attribute->Complain("{}", call.Reason());
    return std::nullopt;
}

void ComplainOfElement(const XmlElement& element, const std::vector<std::string_view>& known) {
    element.Complain("<{}> doesn't belong here.{}", element.name, DidYouMean(element.name, known));
}

class Reader {
public:
    explicit Reader(AnimationController& controller) : mController(controller) {}

    void Read(const XmlElement& root) {
        if (root.name != "Animation") return ComplainOfElement(root, {"Animation"});
        root.AllowOnly({"looksOnly"});
        mController.looksOnly = ValueOf<bool>(root, "looksOnly");
        NameStates(root);
        // Counts only <State> elements. NameStates has made one entry for each of them in the same
        // order, so State, Transition, State fills states[0] and states[1].
        size_t nextState = 0;
        for (const XmlElement& child : root.children) {
            if (child.name == "State") ReadState(child, mController.states[nextState++]);
            else if (child.name != "Transition") ComplainOfElement(child, {"State", "Transition"});
            else if (child.Find("trigger") || child.Find("when")) ReadTransition(child, mController.transitions);
            else child.Complain("a transition from any state needs \"trigger\" or \"when\".");
        }
    }

private:
    /// Ahead of all else, since a transition may lead to a later state.
    void NameStates(const XmlElement& root) {
        for (const XmlElement& child : root.children) {
            if (child.name != "State") continue;
            std::string name = ValueOf<std::string>(child, "name");
            // A faulty name still gets its entry, or Read would fill the wrong states from here
            // on. Of two equal names FindState only finds the first.
            if (name.empty() || mController.FindState(name)) child.Complain("a state needs a name of its own.");
            mController.states.push_back({std::move(name)});
        }
        if (mController.states.empty()) root.Complain("there is no <State>.");
    }

    void ReadState(const XmlElement& element, AnimationState& state) {
        element.AllowOnly({"name", "length", "loops", "onEnter", "onUpdate", "onExit"});
        state.onEnter = ReadCall(element.Find("onEnter"));
        state.onUpdate = ReadCall(element.Find("onUpdate"));
        state.onExit = ReadCall(element.Find("onExit"));
        for (const XmlElement& child : element.children) {
            if (child.name == "Track") ReadTrack(child, state);
            else if (child.name == "Event") ReadEvent(child, state);
            else if (child.name == "Transition") ReadTransition(child, state.transitions);
            else ComplainOfElement(child, {"Track", "Event", "Transition"});
        }
        // Animator::Advance walks the events with a single index and needs them in order of time.
        // The stable sort lets events of equal time fire in the order of the file.
        std::ranges::stable_sort(state.events, {}, &AnimationEvent::time);
        // By now the length has grown to the last key or event, which serves as the default. A key
        // at 0.5 and an event at 0.8 make it 0.8; length="1" makes it 1, and a negative one 0.
        state.length = std::max(0.0f, ValueOf(element, "length", state.length));
        for (const AnimationEvent& event : state.events) {
            if (event.time > state.length) event.place.Complain("this event comes after the end of its state.");
        }
        state.loops = ValueOf<bool>(element, "loops");
        // Advance takes the length off until less than one run is left, which would never end with
        // a length of 0.
        if (state.loops && state.length < kTickSeconds) {
            element.Complain("a loop lasts at least one tick.");
            state.loops = false;
        }
    }

    void ReadTrack(const XmlElement& element, AnimationState& state) {
        element.AllowOnly({"object", "field", "keys", "curve"});
        const auto curve = element.Find("curve") ? std::optional(ValueOf<Curve>(element, "curve")) : std::nullopt;
        Result<Track> track = Track::Parse(ValueOf<std::string>(element, "keys"), curve);
        if (!track) return element.Complain("{}", track.Reason());
        track->place = element;
        // States that move the same field share one entry, so the Animator keeps one AnimatedField
        // for it, whose remembered value outlasts a change between them.
        track->target = Enroll(mController.targets,
                               {ValueOf<std::string>(element, "object"), ValueOf<std::string>(element, "field")});
        state.length = std::max(state.length, track->Keys().back().time);
        state.tracks.push_back(std::move(*track));
    }

    static void ReadEvent(const XmlElement& element, AnimationState& state) {
        element.AllowOnly({"time", "call"});
        if (!element.Find("call")) element.Complain("an event needs a \"call\".");
        std::optional<AnimationEvent> event = ReadCall(element.Find("call"));
        if (!event) return;
        event->time = ValueOf<float>(element, "time");
        state.length = std::max(state.length, event->time);
        state.events.push_back(std::move(*event));
    }

    void ReadTransition(const XmlElement& element, std::vector<Transition>& transitions) {
        element.AllowOnly({"to", "trigger", "when", "exit"});
        const std::string to = ValueOf<std::string>(element, "to");
        const AnimationState* goal = mController.FindState(to);
        if (!goal) return element.Complain("there is no state \"{}\".{}", to, DidYouMean(to, StateNames()));

        Transition transition{static_cast<size_t>(goal - mController.states.data())};
        // The trigger has to be the first condition, as HasTrigger looks only at the front. Test
        // and value keep their defaults, Triggered and 0, which IsOpen reads as "not 0".
        if (const XmlAttribute* trigger = element.Find("trigger")) {
            transition.conditions.push_back({Enroll(mController.parameters, trigger->value)});
        }
        for (const std::string& text : ValueOf<std::vector<std::string>>(element, "when")) {
            const std::optional<Transition::Condition> condition = ReadCondition(text);
            if (!condition) return element.Complain("\"{}\" is no condition: write on, !on, n=2 or n!=2.", text);
            transition.conditions.push_back(*condition);
        }
        // Without conditions the transition waits for the end of the clip. With conditions and no
        // "exit" it doesn't wait at all.
        if (element.Find("exit") || transition.conditions.empty())
            transition.exit = Clamp01(ValueOf(element, "exit", 1.0f));
        transitions.push_back(std::move(transition));
    }

    std::optional<Transition::Condition> ReadCondition(std::string_view text) {
        const auto condition = [this](std::string_view name, Test test, std::optional<int> value) {
            name = Trim(name);
            // Catches comparisons that don't exist here: "n>=2" is split at the '=' and leaves the
            // name "n>", and "n<2" arrives whole as a name. Only a sound name becomes a parameter.
            const bool sound = value && !name.empty() && name.find_first_of(" !<>") == std::string_view::npos;
            if (!sound) return std::optional<Transition::Condition>();
            return std::optional<Transition::Condition>(
                {Enroll(mController.parameters, std::string(name)), test, *value});
        };
        const size_t equals = text.find('=');
        // A bare name asks for anything but 0, and with '!' in front for 0.
        if (equals == std::string_view::npos) {
            return text.starts_with('!') ? condition(text.substr(1), Test::Equal, 0)
                                         : condition(text, Test::Unequal, 0);
        }
        const std::optional<int> value = ParseNumber<int>(text.substr(equals + 1));
        const std::string_view name = text.substr(0, equals);
        // In "n!=2" the '=' is at 2 and the name before it is "n!"; cutting it to equals - 1
        // leaves "n".
        return name.ends_with('!') ? condition(name.substr(0, equals - 1), Test::Unequal, value)
                                   : condition(name, Test::Equal, value);
    }

    std::vector<std::string_view> StateNames() const {
        std::vector<std::string_view> names;
        for (const AnimationState& state : mController.states) names.push_back(state.name);
        return names;
    }

    AnimationController& mController;
};

} // namespace

// Fails only if the file can't be read. When ReadXml yields no root, the controller comes back
// without states, and Animator::OnActivated enters none.
Result<Asset<AnimationController>> AnimationController::Load(Assets& assets, std::string_view name) {
    const Result<TemplateFile> file = ReadTemplateFile(assets, name, ".anim");
    if (!file) return file.Why();
    const auto controller = std::make_shared<AnimationController>(std::string(name));
    if (const std::optional<XmlElement> root = ReadXml(file->text, file->path)) Reader(*controller).Read(*root);
    return controller;
}

// The pointer leads into the list of states, so it holds only while that list is unchanged.
const AnimationState* AnimationController::FindState(std::string_view stateName) const {
    const auto found = std::ranges::find(states, stateName, &AnimationState::name);
    return found == states.end() ? nullptr : &*found;
}

// The pointers lead into this controller and must not outlive it.
std::vector<const AnimationEvent*> AnimationController::AllEvents() const {
    std::vector<const AnimationEvent*> all;
    for (const AnimationState& state : states) {
        for (const AnimationEvent& event : state.events) all.push_back(&event);
        for (const auto* hook : {&state.onEnter, &state.onUpdate, &state.onExit}) {
            if (*hook) all.push_back(&**hook);
        }
    }
    return all;
}

bool AnimationController::Calls(std::string_view operation) const {
    return std::ranges::any_of(AllEvents(),
                               [&](const AnimationEvent* event) { return event->call.operation == operation; });
}

} // namespace engine
