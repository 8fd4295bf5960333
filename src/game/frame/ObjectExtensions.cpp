#include "game/frame/ObjectExtensions.h"

namespace game {

void SetActiveSelf(Ref<SceneObject> object, bool active) {
    if (object) object->SetActive(active);
}

void SetActiveSelf(Ref<Component> component, bool active) {
    if (component) component->Object().SetActive(active);
}

void SetActiveChildWithName(Ref<SceneObject> parent, bool active, std::string_view childName) {
    if (!parent) return;
    for (SceneObject& child : parent->Children()) {
        if (child.Name().find(childName) != std::string::npos) return child.SetActive(active);
    }
}

void SetLayer(Ref<SceneObject> object, Layer layer, Reach reach) {
    if (!object) return;
    if (reach == Reach::Itself) object->SetLayer(layer);
    else object->SetLayerWithDescendants(layer);
}

void SetParent(Ref<SceneObject> object, SceneObject* parent) {
    if (object) object->SetParent(parent, Placement::Reset);
}

SceneObject* FindChildObject(Ref<SceneObject> parent, std::string_view path, Depth depth) {
    return parent ? parent->FindChild(path, depth) : nullptr;
}

bool RemoveComponent(Ref<Component> component) {
    if (!component) return false;
    component->Destroy();
    return true;
}

} // namespace game
