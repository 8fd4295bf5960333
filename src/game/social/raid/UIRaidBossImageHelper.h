#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Picture;
}

namespace game {

/// The picture of a raid boss, on the same object.
class UIRaidBossImageHelper : public Component {
    COMPONENT(UIRaidBossImageHelper, Component);

public:
    /// Hides it for an unknown boss.
    void SetInfo(int bossId);
};

} // namespace game
