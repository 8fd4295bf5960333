#include "game/stage/skills/shows/DirectingEffect.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

DESCRIBE(DirectingEffect) {
    FIELD(mChangeMoveX);
    FIELD(mChangeMoveY);
    FIELD(mLabel);
}

void DirectingEffect::SetPosition(Vec2 position) {
    const Vec2 now = Object().WorldPosition();
    Object().SetWorldPosition({mChangeMoveX ? position.x : now.x, mChangeMoveY ? position.y : now.y});
}

void DirectingEffect::SetLabelChange(const std::string& text) {
    for (const Link<Label>& label : mLabel) label->SetText(text);
}

/// Mirrors an effect that plays right of the middle, so that a tool which swings in from the right stays on the screen.
class DirectingEffectRotate final : public Component {
    COMPONENT(DirectingEffectRotate, Component);

    void OnActivated() override {
        const Vec2 scale = Object().Scale();
        Object().SetScale({std::copysign(scale.x, Object().Position().x > 0 ? -1.0f : 1.0f), scale.y});
    }
};

DESCRIBE(DirectingEffectRotate) {}

} // namespace game
