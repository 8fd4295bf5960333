#pragma once

#include "game/tables/RowRef.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/world/ISortOrderUpdater.h"
#include "game/town/world/buildings/BuildingBase.h"

namespace game {

/// A plot of the town, with whatever stands on it: rocks, nothing yet, or a building.
class BuildingField : public Component, public ISortOrderUpdater {
    COMPONENT(BuildingField, Component); // Fields: mId, mBuildingSize, mBuildingRoot, mFieldEffect.

public:
    void Initialize(int baseSortingOrder, Zone& zone);
    void Clear();

    int GetID() const { return mId; }
    BuildingSize Size() const { return mBuildingSize; }
    BuildingBase* GetBuilding() const { return mBuilding.Get(); }
    bool IsRockField() const;
    bool IsOpenField() const;
    /// Whether a building can be put here, in exchange for what is there.
    bool IsMoveableField() const;

    /// Shows what stands here now; null for nothing.
    void SetInfo(BuildingWrappingData* building);
    void PlayBuildingAnimation(BuildingAniType type);
    /// Lights up the field.
    void SetActiveFieldFx(bool isActive);

    // A preview belongs to whoever asks for it, who ends it with `BuildingBase::DestroyBuilding`. What stands here is
    // hidden until `RestorePreview`. It is drawn within the town: for a window, give it that one's layer.

    BuildingBase* SetPreview(const RowRef<BuildingTable>& building);
    /// As if nothing stood here.
    BuildingBase* SetPreviewField();
    void RestorePreview();

    int64_t GetSortID() const override { return mId; }
    void SetSortingOrder(int baseSortingOrder) override;
    int GetMinSortingOrder() const override { return mBaseSortingOrder; }
    int GetMaxSortingOrder() const override;
    Vec2 GetSortOrderPosition() const override { return Object().Position(); }
    /// Where the range of its building begins.
    int GetBuildingSortingOrder() const { return mBaseSortingOrder + std::max(1, mRenderers.Count()); }

private:
    bool RemoveBuilding();
    void HideBuilding();

    int mId = 0;
    BuildingSize mBuildingSize = BuildingSize::Big;
    Link<SceneObject> mBuildingRoot;
    Link<SceneObject> mFieldEffect;

    Link<BuildingBase> mBuilding;
    Link<Zone> mZone;
    int mBaseSortingOrder = 0;
    RendererGroup mRenderers; ///< Its own.
};

} // namespace game
