#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// Marks a hard stage, or one with a boss, by the `difficulty` of its map. For all others it is hidden.
class UIDifficultySign : public Component {
    COMPONENT(UIDifficultySign, Component);

public:
    void Show(int difficulty);

private:
    std::vector<Link<SceneObject>> mWords; ///< From difficulty 1 on.
};

} // namespace game
