/*
 * Holds the figure of the building on one plot and keeps it in step with the model. SetInfo either
 * adjusts the figure or replaces it, the previews hide it until RestorePreview, and
 * SetSortingOrder passes the plot's order on to it. Initialize has to come before SetInfo, which
 * creates the figure in mZone.
 */
#include "game/town/world/BuildingField.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/Zone.h"

namespace game {

DESCRIBE(BuildingField) {
    FIELD(mId);
    FIELD(mBuildingSize);
    FIELD(mBuildingRoot);
    FIELD(mFieldEffect).Optional();
}

void BuildingField::Initialize(int baseSortingOrder, Zone& zone) {
    mZone = zone;
    mRenderers = RendererGroup(Object().FindAllBelow<Renderer>(Inactive::Include));
    SetSortingOrder(baseSortingOrder);
    SetActiveFieldFx(false);
}

void BuildingField::Clear() {
    RemoveBuilding();
    mZone = nullptr;
}

bool BuildingField::IsRockField() const {
    return WorldManager::Instance()->IsLockField(mId);
}

bool BuildingField::IsOpenField() const {
    return WorldManager::Instance()->IsOpenField(mId);
}

bool BuildingField::IsMoveableField() const {
    return IsOpenField() || (mBuilding && mBuilding->Data() && mBuilding->Data()->IsMoveable());
}

void BuildingField::SetInfo(BuildingWrappingData* building) {
    // The same record with the same type keeps its figure, and just the flip is brought up to
    // date. A changed type needs another figure, so it is built anew below.
    if (building && mBuilding && mBuilding->Data() == building && mBuilding->ShownType() == building->type()) {
        mBuilding->SetFlip(building->IsFlip());
        return;
    }
    const bool wasRemoved = RemoveBuilding();
    if (building) mBuilding = BuildingBase::CreateBuilding(building->mainTable(), *mBuildingRoot, *mZone);
    if (mBuilding) {
        mBuilding->SetInfo(*building);
        mBuilding->LinkField(*this);
    }
    // A figure that came or went changes the range of orders this plot covers. A plot that was
    // empty and stays so has nothing to report.
    if (mBuilding || wasRemoved) mZone->UpdateSortingOrder(*this);
}

bool BuildingField::RemoveBuilding() {
    if (!mBuilding) return false;
    BuildingBase::DestroyBuilding(mBuilding.Get());
    mBuilding = nullptr;
    return true;
}

void BuildingField::PlayBuildingAnimation(BuildingAniType type) {
    if (mBuilding) mBuilding->PlayAnimation(type);
}

void BuildingField::SetActiveFieldFx(bool isActive) {
    if (mFieldEffect) mFieldEffect->SetActive(isActive);
}

void BuildingField::HideBuilding() {
    if (mBuilding) mBuilding->Object().SetActive(false);
}

// The preview isn't stored in mBuilding, so SetInfo, SetSortingOrder and Clear don't reach it.
BuildingBase* BuildingField::SetPreview(const RowRef<BuildingTable>& building) {
    HideBuilding();
    return BuildingBase::CreateBuilding(building, *mBuildingRoot, *mZone);
}

BuildingBase* BuildingField::SetPreviewField() {
    HideBuilding();
    return BuildingBase::CreateOpenField(mBuildingSize, *mBuildingRoot, *mZone);
}

void BuildingField::RestorePreview() {
    if (mBuilding) mBuilding->OnRestore();
}

void BuildingField::SetSortingOrder(int baseSortingOrder) {
    if (baseSortingOrder == mBaseSortingOrder) return;
    mBaseSortingOrder = baseSortingOrder;
    mRenderers.SetOrder(baseSortingOrder);
    // The building's range begins after the plot's own: at base 100 with 3 renderers it starts at
    // 103.
    if (mBuilding) mBuilding->SetSortingOrder(GetBuildingSortingOrder());
}

int BuildingField::GetMaxSortingOrder() const {
    // An empty plot ends just before a building would begin: at base 100 with 3 renderers, that is
    // 102.
    return mBuilding ? mBuilding->GetMaxSortingOrder() : GetBuildingSortingOrder() - 1;
}

} // namespace game
