#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "game/frame/Game.h"

namespace game {

/// Keeps a renderer that is no widget, such as particles, in the sorting layer and order of the panel above it.
class UIEffectOrderLayer : public Component {
    COMPONENT(UIEffectOrderLayer, Component);

    void BeforeDraw() override {
        Renderer* renderer = Object().Find<Renderer>();
        const Panel* panel = Object().FindAbove<Panel>(Inactive::Skip);
        if (!renderer || !panel) return;
        renderer->SetSortingLayer(panel->GetSortingLayer());
        renderer->SetOrder(panel->Order());
    }
};

DESCRIBE(UIEffectOrderLayer) {}

} // namespace game
