#pragma once

#include "engine/scene/Component.h"
#include "game/tables/rows/BlockRows.h"

namespace engine {
class Renderer;
enum class SortingLayer;
} // namespace engine

namespace game {

/// One peg of the sorter.
class MultiColor final : public Component {
    COMPONENT(MultiColor, Component);

public:
    /// Once, on a new copy of its model.
    void Init();
    BlockColor MColor() const { return mColor; }
    /// Whether its colour is still to be taken.
    bool IsOn() const { return mIsOn; }
    void SetFx(bool isOn);
    /// Its lowest picture gets this order, and the others keep their distance from it.
    void SetSortingByMin(int minOrder);
    void SetSortingLayer(SortingLayer layer);

private:
    struct Picture {
        Link<Renderer> renderer;
        int order = 0;
    };

    BlockColor mColor = BlockColor::None;
    std::vector<Link<SceneObject>> mActiveObjects; ///< Shown while it is on.
    std::vector<Picture> mPictures;
    bool mIsOn = false;
};

} // namespace game
