#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Listeners.h"

namespace engine {

/// The one object under which all windows stand: on the UI layer, in UI units around the screen's middle.
/// It has a `Panel` and the UI camera, and outlasts the scenes.
class UIRoot : public Component {
    COMPONENT(UIRoot, Component);

public:
    static constexpr int kCameraDepth = 10;

    /// Makes it on first use.
    static UIRoot& Get();
    /// Null until `Get` has made the root.
    static UIRoot* Find();

    Camera& GetCamera() const { return *mCamera; }

    /// The screen's size or safe area has changed.
    Listeners<> onResize;

private:
    void Update() override;

    Link<Camera> mCamera;
    Rect mSafeArea;
};

} // namespace engine
