#pragma once

#include "engine/scene/Component.h"
#include "game/save/quests/Quest.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class ClaimSlot;

/// The card over the day's missions: a reward for finishing several of them.
class UISortTopQuest : public Component {
    COMPONENT(UISortTopQuest, Component);

public:
    /// Shows the first whose reward isn't taken, or else the last. The callback hears of a tap while it waits.
    void SetSortTopInfo(std::span<const Mission> quests, std::function<void(const Mission&)> clickCallBack);

private:
    Link<Label> mSortTopDesc;
    Link<ProgressBar> mSortTopProgress;
    Link<Label> mSortTopSliderValue;
    Link<ClaimSlot> mSortTopReward;
    Link<SceneObject> mSortTopGlow;
};

} // namespace game
