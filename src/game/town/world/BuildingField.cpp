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
    mParts.clear();
    Object().ForEachBelow<Renderer>(Inactive::Include,
                                    [this](Renderer& found) { mParts.push_back({found, found.Order()}); });
    if (!mParts.empty()) {
        const int lowest = std::ranges::min(mParts, {}, &Part::order).order;
        for (Part& part : mParts) part.order -= lowest;
    }
    SetSortingOrder(baseSortingOrder);
    SetActiveFieldFx(false);
}

void BuildingField::Clear() {
    RemoveBuilding();
    mParts.clear();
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
    mBuildingSortingOrder = baseSortingOrder + 1;
    for (const Part& part : mParts) {
        if (part.renderer) part.renderer->SetOrder(baseSortingOrder + part.order);
        mBuildingSortingOrder = std::max(mBuildingSortingOrder, baseSortingOrder + part.order + 1);
    }
    if (mBuilding) mBuilding->SetSortingOrder(mBuildingSortingOrder);
}

int BuildingField::GetMaxSortingOrder() const {
    return mBuilding ? mBuilding->GetMaxSortingOrder() : mBuildingSortingOrder - 1;
}

} // namespace game
