/*
 * Clears the rocks from a field for a price. `ClearRocks` checks, clears and then pays, and the
 * handler gives its result to the callback in either case.
 */
#include "game/town/commands/OpenField.h"

#include "game/frame/UIEvent.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

BuildingWrappingData* ClearRocks(const OpenFieldMsg& message) {
    WorldManager& town = *WorldManager::Instance();
    const BuildingWrappingData* rock = town.GetConstrutedBuilding(message.fieldId);
    if (!rock) return nullptr;
    // The rock stands on the field like a building, and its own size sets the price; the size in
    // the message isn't used.
    const BuildingCost cost = TownTables::GetOpenFieldCost(rock->Size());
    if (!CanPay(cost, WhenLacking::StaySilent)) return nullptr;
    BuildingWrappingData* field = town.OpenField(message.fieldId);
    if (!field) return nullptr;

    Pay(cost, LogSubType::BUILDING_CELL_REMOVE, {.val1 = message.fieldId});
    UIEvent::Invoke<EventGoodsChange>();
    UIEvent::Invoke<EventBuildingChange>();
    return field;
}

} // namespace

bool OnOpenField(const OpenFieldMsg& message) {
    BuildingWrappingData* field = ClearRocks(message);
    if (message.callback) message.callback(field);
    return field != nullptr;
}

} // namespace game
