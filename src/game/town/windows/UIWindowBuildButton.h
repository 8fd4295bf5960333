#pragma once

#include "game/tables/RowRef.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace game {

class BuildingBase;
class BuildingField;
struct BuildingTable;

/// Shows on a field how a building would look there, and asks at its foot whether to build it.
class UIWindowBuildButton : public UIBaseWindow {
    COMPONENT(UIWindowBuildButton, UIBaseWindow);

public:
    /// Its preview has gone when one of the two runs.
    void ShowPreview(BuildingField& field, const RowRef<BuildingTable>& building,
                     std::function<void(bool isFlip)> onConfirm, Callback onCancel);

    bool IgnoreBanner() const override { return true; }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
    void OnDeactivated() override;

    /// Builds it, as a tap on the button does.
    void OnConfirm();
    /// For a lesson to point at.
    SceneObject& GetConfirmButton() const;

private:
    void EndPreview();
    void OnCancel();
    void OnRotate();
    void LateUpdate() override;

    Link<SceneObject> mContent; ///< Follows the field.
    Link<Button> mConfirmButton;
    Link<Button> mRotateButton;
    Link<Label> mNameLabel;
    Link<Label> mInfoDescLabel;

    Ref<BuildingField> mBuildingField;
    Ref<BuildingBase> mBuilding;
    bool mIsFlip = false;
    std::function<void(bool isFlip)> mOnConfirm;
    Callback mOnCancel;
};

} // namespace game
