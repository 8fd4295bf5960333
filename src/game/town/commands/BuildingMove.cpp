/*
 * Moves a building to another field for the price that its type has in the tables. Payment, log
 * and events come after the town has accepted the move, so a refused one costs nothing.
 */
#include "game/town/commands/BuildingMove.h"

#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {

bool OnBuildingMove(const BuildingMoveMsg& message) {
    WorldManager& town = *WorldManager::Instance();
    const BuildingWrappingData* building = town.GetBuilding(message.buildingId);
    // An order that names a field where the building no longer stands is out of date.
    if (!building || building->fieldId() != message.currentFieldId) return false;
    const std::optional<GoodsAmount> price = TownTables::GetMoveBuildingCost(building->type());
    if (!price) return false;
    const bool isFree = price->amount < 1;
    // A price below 1 becomes an empty list of goods, which is still a valid cost.
    const BuildingCost cost = isFree ? std::vector<GoodsAmount>() : std::vector{*price};
    if (!CanPay(cost, WhenLacking::StaySilent) || !town.MoveBuilding(message.buildingId, message.moveFieldId))
        return false;

    // The old field comes from the message, since the building has left it by now.
    const LogValues values{building->type(), message.currentFieldId, message.moveFieldId};
    Pay(cost, LogSubType::BUILDING_MOVE, values);
    // An empty cost names no goods, so a free move is entered here as 0 diamonds.
    if (isFree) {
        CachingManager::Instance()->AddCommonItemLogCache(LogSubType::BUILDING_MOVE,
                                                          static_cast<int>(GoodsType::Diamond), 0, values.val1,
                                                          values.val2, values.val3, "", ZeroQuantity::Log);
    }
    UIEvent::Invoke<EventGoodsChange>();
    UIEvent::Invoke<EventBuildingChange>();
    return true;
}

} // namespace game
