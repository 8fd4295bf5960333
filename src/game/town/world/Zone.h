#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

#include <map>
#include <span>
#include <vector>

namespace game {

class BuildingField;
class BuildingWrappingData;
class ISortOrderUpdater;
class Pim;
class PimPath;
class PimWrappingData;
enum class BuildingSize;

/// A part of the town, with its fields and paths. What stands lower is drawn in front, and so is a later zone.
class Zone : public Component {
    COMPONENT(Zone, Component); // Fields: mId, mBackgroundRoot, mPimRoot.

public:
    void Initialize(int orderOfZoneBehind);
    void Clear();

    int ID() const { return mId; }
    BuildingField* GetField(int fieldId) const;
    Pim* GetPim(int64_t pimId) const;
    bool HasPath(int pathId) const { return mPimPathTable.contains(pathId); }
    /// Where a building of this size can go.
    std::vector<BuildingField*> GetMoveableFields(BuildingSize size) const;

    /// Shows these buildings, as far as their fields are here, and nobody.
    void SetBuildings(std::span<BuildingWrappingData* const> buildings);
    /// Lets a resident walk on its path, which is here. Null if it has no template.
    Pim* SetPim(PimWrappingData& record);
    /// The same resident in its new costume. It stays where it is, and goes on to where it was going.
    void ChagnePim(Ref<Pim> oldFigure);
    void SetPimVisiable(bool isVisible);

    /// Something has moved, or covers another range: sorts it in anew.
    void UpdateSortingOrder(ISortOrderUpdater& target, Component& component);
    /// For anything that is sorted.
    template <class T> void UpdateSortingOrder(T& target) { UpdateSortingOrder(target, target); }
    int GetMinSortingOrder() const;
    int GetMaxSortingOrder() const;

private:
    struct SortOrderInfo {
        Ref<Component> component; ///< The target lives as long as this.
        ISortOrderUpdater* target;
        Vec2 lastUpdatePosition;
        int minSortOrder = 0;
        int maxSortOrder = 0;
    };

    int OrderAt(float y) const;
    void WidenTo(float y);
    /// Pushes ranges that overlap apart, from back to front.
    void CheckSortingOrder();

    int16_t mId = 0;
    Link<SceneObject> mBackgroundRoot;
    Link<SceneObject> mPimRoot;

    int mBaseSortingOrder = 1;
    float mMaxYPosition = 0;
    float mMinYPosition = 0;
    std::map<int, Link<BuildingField>> mFieldTable;
    std::map<int, Link<PimPath>> mPimPathTable;
    std::map<int64_t, Link<Pim>> mPimTable;
    std::vector<SortOrderInfo> mSortInfoSortList; ///< From back to front.
};

} // namespace game
