#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

class RewardCell;
enum class ClaimState;

/// What one voyage of the day can bring.
class UIVesselsSlot : public Component {
    COMPONENT(UIVesselsSlot, Component);

public:
    void SetInfo(int rewardGroup, ClaimState state);

private:
    std::vector<Link<SceneObject>> mBaseGroup; ///< By state.
    std::vector<Link<RewardCell>> mItems;
    Link<SceneObject> mGetSymbols;
};

} // namespace game
