/*
 * Ties one building's record in the save to its table row and to a production state that lives
 * only in memory. The record is looked up anew at each access, so the wrapper holds no pointer
 * into the save. For a timed building OnUpdateProduce leads from NONE to RQ_BEGIN and from PRODUCE
 * to COMPLETE; callers set the waiting states between, and ProduceBegin and ProduceCheck take an
 * answer only while the matching one stands. Nothing here marks the save as dirty, so whoever
 * changes a building has to.
 */
#include "game/town/model/BuildingWrappingData.h"

#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/TownRows.h"

namespace game {
namespace {

constexpr int kNormal = 1;
constexpr int kMirrored = 2;
/// By so many seconds at most does the server's clock as we know it differ from its own.
constexpr int kClocksDiffer = 60;

} // namespace

// Any end time in the record means PRODUCE, even one long past: the next OnUpdateProduce turns
// that into COMPLETE. Without one, a timed building starts at NONE and has to ask first.
BuildingWrappingData::BuildingWrappingData(const BuildingData& record)
    : mId(record.id),
      mMainTable(TableStore::GetNullableData<BuildingTable>(record.type)),
      mProduceState(record.e > 0 ? ProduceStateType::PRODUCE : ProduceStateType::NONE) {}

BuildingData& BuildingWrappingData::data() const {
    if (BuildingData* record = CachingManager::Instance()->GameCache().worldCache.buildings.Find(mId)) return *record;
    static BuildingData gone;
    // All wrappers share this record and each call resets it, so what is written to it is lost.
    return gone = {.id = mId, .p = DELTE_FIELD_ID};
}

int BuildingWrappingData::type() const {
    return data().type;
}

int BuildingWrappingData::level() const {
    return mMainTable->buildingLevel;
}

int BuildingWrappingData::fieldId() const {
    return data().p;
}

BuildingSize BuildingWrappingData::Size() const {
    return mMainTable->size;
}

std::span<const int> BuildingWrappingData::BaseStats() const {
    return mMainTable->baseStats;
}

bool BuildingWrappingData::IsDeleteable() const {
    using enum BuildingFunctionType;
    return mMainTable->functionType == Rock || mMainTable->functionType == Field || mMainTable->sellType == 1;
}

bool BuildingWrappingData::IsMoveable() const {
    return mMainTable->possibleMove == 1;
}

bool BuildingWrappingData::IsDeleted() const {
    return data().lv == 0;
}

bool BuildingWrappingData::IsFlip() const {
    return data().d == kMirrored;
}

void BuildingWrappingData::SetFlip(bool isFlip) {
    data().d = isFlip ? kMirrored : kNormal;
}

bool BuildingWrappingData::IsLevelUpable() const {
    return static_cast<bool>(GameTableManager::Instance()->GetLevelBuildingTable(type(), level() + 1));
}

bool BuildingWrappingData::IsMaxLevel() const {
    return level() >= GameTableManager::Instance()->GetBuildingMaxLevel(mMainTable);
}

bool BuildingWrappingData::LevelUp() {
    const RowRef<BuildingTable> next = GameTableManager::Instance()->GetLevelBuildingTable(type(), level() + 1);
    if (!next || IsDeleted()) return false;
    // Record and row have to change together: type() reads the record but level() reads the row,
    // and the next level is looked up by both.
    data().lv = next->buildingLevel;
    data().type = next->index;
    mMainTable = next;
    return true;
}

bool BuildingWrappingData::Delete() {
    if (!IsDeleteable() || IsDeleted()) return false;
    BuildingData& record = data();
    record.lv = 0;
    record.p = DELTE_FIELD_ID;
    // Without an end time, a wrapper made from this record later starts at NONE and not at
    // PRODUCE.
    record.e = 0;
    mProduceState = ProduceStateType::NONE;
    return true;
}

bool BuildingWrappingData::IsTimeCheckBuilding() const {
    using enum BuildingFunctionType;
    return mMainTable->functionType == Vessels || mMainTable->functionType == Fountain;
}

ProduceStateType BuildingWrappingData::OnUpdateProduce(int64_t now) {
    using enum ProduceStateType;
    if (!IsTimeCheckBuilding()) return mProduceState;
    if (mProduceState == NONE) mProduceState = RQ_BEGIN;
    if (mProduceState != PRODUCE) return mProduceState;

    // Nobody waits for longer, even if a clock was set back since.
    BuildingData& record = data();
    // If producing takes 600 seconds and now is 1000, an end at 5000 is cut to 1660, while one at
    // 1500 stays.
    record.e = std::min(record.e, now + TownTables::GetProduceSeconds(*mMainTable) + kClocksDiffer);
    if (now >= record.e) mProduceState = COMPLETE;
    return mProduceState;
}

bool BuildingWrappingData::ProduceBegin(bool isComplete, int64_t expected) {
    if (mProduceState != ProduceStateType::RS_BEGIN) return false;
    data().e = expected;
    mProduceState = isComplete ? ProduceStateType::COMPLETE : ProduceStateType::PRODUCE;
    mHasProduct = isComplete;
    return true;
}

bool BuildingWrappingData::ProduceCheck(bool isComplete, int64_t expected) {
    if (mProduceState != ProduceStateType::RS_PRODUCE_CHECK) return false;
    data().e = expected;
    // Even a granted product leads back to PRODUCE, since the new end time already belongs to the
    // next round; the product itself waits in mHasProduct.
    mProduceState = ProduceStateType::PRODUCE;
    mHasProduct = isComplete;
    return true;
}

bool BuildingWrappingData::UseProduct() {
    return std::exchange(mHasProduct, false);
}

} // namespace game
