#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Animator;
class Widget;
} // namespace engine

namespace game {

/// A row of buttons that folds out to the left.
class UILobbyOptionSticker : public Component {
    COMPONENT(UILobbyOptionSticker, Component);

public:
    void Open();
    void Close() { Show(false); }
    bool IsActive() const;

private:
    void Show(bool shown);

    Link<Widget> mBaseSpr;
    std::vector<Link<SceneObject>> mButtons;
    Link<Animator> mAni;
};

} // namespace game
