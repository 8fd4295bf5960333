#pragma once

#include "game/tables/RowRef.h"

#include <map>

namespace game {

class ConfigurationTables;
struct GachaTable;
struct ItemTable;
enum class ItemType;

/// Replaces `show` of an item.
struct ItemConfigData {
    int id = 0;
    int16_t show = 0;
};

/// Replaces the weight of the prizes in gacha group 0 that grant an item.
struct GachaConfigData {
    int id = 0;
    int probability = 0;
};

class ItemTables {
public:
    /// The item's row, with its override applied.
    RowRef<ItemTable> GetItemTable(int index) const;
    const RowList<ItemTable>* GetItemListOfType(ItemType type) const;
    int GetItemListCountOfType(ItemType type) const;

    // An id without a row gives a blank one.
    static RowRef<ItemTable> GetSkillItemInfo(int id);
    RowList<ItemTable> GetStartSkillItemInfos() const;
    RowList<ItemTable> GetIngameSkillItemInfos() const;

    /// The prizes of that group that can be drawn.
    const RowList<GachaTable>* GetGachaGroup(int group) const;
    const RowList<GachaTable>* GetGachaGroupAvailableItem(int group) const { return GetGachaGroup(group); }
    RowRef<GachaTable> GetRandomGacha(int group) const;

    // The first override of an id stays. The lists show it after the next wrapping.
    void SetItemConfigData(ItemConfigData config);
    void SetGachaConfigData(GachaConfigData config);
    void ItemTableWrapping();
    void GachaTableWrapping();

protected:
    explicit ItemTables(const ConfigurationTables& configuration) : mConfiguration(configuration) {}

private:
    RowRef<ItemTable> Overridden(RowRef<ItemTable> item) const;

    const ConfigurationTables& mConfiguration;
    std::map<ItemType, RowList<ItemTable>> mItemTypeTable;
    std::map<int, RowList<GachaTable>> mGachaTypeTable;
    std::map<int, ItemConfigData> mItemConfigData;
    std::map<int, GachaConfigData> mGachaConfigData;
};

} // namespace game
