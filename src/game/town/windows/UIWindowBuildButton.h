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
class BuildingWrappingData;
struct BuildingTable;

/// The buttons at the foot of a building: to build it or not, or to sell and move it; and to flip it.
class UIWindowBuildButton : public UIBaseWindow {
    COMPONENT(UIWindowBuildButton, UIBaseWindow);

public:
    /// Shows this building as a preview on the field. `onConfirm` learns whether it is to stand mirrored. Both run
    /// after the preview has gone.
    void ShowPreview(BuildingField& field, const RowRef<BuildingTable>& building,
                     std::function<void(bool isFlip)> onConfirm, Callback onCancel);
    /// For the building that stands on the field.
    void ShowBuilding(BuildingField& field, Callback onSell, Callback onMove, Callback onCancel);

    void Close() override;
    void InActive() override;
    bool IgnoreBanner() const override { return true; }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

    /// For a lesson to point at.
    SceneObject& GetConfirmButton() const;

private:
    void Show(BuildingField& field, const RowRef<BuildingTable>& building, bool isPreview);
    void EndPreview();
    void OnConfirm();
    void OnCancel();
    void OnRotate();
    void OnSell();
    void OnMove();
    void LateUpdate() override;

    Link<SceneObject> mContent; ///< Follows the field.
    Link<Button> mRotateButton;
    Link<Button> mMoveButton;
    Link<Button> mConfirmButton;
    Link<Button> mSellButton;
    Link<Button> mCloseButton;
    Link<SceneObject> mInfoGroup;
    Link<Label> mNameLabel;
    Link<Label> mInfoDescLabel;

    Ref<BuildingField> mBuildingField;
    Ref<BuildingBase> mBuilding; ///< The preview.
    bool mIsFlip = false;
    std::function<void(bool isFlip)> mOnConfirm;
    Callback mOnCancel;
    Callback mOnSell;
    Callback mOnMove;
};

} // namespace game
