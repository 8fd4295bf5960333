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
    /// Called by a tap with the guild's id or the player's key; empty for the rows that stand below the lists.
    using OnDetail = std::function<void(int64_t id)>;

protected:
    void SetRow(int64_t id, int rank, int point, bool isMine, OnDetail onDetail);

private:
    void OnClickDetail();

    Link<UIRankHelper> mRankHelper;
    Link<Label> mPointLabel;
    Link<SceneObject> mMyObj;

    int64_t mId = 0;
    OnDetail mOnDetail;
};

} // namespace game
