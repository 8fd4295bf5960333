#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

/// A place in a ranking, with looks of their own for the first.
class UIRankHelper : public Component {
    COMPONENT(UIRankHelper, Component);

public:
    /// Below 1 for none.
    void SetRank(int rank);

private:
    Link<Label> mRankLabel;
    std::vector<Link<SceneObject>> mCards;  ///< The first ones, and everybody else.
    std::vector<Link<SceneObject>> mMedals; ///< The same.
};

} // namespace game
