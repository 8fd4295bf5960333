/*
 * Forwards activation, layer and parent changes to scene objects after a null check, reaching a
 * component's object through the component.
 */
#include "game/frame/ObjectExtensions.h"

namespace game {

void SetActiveSelf(Ref<SceneObject> object, bool active) {
    if (object) object->SetActive(active);
}

void SetActiveSelf(Ref<Component> component, bool active) {
    if (component) component->Object().SetActive(active);
}

void SetLayer(Ref<SceneObject> object, Layer layer, Reach reach) {
    if (!object) return;
    if (reach == Reach::Itself) object->SetLayer(layer);
    else object->SetLayerWithDescendants(layer);
}

void SetParent(Ref<SceneObject> object, SceneObject* parent) {
    // Only the object is checked; a null parent is handed on as it is.
    if (object) object->SetParent(parent, Placement::Reset);
}

} // namespace game
