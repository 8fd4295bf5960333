// Components for the templates of test scenes. No code names them.

#include "engine/core/Describe.h"
#include "engine/device/Application.h"
#include "engine/overlay/Overlay.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Three buttons down the left edge, wired to nothing.
class TestAdPanel : public Component {
    COMPONENT(TestAdPanel, Component);

public:
    void OnCreated() override {
        Overlay::Open().Add(*this, [this] { Draw(); });
    }

private:
    void Draw() const {
        if (!IsRunning()) return;
        const auto side = static_cast<float>(mButtonSize);
        for (float top = 0; const char* caption : {"Initialize", "RewardedAd", "NativeAd"}) {
            Overlay::Get().Button({{0, top}, {side, top + side}}, caption);
            top += side;
        }
    }

    int mButtonSize = 200;
};

DESCRIBE(TestAdPanel) {
    type.Field("btnSize", &TestAdPanel::mButtonSize);
}

/// A click locks the mouse and shows the object's sprite in its stead; the back key frees it.
class LockedCursor : public Component {
    COMPONENT(LockedCursor, Component);

public:
    void OnFirstFrame() override { Lock(false); }
    void OnDeactivated() override { Lock(false); }
    void Update() override {
        const Touch* touch = Input::Get().PrimaryTouch();
        if (Input::Get().WentDown(Key::Back)) Lock(false);
        else if (touch && touch->ended) Lock(true);
    }

private:
    void Lock(bool locked) const {
        Application::Get().cursorLocked = locked;
        if (auto* graphic = Object().Find<SpriteRenderer>()) graphic->SetEnabled(locked);
    }
};

DESCRIBE(LockedCursor) {}

/// Moves its object along its own axes by `speed` each tick. Our world is flat: forward is up.
class WASDMovement : public Component {
    COMPONENT(WASDMovement, Component);

public:
    void Update() override {
        const auto held = [](char letter) { return Input::Get().IsHeld(letter) ? 1.0f : 0.0f; };
        const Vec2 direction = Object().ToWorld().Vector({held('d') - held('a'), held('w') - held('s')});
        Object().SetWorldPosition(Object().WorldPosition() + direction.Normalized() * mSpeed);
    }

private:
    float mSpeed = 1;
};

DESCRIBE(WASDMovement) {
    type.Field("speed", &WASDMovement::mSpeed);
}

/// A marker without behaviour.
class GravityController : public Component {
    COMPONENT(GravityController, Component);
};

DESCRIBE(GravityController) {}

} // namespace game
