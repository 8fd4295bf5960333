/*
 * Keeps a marker over a building's field, placed and scaled anew in each late update, and hands
 * the field's id to the callback when it is tapped.
 */
#include "game/town/windows/UIBuildMoveSpotButton.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"

namespace game {

DESCRIBE(UIBuildMoveSpotButton) {
    FIELD(mGroups);
    FIELD(mRing);
    OPERATION(OnClickButton);
}

void UIBuildMoveSpotButton::SetInfo(BuildingField& field, std::function<void(int fieldId)> onClick) {
    constexpr float kBigRing = 1.4f;
    mField = field;
    mOnClick = std::move(onClick);
    ShowOnly(mGroups, field.IsOpenField() ? 0 : 1);
    mRing->SetScale(field.Size() == BuildingSize::Big ? kBigRing : 1);
    // Places the marker now, so that it needn't wait for the next update at the spot where it
    // stood before.
    LateUpdate();
}

void UIBuildMoveSpotButton::OnClickButton() {
    if (mField) mOnClick(mField->GetID());
}

void UIBuildMoveSpotButton::LateUpdate() {
    const WorldController* controller = WorldController::Instance();
    if (!mField || !controller) return;
    // World and interface have their own coordinates, so the field's position is converted first.
    Object().SetWorldPosition(World::WorldToUIPosition(mField->Object().WorldPosition()));
    Object().SetScale(controller->GetArtScale());
}

} // namespace game
