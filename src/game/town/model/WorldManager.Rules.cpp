// What may be built, and what changes by it. A change adds its new record to the save first, and does nothing if it
// can't.

#include "game/town/model/WorldManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/Payment.h"

namespace game {
namespace {

constexpr int kNotMirrored = 1;

} // namespace

// A requirement stands for a list of building types, and owning one of them is enough. A
// requirement without a list, or with an empty one, is met.
bool WorldManager::CheckBuildCondition(int requirement) const {
    const auto enough = GameTableManager::Instance()->GetBuildingConditionIndexList(requirement);
    if (!enough || enough->empty()) return true;
    return std::ranges::any_of(GetMyBuildingList(), [&](const BuildingWrappingData* building) {
        return std::ranges::count(*enough, building->type()) > 0;
    });
}

// The requirements are alternatives: with 12 and 15, either will do. After the first, a 0 is
// skipped, since CheckBuildCondition would take a number without a list as met and so let the
// whole check pass.
bool WorldManager::CheckBuildConditions(std::span<const int> requirements) const {
    if (requirements.empty() || CheckBuildCondition(requirements.front())) return true;
    return std::ranges::any_of(requirements.subspan(1),
                               [this](int other) { return other > 0 && CheckBuildCondition(other); });
}

bool WorldManager::AreRequirementsMet(const BuildingTable& building) const {
    return CheckBuildConditions(std::array{building.requirementsBuilding, building.requirementsBuilding2});
}

bool WorldManager::IsConstructible(int buildingIndex) const {
    const RowRef<BuildingTable> building = TableStore::GetNullableData<BuildingTable>(buildingIndex);
    // A row with firstBuild 0 can't be put on a field directly, whatever its requirements.
    return building && building->firstBuild != 0 && AreRequirementsMet(*building);
}

bool WorldManager::IsLevelUpCondition(int64_t buildingId) const {
    const BuildingWrappingData* building = GetBuilding(buildingId);
    if (!building) return false;
    const auto next = GameTableManager::Instance()->GetLevelBuildingTable(building->type(), building->level() + 1);
    // The requirements are those of the next level's row, not of the present one. Without a next
    // level the answer is false.
    return next && AreRequirementsMet(*next);
}

// A field with nothing on it counts as locked, like one under a rock. Locked and open aren't
// opposites: a field with an ordinary building is neither.
bool WorldManager::IsLockField(int fieldId) const {
    const BuildingWrappingData* there = GetConstrutedBuilding(fieldId);
    return !there || there->mainTable()->functionType == BuildingFunctionType::Rock;
}

bool WorldManager::IsOpenField(int fieldId) const {
    const BuildingWrappingData* there = GetConstrutedBuilding(fieldId);
    return there && there->mainTable()->functionType == BuildingFunctionType::Field;
}

// The two change places, so the target must be an open field or a building that may itself be
// moved, and of the same size. Whether the first building may be moved is checked in MoveBuilding.
bool WorldManager::IsMoveableBuilding(int64_t buildingId, int targetFieldId) const {
    const BuildingWrappingData* building = GetBuilding(buildingId);
    const BuildingWrappingData* target = GetConstrutedBuilding(targetFieldId);
    if (!building || !target || building == target || building->Size() != target->Size()) return false;
    return IsOpenField(targetFieldId) || (!IsLockField(targetFieldId) && target->IsMoveable());
}

std::map<BuildingUICategory, std::vector<BuildingConstructData>>
WorldManager::GetConstructBuildingList(BuildingSize size) const {
    std::map<BuildingUICategory, std::vector<BuildingConstructData>> list;
    for (const RowRef<BuildingTable>& building : TableStore::Rows<BuildingTable>()) {
        const BuildingUICategory category = building->uICategory;
        // Small fields show off the big specials too.
        const bool isShown =
            building->size == size || (size == BuildingSize::Small && category == BuildingUICategory::Special);
        if (building->firstBuild != 0 && category != BuildingUICategory::None && isShown)
            list[category].push_back({.building = building});
    }
    // Creates the category even if no row fell into it, so the list for small fields always has
    // it.
    if (size == BuildingSize::Small) list[BuildingUICategory::Special];
    for (auto& [category, buildings] : list) {
        // Rows with the same order number keep the order of the table.
        std::ranges::stable_sort(buildings, {}, [](const auto& each) { return each.building->orderNumber; });
    }
    return list;
}

bool WorldManager::ConstructGoodsCostCheck(int buildingIndex, WhenLacking whenLacking,
                                           const MoveToShop& onMoveShop) const {
    return CanPay(TownTables::GetConstructCost(buildingIndex), whenLacking, onMoveShop);
}

bool WorldManager::BuildingLevelUpGoodsCostCheck(int64_t buildingId, WhenLacking whenLacking,
                                                 const MoveToShop& onMoveShop) const {
    const BuildingWrappingData* building = GetBuilding(buildingId);
    // The price is looked up by the present type, not by the one it will become.
    return building && CanPay(GameTableManager::Instance()->GetLevelUpCost(building->type()), whenLacking, onMoveShop);
}

bool WorldManager::OpenFieldGoodsCostCheck(int fieldId, WhenLacking whenLacking, const MoveToShop& onMoveShop) const {
    const BuildingWrappingData* rock = GetConstrutedBuilding(fieldId);
    // The rock is asked for first, because IsLockField is also true for a field with nothing on
    // it, which has no size to find a price by.
    return rock && IsLockField(fieldId) && CanPay(TownTables::GetOpenFieldCost(rock->Size()), whenLacking, onMoveShop);
}

// Puts a new record in the place of what stands on the field. All that can fail comes before the
// first change there, with AddBuilding last, so on null the old building still stands. The old
// wrapper is only marked as deleted and stays in mBuildingTable, for those who still hold it.
BuildingWrappingData* WorldManager::PutOnField(int fieldId, const BuildingTable& building) {
    CachingManager& save = *CachingManager::Instance();
    int64_t id = save.GetFreeWorldId(TimeManager::DeviceTime());
    // Those that the save has forgotten may still be shown.
    while (mBuildingTable.contains(id)) id = save.GetFreeWorldId(id + 1);
    const BuildingData record{
        .id = id, .type = building.index, .lv = building.buildingLevel, .p = fieldId, .d = kNotMirrored};
    BuildingWrappingData* before = GetConstrutedBuilding(fieldId);
    if (!before || !before->IsDeleteable() || !save.AddBuilding(record)) return nullptr;

    before->Delete();
    mConstructTable[fieldId] = id;
    auto& added = mBuildingTable[id];
    added = std::make_unique<BuildingWrappingData>(record);
    return added.get();
}

// The open field takes the size of the rock it replaces. Like the other changes below, this takes
// no payment; the caller checks the price and pays.
BuildingWrappingData* WorldManager::OpenField(int fieldId) {
    const BuildingWrappingData* rock = GetConstrutedBuilding(fieldId);
    if (!rock || !IsLockField(fieldId)) return nullptr;
    const auto field = TownTables::GetBuildingTable(BuildingFunctionType::Field, rock->Size());
    return field ? PutOnField(fieldId, *field) : nullptr;
}

BuildingWrappingData* WorldManager::ConstructBuilding(int buildingIndex, int fieldId) {
    if (!IsConstructible(buildingIndex) || !IsOpenField(fieldId)) return nullptr;
    const RowRef<BuildingTable> building = TableStore::GetNullableData<BuildingTable>(buildingIndex);
    // IsOpenField has made sure that something stands there, so its size can be read.
    const bool fits = building->size == GetConstrutedBuilding(fieldId)->Size();
    return fits ? PutOnField(fieldId, *building) : nullptr;
}

bool WorldManager::LevelUpBuilding(int64_t buildingId) {
    BuildingWrappingData* building = GetBuilding(buildingId);
    // LevelUp needs only a next row and a building that isn't deleted. The caller has to ask
    // IsLevelUpCondition and check the cost before.
    if (!building || !building->LevelUp()) return false;
    CachingManager::Instance()->DirtyCaching();
    return true;
}

// Returns the open field that takes the building's place, not the building.
BuildingWrappingData* WorldManager::DestoryBuiling(int64_t buildingId) {
    const BuildingWrappingData* building = GetBuilding(buildingId);
    // Narrower than IsDeleteable, which also lets rocks and fields go; those are replaced by
    // OpenField and ConstructBuilding.
    if (!building || building->mainTable()->sellType != 1) return nullptr;
    // The wrapper of a sold building can still be found by its id, but it no longer stands on its
    // field, so a second sale ends here.
    if (GetConstrutedBuilding(building->fieldId()) != building) return nullptr;
    const auto field = TownTables::GetBuildingTable(BuildingFunctionType::Field, building->Size());
    return field ? PutOnField(building->fieldId(), *field) : nullptr;
}

bool WorldManager::MoveBuilding(int64_t buildingId, int targetFieldId) {
    if (!IsMoveableBuilding(buildingId, targetFieldId)) return false;
    BuildingWrappingData& building = *GetBuilding(buildingId);
    BuildingWrappingData& target = *GetConstrutedBuilding(targetFieldId);
    const int from = building.fieldId();
    // Checked before anything changes: if another building stood on that field, the swap would
    // move that one instead.
    if (GetConstrutedBuilding(from) != &building || !building.IsMoveable()) return false;

    // The table finds buildings by field and the records keep the place in the save, so both must
    // change. A building that goes from field 3 to the open field 7 leaves that open field on 3,
    // and no field is ever without an entry.
    std::swap(mConstructTable[from], mConstructTable[targetFieldId]);
    building.data().p = targetFieldId;
    target.data().p = from;
    CachingManager::Instance()->DirtyCaching();
    return true;
}

} // namespace game
