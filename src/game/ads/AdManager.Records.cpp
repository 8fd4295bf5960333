/*
 * Keeps one record for each type of rewarded advertisement, with the views used and the most
 * allowed. The save's events fill the map, and the other methods look records up in it.
 */
#include "game/ads/AdManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"

namespace game {

void AdManager::OnCountsRenewed(const BoolEventData& isNewDay) {
    // The first event loads the records whatever its value; later ones do so only for a new day.
    if (mDicRecord.empty() || isNewDay.mValue) LoadRecord();
}

// Another account, or another device's save, has counts of its own.
void AdManager::OnSaveReplaced() {
    // Before the first load there is nothing to replace, and OnCountsRenewed will read the new
    // save anyway.
    if (!mDicRecord.empty()) LoadRecord();
}

void AdManager::LoadRecord() {
    for (int number = 1; number <= static_cast<int>(AdApiType::ITEM_RECOVER_DEBUFF); ++number) {
        const auto type = static_cast<AdApiType>(number);
        const AdrewardApiData* saved = CachingManager::Instance()->GetAdRewardCache(number);
        // An existing record is reused, and a std::map doesn't move its elements, so the pointer
        // held by a running ShowRoutine survives a reload.
        AdRecord& record = mDicRecord.try_emplace(type, type).first->second;
        // A type that the save doesn't know starts the day unused.
        record.SetUsedCount(saved ? saved->count : 0);
        record.SetMaxCount();
    }
}

void AdManager::SetMaxCount() {
    for (AdRecord& record : mDicRecord | std::views::values) record.SetMaxCount();
}

AdRecord* AdManager::GetAdRecord(AdApiType type) {
    const auto found = mDicRecord.find(type);
    return found == mDicRecord.end() ? nullptr : &found->second;
}

int AdManager::GetRemainCount(AdApiType type) const {
    const auto found = mDicRecord.find(type);
    return found == mDicRecord.end() ? 0 : found->second.RemainCount();
}

void AdManager::SetRecord(AdApiType type, int usedCount) {
    if (AdRecord* record = GetAdRecord(type)) record->SetUsedCount(usedCount);
}

void AdManager::CountView(AdApiType type) {
    if (AdRecord* record = GetAdRecord(type)) record->Deduction();
}

bool AdManager::UsePlayReward(AdApiType type) {
    AdRecord* record = GetAdRecord(type);
    return record && record->UsePlayReward();
}

} // namespace game
