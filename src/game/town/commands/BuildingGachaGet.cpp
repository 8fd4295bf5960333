/*
 * Hands out the gift of a dock or a well. The handler picks the way by the building's function;
 * both ways check that something is due, draw from a group of the random table and then use up
 * what was due. Only a successful draw leads to events and the callback.
 */
#include "game/town/commands/BuildingGachaGet.h"

#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

using Gift = std::optional<RewardItem>;

// The gift goes into the save here, so callers must have made their other checks before. An empty
// draw changes nothing.
Gift Draw(int group) {
    const RowRef<RandomShopTable> drawn = GameTableManager::Instance()->GetBuildingRandomGacha(group);
    if (!drawn) return std::nullopt;
    CachingManager::Instance()->AddItem(drawn->typeItem, drawn->valueItem);
    return RewardItem{.itemId = drawn->typeItem, .quantity = drawn->valueItem};
}

Gift FountainGachaGet(BuildingWrappingData& well) {
    // The first of the base stats names the group to draw from, hence the check for an empty list.
    if (!well.HasProduct() || well.BaseStats().empty()) return std::nullopt;
    const Gift gift = Draw(well.BaseStats().front());
    if (!gift) return std::nullopt;
    // Used up only after a draw that gave something, so a failed one leaves the product in place.
    well.UseProduct();
    CachingManager::Instance()->AddCommonItemLogCache(LogSubType::FOUNTAIN, gift->itemId, gift->quantity);
    return gift;
}

/// Each voyage of a day has its own gifts, and after the last the balloons rest.
Gift VesselsGachaGet(BuildingWrappingData& dock) {
    const int64_t now = TimeManager::Now();
    // `e` is the time from which the next voyage may be collected; each gift sets it anew below.
    if (now < dock.data().e) return std::nullopt;
    AttendanceCache& today = CachingManager::Instance()->GameCache().userCache.attend;
    // The first visit after the day has run out starts the count again, even if no gift comes of
    // it.
    if (TimeManager::Instance()->IsDateOver(today.shipExpire)) {
        today.shipExpire = TimeManager::Instance()->DayExpire();
        today.shipCnt = 0;
    }
    const std::vector<uint16_t>& voyages = Settings().vesselsReward;
    // With three voyages in the settings, counts 0, 1 and 2 each pick their own group and 3 is
    // refused until the day is over. A negative count would make a huge index.
    if (today.shipCnt < 0 || today.shipCnt >= std::ssize(voyages)) return std::nullopt;
    const Gift gift = Draw(voyages[static_cast<size_t>(today.shipCnt)]);
    if (!gift) return std::nullopt;
    ++today.shipCnt;
    dock.data().e = now + TownTables::GetProduceSeconds(*dock.mainTable());
    return gift;
}

} // namespace

bool OnBuildingGachaGet(const BuildingGachaGetMsg& message) {
    BuildingWrappingData* building = WorldManager::Instance()->GetBuilding(message.buildingId);
    if (!building || !building->IsTimeCheckBuilding()) return false;
    const bool isDock = building->mainTable()->functionType == BuildingFunctionType::Vessels;
    const Gift gift = isDock ? VesselsGachaGet(*building) : FountainGachaGet(*building);
    if (!gift) return false;

    UIEvent::Invoke<EventGoodsChange>();
    if (message.callback) message.callback({*gift});
    if (isDock) UIEvent::Invoke<EventVesselsRefrsh>();
    return true;
}

} // namespace game
