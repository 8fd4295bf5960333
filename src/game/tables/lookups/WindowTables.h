#pragma once

#include "game/tables/RowRef.h"

#include <map>
#include <string>

namespace game {

struct GoodsShowWidgetTable;
struct iUIPrefab;
enum class PreLoadType;

class WindowTables {
public:
    static constexpr int kFirstPackageWindow = 30'000;

    /// The index alone decides whether the built-in table or that of the packages is asked.
    static RowRef<iUIPrefab> GetPrefabData(int index);
    /// The windows to build ahead of time: first those of the packages, then the built-in ones.
    const RowList<iUIPrefab>* GetUIPreLoadingData(PreLoadType preLoad) const;
    /// By the exact name of a window's object. Of two rows with one name the first counts.
    RowRef<GoodsShowWidgetTable> GetWidgetSwitchTable(std::string_view prefabName) const;

protected:
    void PreLoadingDataWrpping();
    void WrapWidgetSwitchTable();

private:
    void PreLoadingDataWrpping(const RowRef<iUIPrefab>& info);

    std::map<PreLoadType, RowList<iUIPrefab>> mUIPreLoading;
    std::map<std::string, RowRef<GoodsShowWidgetTable>, std::less<>> mGoodsShowWidget;
};

} // namespace game
