/*
 * Makes the state of a new account from configured starting values and the time passed in. Goods
 * and items go into the inventory first, then the buildings into the world, and the user record
 * gets its creation time and avatar last. Whatever isn't set here keeps the default of its record.
 */
#include "game/save/NewAccount.h"

#include "game/tables/TableStore.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

void SetInitializeItem(InventoryCache& inventory, int itemId, int count) {
    if (itemId == 0 || count == 0) return;
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    const int baseId = row ? row->baseId : itemId;
    // The count is assigned and not added: if two configured ids share a `baseId`, they share one
    // stack, and the later count stands.
    ItemApiData& item = inventory.items[baseId];
    item.itemId = baseId;
    item.quantity = count;
}

void InventoryDataInitialize(InventoryCache& inventory, const AccountConfiguration& configuration, int64_t now) {
    inventory.heart.heart = configuration.heartInit;
    inventory.heart.heartRT = now;
    inventory.gold.gold = configuration.goldInit;
    inventory.diamond.diamond = configuration.diaInit;
    inventory.pice.star = static_cast<int16_t>(configuration.starInit);
    // Ids and counts are paired by position, so the shorter list sets the number of items and a
    // surplus in the other is ignored.
    const size_t count = std::min(configuration.itemIdInit.size(), configuration.itemCountInit.size());
    for (size_t i = 0; i < count; ++i)
        SetInitializeItem(inventory, configuration.itemIdInit[i], configuration.itemCountInit[i]);
}

/// The ids of buildings are times; these end just before now, and so lie below all that are made later.
void WorldDataInitialize(WorldCache& world, const AccountConfiguration& configuration, int64_t now) {
    const int64_t count = std::min(std::ssize(configuration.buildingInit), std::ssize(configuration.buildingPos));
    for (int64_t i = 0; i < count; ++i) {
        // With `now` at 1000 and three buildings, the ids are 997, 998 and 999, in the order of
        // the configuration.
        const int64_t id = now - count + i;
        world.buildings[id] = {
            .id = id, .type = configuration.buildingInit[i], .lv = 1, .p = configuration.buildingPos[i], .d = 1};
    }
}

} // namespace

GameTableFile NewAccount(const AccountConfiguration& configuration, int64_t now) {
    GameTableFile state;
    InventoryDataInitialize(state.inventoryCache, configuration, now);
    WorldDataInitialize(state.worldCache, configuration, now);
    state.userCache.user.created = now;
    state.userCache.user.avatar = configuration.avatarInit;
    return state;
}

} // namespace game
