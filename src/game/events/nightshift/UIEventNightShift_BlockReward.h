#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

class RewardCell;
struct NightshiftQuest;

/// A lantern, and the card that hangs from it.
class UIEventNightShift_BlockReward : public Component {
    COMPONENT(UIEventNightShift_BlockReward, Component);

public:
    void Show(const NightshiftQuest& quest);

    /// Called by a tap while the reward can be taken.
    std::function<void()> OnClaim;

private:
    void OnRewardClick();

    Link<Picture> mBaseBackGround;           ///< The lantern's cap, which has the block's colour.
    std::vector<Link<SceneObject>> mLantern; ///< Dark, and lit.
    Link<Picture> mBlockSprite;
    Link<Label> mBlockNameLabel;
    Link<Label> mCount;
    Link<RewardCell> mReward;
    Link<SceneObject> mRewarded;
    std::vector<Link<SceneObject>> mStateButton; ///< Not yet, ready, and taken.
};

} // namespace game
