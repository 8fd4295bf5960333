#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Button;
class Label;
class Picture;
class ProgressBar;
} // namespace engine

namespace game {

class PimWrappingData;

struct UIWindowVerirodDebuffData {
    int64_t pimId = 0;
    std::function<void(int64_t pimId)> onCured;
};

/// Cures a resident, with a cup of cocoa or for an advertisement.
class UIWindowVerirodDebuff : public UIBasePopup {
    COMPONENT(UIWindowVerirodDebuff, UIBasePopup);

public:
    using Data = UIWindowVerirodDebuffData;

    void SetInfo(const IUIInfoData& data) override;

private:
    enum class PaidBy { Item, Ad };

    void ShowCure(const PimWrappingData& resident);
    void SetAdButton();
    void OnClickRecoverDebuff() { OnRecoverDebuff(PaidBy::Item); }
    void OnClickRecoverDebuffAd();
    void OnRecoverDebuff(PaidBy paidBy);
    void Update() override;

    Link<Label> mLabelPimState;
    Link<Label> mLabelDesc;
    Link<Picture> mPimIcon;
    Link<Picture> mDebuffIcon;
    Link<Button> mRecoverOnButton;
    std::vector<Link<Picture>> mRecoverIcons;
    Link<Label> mLabelRecoverTotalAmount;
    Link<ProgressBar> mAdCoolTimeSlider;
    Link<Label> mAdCoolTimeLabel;
    Link<SceneObject> mButtonAdActiveGroup;
    Link<SceneObject> mButtonAdRefreshGroup;

    Data mData;
    int64_t mAdCoolTime = 0; ///< When the next advertisement can be watched.
};

} // namespace game
