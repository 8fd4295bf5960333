/*
 * Keeps the shown windows in groups by layer and order, and gives their panels rising sorting
 * orders in the sequence of their adding. Add and Remove find the group by the window's current
 * place, so that must not change in between, or Remove finds nothing.
 */
#include "game/ui/windows/WindowStack.h"

#include "engine/ui/Panel.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

void WindowStack::Add(UIBaseWindow& window) {
    const Place place{window.CurrentLayer(), window.CurrentOrder()};
    Group& group = GroupAt(place);
    group.windows.emplace_back(window);
    for (const Ref<Panel> panel : PanelsOf(window)) {
        panel->SetSortingLayer(SortingLayerNamed(EnumName(place.first)));
        group.panels.push_back(panel);
        SetOrderDepth(group, group.panels.size() - 1, place);
    }
}

void WindowStack::Remove(UIBaseWindow& window) {
    const Place place{window.CurrentLayer(), window.CurrentOrder()};
    Group& group = GroupAt(place);
    const bool wasNewest = !group.windows.empty() && group.windows.back() == &window;
    if (std::erase(group.windows, &window) == 0) return;
    for (const Ref<Panel> panel : PanelsOf(window)) std::erase(group.panels, panel);
    // Without the newest window the orders still rise, so nothing needs a new number.
    if (wasNewest) return;
    // From the last panel down, so each counts from the old order beneath it: 1, 3, 4 becomes 1,
    // 2, 4. A gap does no harm while the orders rise.
    for (size_t index = group.panels.size(); index-- > 0;) SetOrderDepth(group, index, place);
}

std::vector<Ref<UIBaseWindow>> WindowStack::BottomUp() const {
    std::vector<Ref<UIBaseWindow>> windows;
    // The map sorts by layer, then by order, which gives back to front.
    for (const auto& [place, group] : mGroups)
        windows.insert(windows.end(), group.windows.begin(), group.windows.end());
    return windows;
}

std::vector<Ref<Panel>> WindowStack::PanelsOf(const UIBaseWindow& window) {
    std::vector<Ref<Panel>> panels{window.mPanel};
    panels.insert(panels.end(), window.mChildPanel.begin(), window.mChildPanel.end());
    std::erase(panels, static_cast<const Panel*>(nullptr));
    return panels;
}

// The first panel takes the group's own order, such as 900, and the second 901. If that one has
// raised itself to 950, the third gets 951.
void WindowStack::SetOrderDepth(const Group& group, size_t index, Place place) {
    // A window may have raised its own panel, and what follows stays above that.
    const int order = index == 0 ? static_cast<int>(place.second)
                                 : std::max(static_cast<int>(index), group.panels[index - 1]->Order()) + 1;
    group.panels[index]->SetOrder(order);
}

WindowStack::Group& WindowStack::GroupAt(Place place) {
    Group& group = mGroups[place];
    std::erase_if(group.windows, std::logical_not());
    std::erase_if(group.panels, std::logical_not());
    return group;
}

} // namespace game
