#pragma once

#include "game/protocol/RewardItem.h"
#include "game/town/windows/TownEditWindow.h"

namespace engine {
class Button;
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class BuildingWrappingData;
class FunctionalBuilding;

/// A building: what it is and does, its next level, and buttons that sell, flip and move it.
class UIWindowBuildInfo : public TownEditWindow {
    COMPONENT(UIWindowBuildInfo, TownEditWindow);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    void SetUI();
    void SetLevelUpButton();
    void SetFunctionButtonUI();
    /// How long the well still refills.
    void SetRefreshButtonUI();
    void Update() override;

    void OnClickFunction();
    void OnClickConnectLogin();
    void OnClickLevelUp();
    void OnLevelUpConfirm();
    void OnLevelUp(BuildingWrappingData& building);
    void OnClickSell();
    void OnSellComplete(BuildingWrappingData* openField, const std::vector<RewardItem>& returned);
    void OnRotate();
    void OnClickMove();

    /// Null for a building that does nothing by itself.
    FunctionalBuilding* GetFunction() const;

    Link<Label> mNameLabel;
    Link<Label> mDescLabel;
    Link<Button> mSellButton;
    Link<Button> mRotateButton;
    Link<Button> mMoveButton;
    Link<Button> mLvUpButton;
    Link<Label> mLvUpPriceLabel;
    std::vector<Link<Button>> mFunctionButtons; ///< While there is something to do, and while there isn't.
    Link<Button> mFunctionAccountButton;        ///< In place of the time while no server can end it.
    Link<SceneObject> mRefreshButtonObject;
    Link<Label> mRefreshTimeLabel;
    Link<ProgressBar> mRefreshGauge;

    Ref<BuildingWrappingData> mBuilding;
    std::optional<int64_t> mShownSecond; ///< Of the time, while the well refills.
};

} // namespace game
