#pragma once

#include "engine/scene/World.h"
#include "game/events/EventKinds.h"
#include "game/events/UIEventWidget.h"

namespace game {

/// All kinds that have a folder in src/game/events/.
inline std::vector<LimitedEvent> BuiltEvents() {
    std::vector<LimitedEvent> kinds;
    for (const EnumInfo::Member& member : EnumOf<LimitedEvent>().Members()) {
        if (FindEventKind(LimitedEvent{member.value})) kinds.push_back(LimitedEvent{member.value});
    }
    return kinds;
}

/// What a player does in a timed event when its badge is lit.
struct EventVisit {
    std::string_view button; ///< In the lobby's column.
    std::string_view deed;   ///< What to tap there.
    std::string_view then;   ///< Steps, until the prize is in the save and the popup rests.
};

inline constexpr EventVisit kEventVisits[] = {
    {"e_run", "take", "wait 3"},
    {"e_treasure", "open_one", "wait 3"},
    {"e_roulette", "spin", "wait 5"},
    {"e_florist", "buy", "wait 3"},
    {"e_capsule", "turn", "wait 4"},
    {"e_bomb", "fire", "wait 3"},
    {"e_bingo", "ready", "wait 3"},
    {"e_fortune", "crack", "wait 7; tap @done; wait 2"},
    {"e_marble", "roll", "wait 7"},
    {"e_nightshift", "take", "wait 3"},
    {"e_magicpot", "ready", "wait 1; tap @gold; wait 5"},
};

/// Null while the event doesn't run.
inline SceneObject* FindEventButton(std::string_view name) {
    for (UIEventWidget* button : engine::World::Get().FindAll<UIEventWidget>(Inactive::Skip)) {
        if (button->Object().Name() == name) return &button->Object();
    }
    return nullptr;
}

/// Whether a button of the lobby is lit.
inline bool HasBadge(const SceneObject& button) {
    const SceneObject* badge = button.FindChild("alarm", Depth::Descendants);
    return badge && badge->IsActive();
}

} // namespace game
