#pragma once

#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class BuildingWrappingData;
class UIVesselsSlot;

/// The balloon dock: the voyages of the day, and what each can bring. An advertisement unpacks it.
class UIWindowVessels : public UIWindowCache {
    COMPONENT(UIWindowVessels, UIWindowCache);

public:
    void SetInfo(const IUIInfoData& data) override;
    void OnCreated() override;

private:
    void Refrsh();
    void SetButton();
    void OnGachaClick();
    void Update() override;

    std::vector<Link<SceneObject>> mButtonGroup; ///< The balloons are here, away, or back only tomorrow.
    std::vector<Link<UIVesselsSlot>> mSlots;
    Link<ProgressBar> mCoolTimeSlider;
    Link<Label> mCoolTimeLabel;

    Ref<BuildingWrappingData> mBuilding;
    int64_t mShownSecond = 0;
    int mShownNext = 0; ///< Which of the day's voyages is marked as the next, from 0.
};

} // namespace game
