#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// Returns its object to its pool, or destroys it, some game time after each activation.
class TimedReturn : public Component {
    COMPONENT(TimedReturn, Component);

public:
    void OnActivated() override { elapsedTime = 0; }
    void Update() override;

    bool onUpdate = true; ///< Otherwise its time stands still.
    float time = 2;
    float elapsedTime = 0;
};

/// Gets its time from the effect's row. Fields: time, onUpdate.
class AutoKillPooled : public TimedReturn {
    COMPONENT(AutoKillPooled, TimedReturn);
};

/// Gets its time from the template; a shorter one in the row wins. Field: mLifeTime.
class AutoKillEffect : public TimedReturn {
    COMPONENT(AutoKillEffect, TimedReturn);
};

class AutoKillSkillObject : public AutoKillEffect {
    COMPONENT(AutoKillSkillObject, AutoKillEffect);
};

} // namespace game
