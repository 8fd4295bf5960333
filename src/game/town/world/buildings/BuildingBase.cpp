/*
 * Creates whatever stands on a field from its template and ties it to a zone, a field and a
 * record. Initialize gives it the zone, SetInfo the record and LinkField the field with its order;
 * Clear undoes these links before the object is destroyed. Once linked, the building leaves
 * sorting to its field.
 */
#include "game/town/world/buildings/BuildingBase.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/motion/Animator.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Zone.h"

namespace game {
namespace {

BuildingBase* Create(std::string_view resource, SceneObject& parent, Zone& zone) {
    const std::string path = fmt::format("themes/world/building/{}.prefab", resource);
    SceneObject* object = SceneObjectFactory::CreateObject(path, Origin::Package, &parent);
    auto* building = object ? object->Find<BuildingBase>() : nullptr;
    // Runs before the caller gets the building, and as a virtual call it includes what the
    // particular kind adds.
    if (building) building->Initialize(zone);
    return building;
}

} // namespace

DESCRIBE(BuildingBase) {
    FIELD(mBuildButtonPosition);
    FIELD(mInfoOffset);
    FIELD(mAnimator).Optional();
}

BuildingBase* BuildingBase::CreateBuilding(const RowRef<BuildingTable>& building, SceneObject& parent, Zone& zone) {
    return building ? Create(building->resource, parent, zone) : nullptr;
}

BuildingBase* BuildingBase::CreateOpenField(BuildingSize size, SceneObject& parent, Zone& zone) {
    return Create(size == BuildingSize::Small ? "default/1_field_01" : "default/2_field_01", parent, zone);
}

void BuildingBase::DestroyBuilding(Ref<BuildingBase> building) {
    if (!building) return;
    building->Clear();
    building->Object().Destroy();
}

void BuildingBase::Initialize(Zone& zone) {
    WorldObject::Initialize(zone);
    // An animator set in the template wins; the search is only for templates that name none.
    if (!mAnimator) mAnimator = Object().FindBelow<Animator>(Inactive::Include);
}

void BuildingBase::Clear() {
    WorldObject::Clear();
    mLinkedField = nullptr;
    mData = nullptr;
}

void BuildingBase::SetInfo(BuildingWrappingData& building) {
    mData = building;
    mShownType = building.type();
    SetFlip(building.IsFlip());
    PlayAnimation(BuildingAniType::Idle);
}

void BuildingBase::SetPosition(Vec2 localPosition) {
    WorldObject::SetPosition(localPosition);
    // The field is what gets sorted, not the building. Before both zone and field are known, a new
    // position only moves the object.
    if (GetZone() && mLinkedField) GetZone()->UpdateSortingOrder(*mLinkedField);
}

BuildingSize BuildingBase::Size() const {
    // Without a record the answer is Big, whatever size CreateOpenField was asked for.
    return mData ? mData->Size() : BuildingSize::Big;
}

BuildingField* BuildingBase::GetField() const {
    return mLinkedField.Get();
}

Animator* BuildingBase::GetAnimator() const {
    return mAnimator.Get();
}

void BuildingBase::LinkField(BuildingField& field) {
    mLinkedField = field;
    // Takes over the field's order at once, instead of waiting for the next time the zone sorts.
    SetSortingOrder(field.GetBuildingSortingOrder());
}

Vec2 BuildingBase::GetBuildButtonPosition() const {
    return mBuildButtonPosition ? mBuildButtonPosition->WorldPosition() : Object().WorldPosition();
}

void BuildingBase::PlayAnimation(BuildingAniType type) {
    if (mAnimator) mAnimator->SetTrigger(EnumName(type));
}

void BuildingBase::PlayAnimationRandomSeek(BuildingAniType type) {
    if (!mAnimator) return;
    // SetInfo leaves an Idle trigger behind. Still pending, it could start the clip again and lose
    // the random moment chosen below.
    mAnimator->ResetTrigger(EnumName(type));
    mAnimator->Play(EnumName(type), Chance::Get().Looks().Range(0.0f, 1.0f));
}

} // namespace game
