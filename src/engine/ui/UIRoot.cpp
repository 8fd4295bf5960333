/*
 * Builds the root object, its panel and the UI camera on the first call of Get, holds the root in
 * gRoot, and reports changes of the safe area.
 */
#include "engine/ui/UIRoot.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"

namespace engine {
namespace {

Ref<UIRoot> gRoot;

} // namespace

DESCRIBE(UIRoot) {}

UIRoot* UIRoot::Find() {
    return gRoot.Get();
}

UIRoot& UIRoot::Get() {
    if (gRoot) return *gRoot;
    SceneObject& object = SceneObject::Create("UIRoot");
    object.KeepAcrossScenes();
    object.SetLayer(kUILayer);
    object.SetScale(1 / kUIUnitsPerWorldUnit);
    object.Add<Panel>();

    Camera& camera = SceneObject::Create("camera", &object).Add<Camera>();
    camera.SetDepth(kCameraDepth);
    camera.SetLayers(kUILayer);

    gRoot = object.Add<UIRoot>();
    gRoot->mCamera = camera;
    // Taken now, so that the first Update doesn't report a change from an empty area.
    gRoot->mSafeArea = Screen::Get().SafeArea();
    return *gRoot;
}

void UIRoot::Update() {
    const Rect safeArea = Screen::Get().SafeArea();
    // The new area is stored before the listeners hear of it.
    if (std::exchange(mSafeArea, safeArea) != safeArea) onResize.Tell();
}

} // namespace engine
