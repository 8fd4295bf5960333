#pragma once

#include "game/save/quests/Quest.h"

#include "engine/scene/Component.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class ClaimSlot;

/// A mission, and the way to its reward: a note on the board.
class UIScrollItemQuest : public Component {
    COMPONENT(UIScrollItemQuest, Component);

public:
    using ClickCallBack = std::function<void(const Mission&)>;

    /// The callback hears of a tap while the reward waits.
    void SetInfo(const Mission& quest, ClickCallBack clickCallBack);

protected:
    void OnRewardClick();

private:
    Link<Label> mTitle;
    Link<Label> mDesc;
    Link<ProgressBar> mProgress;
    Link<Label> mSliderValue;
    Link<ClaimSlot> mReward;
    std::vector<Link<SceneObject>> mLooks; ///< Not done, done, taken, and an advertisement to watch.

    Mission mQuest;
    ClickCallBack mClickCallBack;
};

} // namespace game
