/*
 * Declares the row that pairs a text for one or more ranks with the prize they bring.
 */
#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class RewardCell;

class UIScrollItemGuildRaidRankingReward : public Component {
    COMPONENT(UIScrollItemGuildRaidRankingReward, Component);

public:
    // `ranks` is text such as "4 ~ 6", not a number.
    void SetInfo(std::string_view ranks, int rewardId, int rewardCount);

private:
    Link<Label> mLabelRanking;
    Link<RewardCell> mStandardItem;
};

} // namespace game
