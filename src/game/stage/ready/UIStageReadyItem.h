#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace game {

struct ItemTable;

/// A helper that a stage can begin with, and how many of it the player has.
class UIStageReadyItem : public Component {
    COMPONENT(UIStageReadyItem, Component);

public:
    enum class Usable { No, Yes };

    /// One that isn't usable yet shows a lock in the place of its count.
    void Set(const ItemTable& skill, Usable usable);

private:
    void OnClickButton();

    Link<Button> mButton;
    Link<Picture> mIcon;
    Link<SceneObject> mCountBgObj;
    Link<Label> mlabelCnt;
    Link<SceneObject> mLock;
    Color mNotHaveColor{164 / 255.f, 164 / 255.f, 164 / 255.f, 132 / 255.f};
};

} // namespace game
