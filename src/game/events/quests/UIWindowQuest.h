#pragma once

#include "game/save/quests/Quest.h"
#include "game/ui/windows/UIWindowCache.h"

namespace game {

class UIListView;
class UISortTopQuest;

/// The missions of the day. Their rewards are taken one by one, or all that can be together.
class UIWindowQuest : public UIWindowCache {
    COMPONENT(UIWindowQuest, UIWindowCache);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    void InActive() override;
    bool HasBanner() const override { return true; }

private:
    void GetQuestList();
    void OnDayChange();
    void OnReceive(const Mission& quest);
    void OnAllReceiveItem();
    /// What one tap takes together. Empty if that would be nothing.
    std::vector<int> RewardsForAll() const;

    Link<UIListView> mMissionList;
    Link<UISortTopQuest> mTopQuest;
    Link<SceneObject> mAllReceiveActive;
    Link<SceneObject> mAllReceiveDisable;

    std::vector<Mission> mMission;
    std::vector<Mission> mMissionTopQuest;
};

} // namespace game
