#pragma once

#include "engine/core/Ref.h"
#include "game/ui/windows/WindowLayers.h"

#include <map>
#include <vector>

namespace engine {
class Panel;
}

namespace game {

class UIBaseWindow;

/// The shown windows, in groups by layer and order. It numbers their panels so that the newer lie in front.
class WindowStack {
public:
    /// Puts the window on top of those with its current layer and order.
    void Add(UIBaseWindow& window);
    void Remove(UIBaseWindow& window);
    /// A copy, so that windows may come and go while it is walked.
    std::vector<Ref<UIBaseWindow>> BottomUp() const;

private:
    using Place = std::pair<SortingLayerType, LayerInOrderType>;

    struct Group {
        std::vector<Ref<UIBaseWindow>> windows;
        std::vector<Ref<Panel>> panels;
    };

    static std::vector<Ref<Panel>> PanelsOf(const UIBaseWindow& window);
    static void SetOrderDepth(const Group& group, size_t index, Place place);
    /// Windows and panels that were destroyed behind our back are dropped here.
    Group& GroupAt(Place place);

    std::map<Place, Group> mGroups;
};

} // namespace game
