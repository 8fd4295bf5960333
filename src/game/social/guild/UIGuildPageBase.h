#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// A page of `UIWindowGuild` or `UIGuildManagementPopup`. Only one of them is shown at a time.
class UIGuildPageBase : public Component {
    COMPONENT(UIGuildPageBase, Component);

public:
    /// Draws it anew, or hides it. One that asks the server shows what is known until the answer comes.
    virtual void ShowPage(bool isShow);
};

} // namespace game
