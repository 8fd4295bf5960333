#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "game/protocol/RewardItem.h"
#include "game/ui/rewards/RewardFlight.h"

namespace engine {
class Animator;
class Label;
class Picture;
} // namespace engine

namespace game {

/// The shop's last tab: a knock on the wardrobe costs a ticket or diamonds, and a costume jumps out. The server draws;
/// price and prize are in the save before the doors open.
class UIScrollItemShopCostumeGacha : public Component {
    COMPONENT(UIScrollItemShopCostumeGacha, Component);

public:
    /// Shuts the wardrobe, and shows what a draw costs now.
    void SetCustomGachaInfo();
    /// The result has faded away.
    void InActivePopup();

private:
    void ShowButtonGroup();
    void ShowTickets();
    void ShowPool();
    void SetPopupInfo(const RewardItem& prize);
    /// False on another tab, and as soon as the shop begins to close.
    bool IsInView() const;
    /// `drawnItem` comes out of the wardrobe, even if the prize is what it was exchanged for.
    Routine Reveal(int drawnItem, RewardItem prize);

    void OnCostumeGachaClick();
    void OnCostumeGachaInfoClick();
    void OnClosePopup();
    void OnDeactivated() override { mWaiting.reset(); }

    std::vector<Link<SceneObject>> mRewardButton; ///< For the price, and for a ticket.
    Link<Picture> mCostumePerchaseIcon;
    Link<Label> mCostumePerchaseLable;
    Link<Picture> mCostumeTicketIcon;
    Link<Label> mCostumeTicketLable;
    std::vector<Link<Picture>> mPoolPictures;
    Link<Label> mExchange;

    Link<Animator> mPriceStateAni;
    Link<Picture> mGachaPimIcon;
    Link<SceneObject> mDontTouchObject;

    Link<SceneObject> mPopupGroup;
    Link<Animator> mPopupAni;
    Link<Picture> mPopupItemIcon;
    Link<Picture> mPopupPimIcon;
    Link<Label> mDesc;
    Link<SceneObject> mReplaceText;
    std::optional<WaitingReward> mWaiting;

    /// From the tap to the server's answer, even if the shop is closed in between.
    bool mIsRequesting = false;
};

} // namespace game
