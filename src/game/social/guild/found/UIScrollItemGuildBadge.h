/*
 * Declares a badge cell that is refilled through SetInfo and leaves the choice itself to its
 * owner.
 */
#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Picture;
} // namespace engine

namespace game {

/// A badge to choose in `UIWindowGuild_BadgeList`.
class UIScrollItemGuildBadge : public Component {
    COMPONENT(UIScrollItemGuildBadge, Component);

public:
    void SetInfo(int badge, bool isPresent, std::function<void(int badge)> clickCallBack);

private:
    void OnSelected();

    Link<Picture> mBadge;
    Link<SceneObject> mSelectEquiped;
    // The badge number from the table, not the cell's position in the sorted list.
    int mIndex = 0;
    std::function<void(int)> mClickCallBack;
};

} // namespace game
