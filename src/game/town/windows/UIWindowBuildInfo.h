#pragma once

#include "game/protocol/RewardItem.h"
#include "game/town/windows/TownInfoData.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Button;
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class BuildingField;
class BuildingWrappingData;
class FunctionalBuilding;
class UIWindowBuildButton;

/// A building: what it is, what it can do, and its next level. `UIWindowBuildButton` sells, flips and moves it.
class UIWindowBuildInfo : public UIWindowCache {
    COMPONENT(UIWindowBuildInfo, UIWindowCache);

public:
    using Data = UIFieldInfoData;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void SetUI();
    void SetLevelUpButton();
    void SetFunctionButtonUI();
    /// How long the well takes to refill.
    bool SetRefreshButtonUI();
    void OnClickLevelUp();
    void OnLevelUpConfirm();
    void OnLevelUp(BuildingWrappingData& building);
    void OnClickFunction();
    void OnClickConnectLogin();
    void OnClickSell();
    void OnSellComplete(BuildingWrappingData* openField, const std::vector<RewardItem>& returned);
    void OnClickMove();
    void Update() override;

    BuildingField* GetField() const;
    FunctionalBuilding* GetFunction() const;
    /// The same building still stands there.
    bool IsShowing(int64_t buildingId) const;

    Link<Label> mNameLabel;
    Link<Label> mDescLabel;
    Link<Button> mLvUpButton;
    Link<Label> mLvUpPriceLabel;
    Link<Button> mFunctionButton;
    Link<Label> mFunctionLabel;
    Link<Button> mFunctionAccountButton; ///< In place of the wait while there is no server to end it.
    Link<SceneObject> mRefreshButtonObject;
    Link<Label> mRefreshTimeLabel;
    Link<ProgressBar> mRefreshGauge;

    int mFieldId = 0;
    Ref<BuildingWrappingData> mBuilding;
    Ref<UIWindowBuildButton> mBuildButton;
    bool mIsWaiting = false; ///< For the well.
};

} // namespace game
