/*
 * Declares the popup that cures one resident, and the small request it is opened with. SetInfo
 * takes that request, and the two click handlers work from the copy in mData.
 */
#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Button;
class Label;
class Picture;
class ProgressBar;
} // namespace engine

namespace game {

struct UIWindowVerirodDebuffData {
    int64_t pimId = 0;
    // Handed on with the cure message by both routes; the window doesn't call it itself.
    std::function<void(int64_t pimId)> onCured;
};

/// Cures a resident, with a cup of cocoa or for an advertisement.
class UIWindowVerirodDebuff : public UIBasePopup {
    COMPONENT(UIWindowVerirodDebuff, UIBasePopup);

public:
    using Data = UIWindowVerirodDebuffData;

    void SetInfo(const IUIInfoData& data) override;

private:
    void SetAdButton();
    void OnClickRecoverDebuff();
    void OnClickRecoverDebuffAd();
    void Update() override;

    Link<Label> mLabelPimState;
    Link<Label> mLabelDesc;
    Link<Picture> mPimIcon;
    Link<Picture> mDebuffIcon;
    Link<Button> mRecoverButton;
    Link<Picture> mSpriteRecoverIcon;
    Link<Label> mLabelRecoverTotalAmount;
    Link<SceneObject> mButtonAdActiveGroup;
    Link<SceneObject> mButtonAdRefreshGroup;
    Link<ProgressBar> mAdCoolTimeSlider;
    Link<Label> mAdCoolTimeLabel;

    Data mData;
    // The second that SetAdButton drew last; Update compares it with the clock.
    int64_t mShownSecond = 0;
};

} // namespace game
