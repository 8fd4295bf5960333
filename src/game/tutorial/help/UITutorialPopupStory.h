#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

class HelpPage;

/// A help page as the step of a lesson, with a button that ends it.
class UITutorialPopupStory : public Component {
    COMPONENT(UITutorialPopupStory, Component);

public:
    /// `endCallback` runs once: when the page is confirmed, or at once if there is no such page.
    void SetStoryIndex(int index, std::function<void()> endCallback);

private:
    void OnConfirmClick();

    Link<HelpPage> mPage;
    std::function<void()> mEndCallback;
};

} // namespace game
