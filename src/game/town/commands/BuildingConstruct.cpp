/*
 * Puts up a building and charges for it. `Construct` checks the permission and the purse, lets the
 * town build, and pays only once the building stands; `OnBuildingConstruct` passes its result to
 * the callback, whether it succeeded or not.
 */
#include "game/town/commands/BuildingConstruct.h"

#include "game/account/SaveSync.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/BuildingShop.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

BuildingWrappingData* Construct(const BuildingConstructMsg& message) {
    WorldManager& town = *WorldManager::Instance();
    if (!town.IsConstructible(message.buildingIndex)) return nullptr;
    const BuildingCost cost = TownTables::GetConstructCost(message.buildingIndex);
    if (!CanPay(cost, WhenLacking::ShowDialog)) return nullptr;
    // This can still refuse, so it comes before `Pay`; a refusal costs nothing. The log also needs
    // the new building's id.
    BuildingWrappingData* built = town.ConstructBuilding(message.buildingIndex, message.fieldId);
    if (!built) return nullptr;

    built->SetFlip(message.isFlip);
    Pay(cost, LogSubType::BUILDING_BUY, {.val1 = message.buildingIndex, .val3 = built->id()});
    // A new shop gets its first shelf at once. The building must already exist, because the
    // shelf's size is looked up through its id.
    if (built->mainTable()->functionType == BuildingFunctionType::Shop)
        RefreshRandomShopSellItemList(built->id(), Renewal::InTime);
    UIEvent::Invoke<EventGoodsChange>();
    UIEvent::Invoke<EventBuildingChange>();
    // It can't begin to produce before the server knows it.
    if (built->IsTimeCheckBuilding() && LoginState::Current().hasSession) SaveSync::RequestUploadChangedCache();
    return built;
}

} // namespace

bool OnBuildingConstruct(const BuildingConstructMsg& message) {
    BuildingWrappingData* built = Construct(message);
    if (message.callback) message.callback(built);
    return built != nullptr;
}

} // namespace game
