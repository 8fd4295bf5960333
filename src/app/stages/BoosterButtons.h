#pragma once

#include "simulator/Casting.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace app {

using namespace simulator;

/// Hammer, bomb and brush under the board. The one in hand says what to do with it, and wears a cross to put it down.
class BoosterButtons final : public Component {
    COMPONENT(BoosterButtons, Component);

public:
    void Serve(Casting& casting) { mCasting = casting; }

private:
    void LateUpdate() override;
    void Choose(int tool);
    void Show(std::optional<Tool> inHand);

    std::array<Link<Button>, 3> mButtons; ///< By `Tool`.
    Link<SceneObject> mCross;
    Link<SceneObject> mAdvice;
    Link<Label> mAdviceText;

    Ref<Casting> mCasting;
    std::optional<Tool> mShown;
};

} // namespace app
