#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class RewardCell;
struct EventFortuneTable;

/// What one cookie of the day can hold.
class UIScrollItemReward_EventFortune : public Component {
    COMPONENT(UIScrollItemReward_EventFortune, Component);

public:
    void SetInfo(const EventFortuneTable& level, bool isNext);

private:
    std::vector<Link<SceneObject>> mBG; ///< For the next cookie, and for the others.
    std::vector<Link<Label>> mLevel;    ///< The same.
    std::vector<Link<RewardCell>> mStandardItems;
};

} // namespace game
