#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Widget;
} // namespace engine

namespace game {

/// A button's trimmings that offer the shop's free gold for an advertisement: "2/3", and a mark while it can be taken.
class UIAdMovie : public Component {
    COMPONENT(UIAdMovie, Component);

public:
    float BtnHeight() const;
    void DisableCount();
    /// It hides once the day's views are used up.
    void UpdateCount();

    void OnCreated() override { FindParts(); }

private:
    void FindParts();

    Link<Widget> mBtn;
    Link<Label> mLabelCount;
    Link<SceneObject> mObjCount;
    Link<SceneObject> mObjNew;
};

} // namespace game
