/*
 * Finds window rows by index and keeps two indexes: windows to preload, by state, and widget rows,
 * by window name. PreLoadingDataWrpping and WrapWidgetSwitchTable build these from the table store
 * and must run before the lookups that read them.
 */
#include "game/tables/lookups/WindowTables.h"

#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/WindowRows.h"

namespace game {

RowRef<iUIPrefab> WindowTables::GetPrefabData(int index) {
    // 29,999 is still looked up in the built-in table, 30,000 in that of the packages.
    if (index >= kFirstPackageWindow) return TableStore::GetNullableData<UIPrefabTable>(index);
    return TableStore::GetNullableData<ResourceUIPrefabTable>(index);
}

void WindowTables::PreLoadingDataWrpping() {
    mUIPreLoading.clear();
    for (const auto& window : TableStore::Rows<UIPrefabTable>()) PreLoadingDataWrpping(window);
    for (const auto& window : TableStore::Rows<ResourceUIPrefabTable>()) PreLoadingDataWrpping(window);
}

void WindowTables::PreLoadingDataWrpping(const RowRef<iUIPrefab>& info) {
    // Windows marked None are never listed, so asking for None finds nothing.
    if (info->GetPreloadState() != PreLoadType::None) mUIPreLoading[info->GetPreloadState()].push_back(info);
}

const RowList<iUIPrefab>* WindowTables::GetUIPreLoadingData(PreLoadType preLoad) const {
    return FindIn(mUIPreLoading, preLoad);
}

void WindowTables::WrapWidgetSwitchTable() {
    mGoodsShowWidget.clear();
    for (const auto& row : TableStore::Rows<GoodsShowWidgetTable>()) {
        // emplace doesn't overwrite, which is what lets the first of two equal names win.
        if (!row->prefabName.empty()) mGoodsShowWidget.emplace(row->prefabName, row);
    }
}

RowRef<GoodsShowWidgetTable> WindowTables::GetWidgetSwitchTable(std::string_view prefabName) const {
    const RowRef<GoodsShowWidgetTable>* row = FindIn(mGoodsShowWidget, prefabName);
    return row ? *row : nullptr;
}

} // namespace game
