/*
 * Turns building edit mode on when the window gets its data and off when it closes or is
 * deactivated, with one flag that keeps the start and end events paired.
 */
#include "game/town/windows/TownEditWindow.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"

namespace game {

DESCRIBE(TownEditWindow) {}

void TownEditWindow::OnCreated() {
    UIWindowCache::OnCreated();
    UIEvent::AddEvent<EventSaveReplaced, &TownEditWindow::OnSaveReplaced>(*this);
}

void TownEditWindow::OnSaveReplaced() {
    if (!IsClose()) Close();
}

void TownEditWindow::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    const auto* record = data.As<Data>();
    mFieldId = record ? record->fieldId : 0;
    // Data can be set again while the window is open. The old flag is true then, and no second
    // start event goes out.
    if (!std::exchange(mIsEditing, true)) UIEvent::Invoke<EventBuildingEditModeStart>();
}

void TownEditWindow::Close() {
    EndEditMode();
    UIWindowCache::Close();
}

void TownEditWindow::EndEditMode() {
    // The first of Close and OnDeactivated lowers the flag; the other then sends nothing.
    if (std::exchange(mIsEditing, false)) UIEvent::Invoke<EventBuildingEditModeEnd>();
}

BuildingField* TownEditWindow::GetField() const {
    const World* world = WorldController::GetCurrentWorld();
    return world ? world->GetField(mFieldId) : nullptr;
}

} // namespace game
