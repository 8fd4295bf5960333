#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Label;
}

namespace game {

class UIRankHelper;

/// A row of the raid's rankings.
class UIScrollItemGuildRankBase : public Component {
    COMPONENT(UIScrollItemGuildRankBase, Component);

public:
    /// Called by a tap. The rows below the lists do nothing.
    using OnDetail = std::function<void()>;

protected:
    void SetRow(int rank, int point, bool isMine, OnDetail onDetail);

private:
    void OnClickDetail();

    Link<UIRankHelper> mRankHelper;
    Link<Label> mPointLabel;
    Link<SceneObject> mMyObj;

    OnDetail mOnDetail;
};

} // namespace game
