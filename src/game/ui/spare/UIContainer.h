/*
 * Looks up panels and widgets in two separate maps, keyed by the hash of a link to their object,
 * so a panel and a widget on one object share an id without clashing.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "game/frame/Singleton.h"

#include <unordered_map>

namespace game {

/// Panels and widgets by the id of their objects. One that isn't connected, or is destroyed, is null.
class UIContainer : public Singleton<UIContainer> {
public:
    using Id = size_t;
    static Id IdOf(const Component& component) { return Link<SceneObject>(component.Object()).Hash(); }

    // Another panel on the same object replaces the entry.
    void Connect(Panel& panel) { mPanelContainer[IdOf(panel)] = panel; }
    void Connect(Widget& widget) { mWidgetContainer[IdOf(widget)] = widget; }
    void Disconnect(const Panel& panel) { mPanelContainer.erase(IdOf(panel)); }
    void Disconnect(const Widget& widget) { mWidgetContainer.erase(IdOf(widget)); }
    // The check comes first because `at()` throws for an unknown id.
    Panel* GetPanel(Id id) const { return mPanelContainer.contains(id) ? mPanelContainer.at(id).Get() : nullptr; }
    Widget* GetWidget(Id id) const { return mWidgetContainer.contains(id) ? mWidgetContainer.at(id).Get() : nullptr; }

private:
    std::unordered_map<Id, Link<Panel>> mPanelContainer;
    std::unordered_map<Id, Link<Widget>> mWidgetContainer;
};

} // namespace game
