#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Xml.h"
#include "engine/motion/Track.h"
#include "engine/scene/CallText.h"

namespace engine {

/// A call that an animation makes.
struct AnimationEvent {
    XmlPlace place;
    CallText call;
    float time = 0;
};

struct Transition {
    struct Condition {
        enum class Test { Triggered, Equal, Unequal };

        size_t parameter = 0;
        Test test = Test::Triggered;
        int value = 0;
    };

    size_t to = 0;
    std::vector<Condition> conditions; ///< All must hold.
    std::optional<float> exit;         ///< The share of the clip that must have played.

    bool HasTrigger() const { return !conditions.empty() && conditions.front().test == Condition::Test::Triggered; }
};

/// A state together with its clip.
struct AnimationState {
    std::string name;
    float length = 0; ///< Seconds.
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<AnimationEvent> events; ///< By time.
    std::vector<Transition> transitions;
    std::optional<AnimationEvent> onEnter;
    std::optional<AnimationEvent> onUpdate;
    std::optional<AnimationEvent> onExit;
};

/// What an `Animator` plays: an .anim file. docs/templates.md has the format.
struct AnimationController {
    std::string name;
    std::vector<AnimationState> states;  ///< It starts in the first.
    std::vector<Transition> transitions; ///< From any state; tried before a state's own.
    std::vector<std::string> parameters;
    std::vector<TrackTarget> targets;
    /// No rule looks at what its tracks change, so they are only worked out for a picture.
    bool looksOnly = false;

    /// "common/popup" is "templates/common/popup.anim"; a name that ends in ".anim" is a whole path.
    static Result<Asset<AnimationController>> Load(Assets& assets, std::string_view name);
    std::string_view Name() const { return name; }

    const AnimationState* FindState(std::string_view stateName) const;
    /// The events and hooks of all states.
    std::vector<const AnimationEvent*> AllEvents() const;
    bool Calls(std::string_view operation) const;
};

} // namespace engine
