/*
 * Raises a building by a level and charges for it. The condition and the price are checked first,
 * and payment, events and callback follow only if the town has carried out the change.
 */
#include "game/town/commands/BuildingLevelUp.h"

#include "game/frame/UIEvent.h"
#include "game/tables/GameTableManager.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {

bool OnBuildingLevelUp(const BuildingLevelUpMsg& message) {
    WorldManager& town = *WorldManager::Instance();
    if (!town.IsLevelUpCondition(message.buildingId)) return false;
    BuildingWrappingData* building = town.GetBuilding(message.buildingId);
    const BuildingCost cost = GameTableManager::Instance()->GetLevelUpCost(building->type());
    // The order matters: the level is raised only if the price can be paid.
    if (!CanPay(cost, WhenLacking::ShowDialog) || !town.LevelUpBuilding(message.buildingId)) return false;

    // Read after the change, so the log holds the level that was reached.
    Pay(cost, LogSubType::BUILDING_LVUP, {building->type(), building->level(), building->id()});
    UIEvent::Invoke<EventGoodsChange>();
    UIEvent::Invoke<EventBuildingChange>();
    if (message.callback) message.callback(building);
    return true;
}

} // namespace game
