/*
 * Puts a preview building on a field and lets the player confirm, cancel or flip it. ShowPreview
 * keeps the two callbacks and places the preview; OnConfirm or OnCancel takes its callback out,
 * closes the window and then runs it. OnDeactivated destroys the preview and restores the field,
 * so this doesn't depend on which button was tapped.
 */
#include "game/town/windows/UIWindowBuildButton.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"

namespace game {

DESCRIBE(UIWindowBuildButton) {
    FIELD(mContent);
    FIELD(mConfirmButton);
    FIELD(mRotateButton);
    FIELD(mNameLabel);
    FIELD(mInfoDescLabel);
    OPERATION(OnConfirm);
    OPERATION(OnCancel);
    OPERATION(OnRotate);
}

void UIWindowBuildButton::ShowPreview(BuildingField& field, const RowRef<BuildingTable>& building,
                                      std::function<void(bool isFlip)> onConfirm, Callback onCancel) {
    // A preview left from an earlier call must go while mBuildingField still names its own field.
    EndPreview();
    mBuildingField = field;
    mIsFlip = false;
    mOnConfirm = std::move(onConfirm);
    mOnCancel = std::move(onCancel);
    mRotateButton->SetInteractable(building->rotation == 1);
    mNameLabel->SetText(TextTables::GetText(building->stringName));
    mInfoDescLabel->SetText(TextTables::GetText(building->stringDesc));

    mBuilding = field.SetPreview(building);
    if (!mBuilding) return;
    mBuilding->SetSortingOrder(field.GetBuildingSortingOrder());
    mBuilding->PlayAnimation(BuildingAniType::Spawn);
}

void UIWindowBuildButton::EndPreview() {
    if (!mBuilding) return;
    // Emptying mBuilding in the same step makes a second call return early, so the field is
    // restored once for each preview.
    BuildingBase::DestroyBuilding(std::exchange(mBuilding, nullptr));
    if (mBuildingField) mBuildingField->RestorePreview();
}

void UIWindowBuildButton::OnDeactivated() {
    EndPreview();
    UIBaseWindow::OnDeactivated();
}

void UIWindowBuildButton::OnConfirm() {
    // Taken out before Close, so a second tap finds nothing to run, and the callback may itself
    // start a new preview.
    const auto onConfirm = std::exchange(mOnConfirm, {});
    Close();
    if (onConfirm) onConfirm(mIsFlip);
}

void UIWindowBuildButton::OnCancel() {
    const Callback onCancel = std::exchange(mOnCancel, {});
    Close();
    if (onCancel) onCancel();
}

bool UIWindowBuildButton::OnKeyEscapeExcute() {
    OnCancel();
    return true;
}

SceneObject& UIWindowBuildButton::GetConfirmButton() const {
    return mConfirmButton->Object();
}

void UIWindowBuildButton::OnRotate() {
    mIsFlip = !mIsFlip;
    if (mBuilding) mBuilding->SetFlip(mIsFlip);
}

void UIWindowBuildButton::LateUpdate() {
    UIBaseWindow::LateUpdate();
    if (mBuildingField) mContent->SetWorldPosition(World::WorldToUIPosition(mBuildingField->Object().WorldPosition()));
}

} // namespace game
