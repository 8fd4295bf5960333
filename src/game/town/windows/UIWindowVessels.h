#pragma once

#include "game/protocol/RewardItem.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class UIVesselsSlot;

/// The balloon dock: the gifts of the day's voyages, one after another. Each is brought by an advertisement.
class UIWindowVessels : public UIWindowCache {
    COMPONENT(UIWindowVessels, UIWindowCache);

public:
    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
    void OnCreated() override;

private:
    void Refrsh();
    void SetButton();
    void OnGachaClick();
    void OnResponseGacha(const std::vector<RewardItem>& items);
    void Update() override;

    std::vector<Link<SceneObject>> mButtonGroup; ///< The balloons are here, away, or back only tomorrow.
    std::vector<Link<UIVesselsSlot>> mSlots;
    Link<ProgressBar> mCoolTimeSlider;
    Link<Label> mCoolTimeLabel;

    int64_t mBuildId = 0;
    int mBuildField = 0;
    int64_t mCoolTime = 0; ///< When they come back.
    int64_t mMaxCoolTime = 0;
    int mRewardCount = 0; ///< Voyages that have brought their gift today.
    int64_t mShownSecond = 0;
};

} // namespace game
