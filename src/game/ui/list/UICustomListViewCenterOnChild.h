#pragma once

#include "engine/ui/CenterOnChild.h"

namespace game {

class UIListView;

/// Turns the pages of a list by their indexes, since its clones stand in no order.
class UICustomListViewCenterOnChild : public engine::CenterOnChild {
    COMPONENT(UICustomListViewCenterOnChild, CenterOnChild); // Fields: listView.

protected:
    engine::SceneObject* Neighbour(const engine::SceneObject& child, int step) const override;

private:
    engine::Link<UIListView> mListView;
};

} // namespace game
