#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct TipData {
    std::string spriteName;
    int blockId = 0;
    int textIndex = 0;

    DESCRIBED(TipData);
};

/// Tells how to deal with the boss that has ended a stage. Its template lists the tips.
class UICannotContinueTip : public Component {
    COMPONENT(UICannotContinueTip, Component);

public:
    /// Shows one of this block's tips, by chance. If there is none it hides, and answers false.
    bool ShowFor(int blockId);

private:
    Link<Picture> mIcon;
    Link<Label> mLabel;
    std::vector<TipData> mDatas;
};

} // namespace game
