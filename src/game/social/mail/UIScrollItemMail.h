#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class UIStandardItem;

/// One letter in the mailbox.
class UIScrollItemMail : public Component {
    COMPONENT(UIScrollItemMail, Component);

public:
    /// Shows the saved mail at this position. The callback hears the position when the player takes it.
    void SetInfo(int index, std::function<void(int index)> reciveCallBack);

private:
    void OnRecive();

    Link<Label> mTitle;
    Link<Label> mDesc;
    Link<Label> mCount;
    Link<Label> mRemainTime;
    Link<SceneObject> mTimeTag;
    Link<UIStandardItem> mStandardItem;
    Link<SceneObject> mInvitation;

    std::function<void(int)> mReciveCallBack;
    int mIndex = 0;
};

} // namespace game
