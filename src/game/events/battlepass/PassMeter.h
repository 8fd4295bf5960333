#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

/// The pass's level, and the medals towards the next.
class PassMeter : public Component {
    COMPONENT(PassMeter, Component);

public:
    void Refresh();

private:
    Link<Label> mPlayPassLevel;
    Link<Label> mPlayPassValue;
    Link<ProgressBar> mLevelPersentSlider;
};

} // namespace game
