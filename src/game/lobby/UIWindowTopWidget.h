#pragma once

#include "engine/motion/Timers.h"
#include "game/lobby/LobbyInterface.h"

#include <set>

namespace engine {
class Grid;
class Picture;
} // namespace engine

namespace game {

class HeartPurse;
class Purse;
class UICustomBadgeButton;
struct RewardFlight;

struct UIWindowTopWidgetData {
    /// 1 shows the slot: hearts, gold, diamonds, stars, and diamonds on the roof of a stage. Slots beyond its end are
    /// hidden.
    std::vector<int> mTopWidgetType;
    /// Shows the avatar and the menu button.
    bool mIsLobby = false;
};

/// The top bar: the player's purses, over whichever window asks for them in tables/widget_switch.csv.
class UIWindowTopWidget : public LobbyInterface {
    COMPONENT(UIWindowTopWidget, LobbyInterface);

public:
    using Data = UIWindowTopWidgetData;

    /// Without a record it keeps its slots.
    void SetInfo(const IUIInfoData& data) override;
    /// Shows the save's numbers without counting.
    void RefreshGoods();
    void UpdateProfileImage();

    void OnCreated() override;
    void OnActivated() override;

private:
    void TopWidgetItemActive();
    bool IsAsked(size_t slot) const;
    void Invite(const SceneObject& purse);
    void SendGuestsHome();
    void UpdateBadges();
    void OnRefreshEvent();
    void OnRewardFlies(const RewardFlight& flight);
    void Fly(const RewardFlight& flight, Picture& purseIcon) const;

    void OnLifeClick();
    void OnGoldClick();
    void OnDiaClick();
    void OnMyInfoClick();
    void OnMenuClick();

    Link<HeartPurse> mHearts;
    std::vector<Link<Purse>> mPurses;
    std::vector<Link<SceneObject>> mObjects;
    std::vector<Link<SceneObject>> mObjectsInLobby;
    Link<Grid> mTable;
    Link<UICustomBadgeButton> mGoldButton;
    Link<UICustomBadgeButton> mAvatarButton;
    Link<UICustomBadgeButton> mMenuButton;
    Link<Picture> mProfileImage;
    Link<SceneObject> mFlyerModel;

    UIWindowTopWidgetData mSlots;
    std::set<size_t> mGuests; ///< Slots that are there only until a reward has arrived.
    Timer mGuestsStay;
};

} // namespace game
