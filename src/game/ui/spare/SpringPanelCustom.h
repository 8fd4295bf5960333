#pragma once

#include "engine/ui/PanelSpring.h"

namespace game {

/// A spring that moves in whole units, which keeps small letters sharp. Put it beside a panel in a template.
class SpringPanelCustom : public engine::PanelSpring {
    COMPONENT(SpringPanelCustom, PanelSpring);

protected:
    void OnBegin() override { mPrevSqrMagnitude = 0; }
    engine::Vec2 NextPosition() override;

private:
    float mPrevSqrMagnitude = 0;
};

} // namespace game
