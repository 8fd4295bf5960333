#include "game/assets/pools/AutoKill.h"

#include "engine/core/Describe.h"
#include "game/assets/pools/PooledObject.h"

namespace game {

DESCRIBE(TimedReturn) {}

DESCRIBE(AutoKillPooled) {
    FIELD(time);
    FIELD(onUpdate);
}

DESCRIBE(AutoKillEffect) {
    type.Field("mLifeTime", &AutoKillEffect::time);
}

DESCRIBE(AutoKillSkillObject) {}

void TimedReturn::Update() {
    // Sixty ticks add up to a hair less than a second.
    constexpr float kSlack = 1e-3f;
    if (!onUpdate) return;
    elapsedTime += Clock::Get().Delta(Time::Game);
    if (elapsedTime + kSlack >= time) PuzzlePoolExtension::ReturnOrDestroy(Object());
}

} // namespace game
