#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIListView;

/// The prizes for a guild's rank at the end of a season.
class UIGuildRaidRankingRewardInfoPopup : public UIBasePopup {
    COMPONENT(UIGuildRaidRankingRewardInfoPopup, UIBasePopup);

public:
    /// Neighbouring ranks that bring the same.
    struct WrappingRaidRankingRewardTable {
        int minIndex = 0;
        int maxIndex = 0;
        int rewardId = 0;
        int rewardCount = 0;

        bool operator==(const WrappingRaidRankingRewardTable&) const = default;
    };

    static std::vector<WrappingRaidRankingRewardTable> WrapTable();

    void SetInfo(const IUIInfoData& data) override;

private:
    Link<UIListView> mListView;
    std::vector<WrappingRaidRankingRewardTable> mWrappingTableList;
};

} // namespace game
