/*
 * Ties a resident's record in the save to its row, its path and a state worked out from the record
 * when the wrapper is made. UpdateVerirodHappyPoint lets the due ticks pass; full happiness then
 * leads to COMPLETE and a new ailment to CREATE_DEBUFF. UpdatePimGoldGet and UpdateDebuffRemove
 * end those phases and mark the save as dirty themselves, while after ticks that is left to the
 * caller.
 */
#include "game/town/model/PimWrappingData.h"

#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/ResidentRules.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

/// Each number of residents up to this has its own paths.
constexpr int kMostWithOwnPaths = 4;

void LogAilment(const PimWrappingData& resident) {
    const RowRef<VeriRodDebuffTable> ailment = resident.Ailment();
    if (!ailment) return;
    CachingManager::Instance()->AddCommonLogCache({.date = TimeManager::GetLogDate(),
                                                   .type = static_cast<int16_t>(LogType::CHARACTER),
                                                   .subType = static_cast<int16_t>(LogSubType::VERIROD_DEBUFF),
                                                   .idx = resident.mainTable()->index,
                                                   .val1 = ailment->index});
}

} // namespace

PimWrappingData::PimWrappingData(const PimData& record, int createIndex)
    : mId(record.id), mMainTable(TableStore::GetNullableData<VeriRodTable>(record.type)), mCreateIndex(createIndex) {
    using enum ProduceStateType;
    InitPimPathID();
    const auto count = static_cast<int>(CachingManager::Instance()->GameCache().worldCache.pims.size());
    // With three residents in the save, a route number of 2 becomes path 302; with five it stays
    // 2.
    if (mMainTable && count <= kMostWithOwnPaths) mPathId += count * 100;
    if (hasGold() && !IsAiling()) data().e = TimeManager::Now();
    // An ailing resident can have full happiness too. The ailment goes first, and the gold shows
    // after the cure.
    mProduceState = IsAiling() ? CREATE_DEBUFF : hasGold() ? COMPLETE : PRODUCE;
}

PimData& PimWrappingData::data() const {
    if (PimData* record = CachingManager::Instance()->GameCache().worldCache.pims.Find(mId)) return *record;
    static PimData gone;
    return gone = {};
}

std::string PimWrappingData::GetPimPrefabName() const {
    // The record names an item, and the item names the costume. If either is missing the base
    // costume steps in, and if that has no row, a fixed prefab.
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(data().c);
    RowRef<VeriRodCostumeTable> costume;
    if (item) costume = TableStore::GetNullableData<VeriRodCostumeTable>(item->baseId);
    if (!costume) costume = TableStore::GetNullableData<VeriRodCostumeTable>(Settings().baseVerirodIndex);
    return costume ? fmt::format("{0}/{0}.prefab", costume->resource) : "pim_sample00/pim_sample00.prefab";
}

int PimWrappingData::OwnLook() const {
    return mMainTable ? mMainTable->index : 0; // The two have the same number.
}

std::string PimWrappingData::Name() const {
    return TableStore::GetData<VeriRodCostumeTable>(OwnLook())->resource;
}

std::string PimWrappingData::PictureInPyjamas(std::string_view mood) const {
    return fmt::format("{}{}_{}", Name(), OwnLook() == Settings().baseVerirodIndex ? "" : "_pyjamas", mood);
}

void PimWrappingData::InitPimPathID() {
    if (mMainTable) mPathId = mMainTable->routenumber;
}

bool PimWrappingData::hasGold() const {
    return mMainTable && IsHappy(data(), *mMainTable);
}

bool PimWrappingData::IsAiling() const {
    return data().s != 0;
}

RowRef<VeriRodDebuffTable> PimWrappingData::Ailment() const {
    return TownTables::GetVeriRodDebuffTablebyDebuffType(static_cast<VeriRodDebuffStateType>(data().s));
}

bool PimWrappingData::UpdateVerirodHappyPoint(int64_t now) {
    PimData& record = data();
    if (!mMainTable || !IsTickDue(record, now)) return false;
    const LivedTicks lived = LiveThroughTicks(record, *mMainTable, WorldManager::Instance()->GetComfort(), now);
    // A resident who was ill before keeps its state here, even if these ticks fill its happiness;
    // UpdateDebuffRemove then finds the gold.
    if (lived.fellIll) {
        mProduceState = ProduceStateType::CREATE_DEBUFF;
        // Reads the ailment back from the record, so it has to come after the ticks have written
        // it.
        LogAilment(*this);
    } else if (hasGold() && !IsAiling()) {
        mProduceState = ProduceStateType::COMPLETE;
    }
    return lived.any;
}

void PimWrappingData::UpdatePimGoldGet() {
    const int64_t now = TimeManager::Now();
    PimData& record = data();
    // Happiness must drop to zero, since a happy resident lives through no ticks.
    record.p = 0;
    record.e = now;
    // No ailment is drawn before d. With now at 1000 and a delay of 60 it becomes 1060, but a
    // later time already set, such as 1200, stays.
    record.d = std::max(record.d, now + Settings().delayTimeAfterReceive);
    mProduceState = ProduceStateType::PRODUCE;
    CachingManager::Instance()->DirtyCaching();
}

void PimWrappingData::UpdateDebuffRemove(int64_t now) {
    PimData& record = data();
    record.s = 0;
    record.d = std::max(record.d, now + Settings().delayTimeAfterRecover);
    // Otherwise e stays as it is, so the part of a tick already waited for isn't lost.
    if (hasGold()) record.e = now;
    mProduceState = hasGold() ? ProduceStateType::COMPLETE : ProduceStateType::PRODUCE;
    CachingManager::Instance()->DirtyCaching();
}

} // namespace game
