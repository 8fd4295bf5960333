/*
 * Declares a list row that remembers a boss by key and reports taps on its record and reward
 * buttons through two functions supplied by its owner.
 */
#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

class UIRaidBossImageHelper;
class UIRaidBossSummary;
struct RaidBossData;

/// A boss that the guild has met.
class UIScrollItemGuildMission : public Component {
    COMPONENT(UIScrollItemGuildMission, Component);

public:
    using OnClick = std::function<void(int64_t bossKey)>;

    void SetInfo(const RaidBossData& boss);
    void SetCallback(OnClick onRecord, OnClick onReward);

private:
    // `SetCallback` must have come before a tap, as calling an empty `std::function` throws.
    void OnClickRecord() { mOnClickRecord(mBossKey); }
    void OnClickReward() { mOnClickReward(mBossKey); }

    Link<UIRaidBossImageHelper> mBossIcon;
    Link<UIRaidBossSummary> mBoss;
    Link<SceneObject> mRewardButton;

    int64_t mBossKey = 0;
    OnClick mOnClickRecord;
    OnClick mOnClickReward;
};

} // namespace game
