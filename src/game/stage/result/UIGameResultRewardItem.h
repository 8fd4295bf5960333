#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// One reward of a won stage. It shows as an empty hollow until it is revealed.
class UIGameResultRewardItem : public Component {
    COMPONENT(UIGameResultRewardItem, Component);

public:
    /// A count below 1 hides it.
    void SetItemInfo(int itemIndex, int itemCount);
    int ItemIndex() const { return mItemIndex; }
    /// It pops into its hollow; gold counts up.
    void Reveal();

private:
    Link<SceneObject> mCell;
    Link<Picture> mIcon;
    Link<Label> mCountLabel;

    int mItemIndex = 0;
    int mItemCount = 0;
};

} // namespace game
