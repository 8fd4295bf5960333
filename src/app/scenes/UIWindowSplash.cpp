#include "app/scenes/UIWindowSplash.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "engine/ui/BasicPicture.h"
#include "engine/ui/UIRoot.h"

namespace game {

DESCRIBE(UIWindowSplash) {}

void UIWindowSplash::Show() {
    const SceneObject* splash = Instantiate("builtin/templates/ui/splash.prefab", &UIRoot::Get().Object());
    // All else loads while this picture stands.
    if (!splash) return;
    for (const auto* picture : splash->FindAllBelow<BasicPicture>(Inactive::Skip)) picture->GetReady();
}

void UIWindowSplash::End() {
    if (auto* splash = World::Get().FindFirst<UIWindowSplash>(Inactive::Skip)) splash->Close();
}

} // namespace game
