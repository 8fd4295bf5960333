#include "game/frame/ObjectExtensions.h"

namespace game {
namespace {

bool NameHolds(const SceneObject& object, std::string_view text) {
    return object.Name().find(text) != std::string::npos;
}

} // namespace

void SetActiveSelf(Ref<SceneObject> object, bool active) {
    if (object) object->SetActive(active);
}

void SetActiveSelf(Ref<Component> component, bool active) {
    if (component) component->Object().SetActive(active);
}

void SetEnableSelf(Ref<Component> component, bool enabled) {
    if (component) component->SetEnabled(enabled);
}

void SetActiveChild(Ref<SceneObject> parent, bool active, std::string_view excludeName) {
    if (!parent) return;
    for (SceneObject& child : parent->Children()) {
        if (!NameHolds(child, excludeName)) child.SetActive(active);
    }
}

void SetActiveChildWithName(Ref<SceneObject> parent, bool active, std::string_view childName) {
    if (!parent) return;
    for (SceneObject& child : parent->Children()) {
        if (NameHolds(child, childName)) return child.SetActive(active);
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

void SetRotate(Ref<SceneObject> object, float degrees) {
    if (object) object->SetWorldRotation(degrees);
}

void BroadcastDontReceiverMessage(Ref<SceneObject> object, std::string_view operation) {
    if (object) object->Broadcast(operation);
}

SceneObject* FindChildObject(Ref<SceneObject> parent, std::string_view path, Depth depth) {
    return parent ? parent->FindChild(path, depth) : nullptr;
}

bool RemoveComponent(Ref<Component> component) {
    if (!component) return false;
    component->Destroy();
    return true;
}

Component& CopyComponent(const Component& source, SceneObject& destination) {
    Component& copy = destination.Add(source.Type());
    for (const Field& field : source.Type().fields) {
        if (!Component::StaticType().FindField(field.name)) field.type->copy(field.In(&copy), field.In(&source));
    }
    copy.OnFieldsChanged();
    return copy;
}

} // namespace game
