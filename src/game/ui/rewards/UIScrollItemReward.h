/*
 * Declares the row component that the tall reward popup fills by index and asks for its icon's
 * position when it closes.
 */
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class UIStandardItem;

/// A row of `UIRewardTallPopUp`.
class UIScrollItemReward : public Component {
    COMPONENT(UIScrollItemReward, Component);

public:
    void SetInfo(int itemId, int64_t quantity);
    Vec2 IconWorldPosition() const;

private:
    Link<Label> mDesc;
    Link<UIStandardItem> mStandardItem;
};

} // namespace game
