/*
 * Groups items by type and gacha prizes by group, with overrides by item id laid over the table
 * rows. Overrides reach the grouped lists only when the wrapping functions run after them, whereas
 * a lookup of a single item applies its override at each call. The skill item lists take their ids
 * from the contents configuration and read the rows without overrides. A random prize is drawn by
 * weight from the wrapped group.
 */
#include "game/tables/lookups/ItemTables.h"

#include "game/tables/lookups/ConfigurationTables.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

constexpr int kOverridableGachaGroup = 0;

RowList<ItemTable> SkillItemInfos(const std::vector<int>& ids) {
    RowList<ItemTable> items;
    for (const int id : ids) items.push_back(ItemTables::GetSkillItemInfo(id));
    return items;
}

} // namespace

void ItemTables::ItemTableWrapping() {
    mItemTypeTable.clear();
    for (const RowRef<ItemTable>& item : TableStore::Rows<ItemTable>()) {
        mItemTypeTable[static_cast<ItemType>(item->invenType)].push_back(Overridden(item));
    }
}

void ItemTables::GachaTableWrapping() {
    mGachaTypeTable.clear();
    for (RowRef<GachaTable> prize : TableStore::Rows<GachaTable>()) {
        // Looked up by the item that the prize grants, not by the prize's own id, so one override
        // reaches every prize of group 0 for that item.
        const GachaConfigData* config = FindIn(mGachaConfigData, prize->itemId);
        if (config && prize->type == kOverridableGachaGroup) {
            // The new weight goes into a copy, so the table's row keeps its own and the next
            // wrapping starts from that again.
            prize = CopyWith(*prize, &GachaTable::probability, config->probability);
        }
        // Tested after the override: one of 0 removes a prize, and one of 5 brings in a row whose
        // own weight is 0. A group left without prizes gets no entry, so its lookup gives null.
        if (prize->probability >= 1) mGachaTypeTable[prize->type].push_back(prize);
    }
}

void ItemTables::SetItemConfigData(ItemConfigData config) {
    mItemConfigData.emplace(config.id, config);
}

void ItemTables::SetGachaConfigData(GachaConfigData config) {
    mGachaConfigData.emplace(config.id, config);
}

RowRef<ItemTable> ItemTables::Overridden(RowRef<ItemTable> item) const {
    const ItemConfigData* config = item ? FindIn(mItemConfigData, item->index) : nullptr;
    // Without an override the row itself is passed on, and null stays null.
    return config ? CopyWith(*item, &ItemTable::show, config->show) : item;
}

RowRef<ItemTable> ItemTables::GetItemTable(int index) const {
    return Overridden(TableStore::GetNullableData<ItemTable>(index));
}

const RowList<ItemTable>* ItemTables::GetItemListOfType(ItemType type) const {
    return FindIn(mItemTypeTable, type);
}

int ItemTables::GetItemListCountOfType(ItemType type) const {
    const RowList<ItemTable>* items = GetItemListOfType(type);
    return items ? static_cast<int>(items->size()) : 0;
}

RowRef<ItemTable> ItemTables::GetSkillItemInfo(int id) {
    return TableStore::GetData<ItemTable>(id);
}

RowList<ItemTable> ItemTables::GetStartSkillItemInfos() const {
    return SkillItemInfos(OrBlank(mConfiguration.ContentsConf()).stagereadyitem);
}

RowList<ItemTable> ItemTables::GetIngameSkillItemInfos() const {
    return SkillItemInfos(OrBlank(mConfiguration.ContentsConf()).ingamestageitem);
}

const RowList<GachaTable>* ItemTables::GetGachaGroup(int group) const {
    return FindIn(mGachaTypeTable, group);
}

RowRef<GachaTable> ItemTables::GetRandomGacha(int group) const {
    const RowList<GachaTable>* prizes = GetGachaGroup(group);
    // Weights of 1 and 3 give the first prize for a drawn 0 and the second for 1 to 3.
    return prizes ? DrawByWeight(*prizes, &GachaTable::probability) : nullptr;
}

} // namespace game
