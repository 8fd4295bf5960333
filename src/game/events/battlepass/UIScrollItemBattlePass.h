#pragma once

#include "engine/scene/Component.h"
#include "game/events/battlepass/BattlePass.h"

#include <functional>

namespace engine {
class Label;
}

namespace game {

class ClaimSlot;

/// One level of the pass: the free reward at its left, the golden one at its right, and the way between them.
class UIScrollItemBattlePass : public Component {
    COMPONENT(UIScrollItemBattlePass, Component);

public:
    struct Actions {
        std::function<void(int16_t index, PassTrack track)> take;
        std::function<void()> buyPaidPass;
    };
    /// `number` counts from 1, and `reached` levels are complete.
    void SetInfo(const PlayPassTable& level, int number, int reached, const Actions& actions);

private:
    void OnBuyPaidClick();

    Link<Label> mLevel;
    std::vector<Link<SceneObject>> mLevelBGs; ///< Ahead, reached.
    std::vector<Link<SceneObject>> mLines;    ///< The way to this level, and the way on from it.
    Link<SceneObject> mWayOn;                 ///< None leads on from the last level.
    Link<ClaimSlot> mFreeItem;
    Link<ClaimSlot> mPaidItem;
    Link<SceneObject> mLockObject; ///< Lies over the golden reward until the pass is bought, and takes its taps.

    std::function<void()> mBuyPaidClick;
};

} // namespace game
