#pragma once

#include "game/protocol/RaidBodies.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

class UIListView;
class UIRaidBossImageHelper;
class UIRaidBossSummary;

struct UIGuildRaidRecordPopupData {
    RaidBossData boss;
    std::vector<RaidBossLogData> logs;
};

/// Who has done how much against a boss.
class UIGuildRaidRecordPopup : public UIBasePopup {
    COMPONENT(UIGuildRaidRecordPopup, UIBasePopup);

public:
    using Data = UIGuildRaidRecordPopupData;

    void SetInfo(const IUIInfoData& data) override;

private:
    void ShowBoss();

    Link<UIRaidBossImageHelper> mBossIcon;
    Link<Label> mBossNameLabel;
    Link<Label> mBossRemainHpRatioLabel;
    Link<UIRaidBossSummary> mBoss;
    Link<Label> mMemberCountLabel;
    Link<UIListView> mListView;

    Data mRecord; ///< Its logs are sorted by damage, the highest first.
};

} // namespace game
