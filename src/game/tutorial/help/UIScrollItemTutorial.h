#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Picture;
}

namespace game {

struct TutorialTable;

/// The icon of one page in the list of help.
class UIScrollItemTutorial : public Component {
    COMPONENT(UIScrollItemTutorial, Component);

public:
    /// `clickAction` gets the index, unless that is the selected one.
    void SetInfo(int index, int selectIndex, const TutorialTable& row, std::function<void(int)> clickAction);

private:
    void OnClick();

    Link<SceneObject> mOnObject;
    Link<Picture> mIcons;

    int mIndex = 0;
    int mSelectIndex = 0;
    std::function<void(int)> mClickAction;
};

} // namespace game
