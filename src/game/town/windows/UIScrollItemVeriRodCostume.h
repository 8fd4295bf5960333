/*
 * Declares the cell that the wardrobe's list fills through SetInfo, which also replaces the action
 * for a tap.
 */
#pragma once

#include "game/town/windows/UIVeriRodCostumePopup.h"

namespace engine {
class Picture;
}

namespace game {

/// A costume in the wardrobe.
class UIScrollItemVeriRodCostume : public Component {
    COMPONENT(UIScrollItemVeriRodCostume, Component);

public:
    void SetInfo(const UIVeriRodCostumePopup::Choice& costume, bool isWorn, std::function<void()> onClick);

private:
    // The action is empty before the first SetInfo, so a cell must be filled before it can be
    // tapped.
    void OnSelectItem() { mClickAction(); }

    Link<Picture> mIcon;
    Link<SceneObject> mSelect;
    Link<SceneObject> mLock;

    std::function<void()> mClickAction;
};

} // namespace game
