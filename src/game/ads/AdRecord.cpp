/*
 * Works out a day's allowance for one advertisement type from the configuration tables and counts
 * uses against it. SetMaxCount and SetUsedCount both end in Announce, which raises an event for
 * the continue and shop gold types only. Deduction goes through SetUsedCount before it writes the
 * save, so listeners hear of the use first. Waiting rewards are counted apart from the uses.
 */
#include "game/ads/AdRecord.h"

#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/EventRows.h"

namespace game {
namespace {

int DailyMaximum(AdApiType type, const ContentsConfiguration& contents, const SystemConfiguration& system) {
    constexpr int kCapsulesADay = 6;
    // The features behind these two keep their own limits.
    constexpr int kMany = 999;
    constexpr int kEndless = 99999;
    using enum AdApiType;
    switch (type) {
    case DAILY_QUEST: return 1;
    case STAGE_CONTINUE: return contents.continueCommercial;
    case STAGE_BOOSTER: return contents.adBoostMainCnt;
    // A 0 in the table means no limit here, not none. RemainCount then starts from the largest
    // int.
    case STAGE_GOLD: return system.clearADDailyCnt == 0 ? std::numeric_limits<int>::max() : system.clearADDailyCnt;
    case STAGE_HEART: return contents.adGameHeartCount;
    case EVENT_FORTUNE: return TableStore::Rows<EventFortuneTable>().Count();
    case EVENT_MAGICPOT: return 3;
    // Each entry of the list takes one view off: with 2 entries, 6 - 2 = 4. The cast keeps the
    // subtraction signed.
    case EVENT_CAPSULE: return kCapsulesADay - static_cast<int>(contents.eCapsuleRequire.size());
    case BUILDING_VESSELS: return 7;
    case SHOP_GOLD:
    case SHOP_HEART:
    case ITEM_RECOVER_DEBUFF: return kMany;
    case STAGE_SCORE:
    case CNT: return 0;
    default: return kEndless;
    }
}

} // namespace

void AdRecord::SetMaxCount() {
    const GameTableManager& tables = *GameTableManager::Instance();
    const bool isLoaded = tables.ContentsConf() && tables.SystemConf();
    // Until both configurations are loaded the maximum is 0, so this must run again after they
    // arrive.
    mMaxCount = isLoaded ? DailyMaximum(mType, *tables.ContentsConf(), *tables.SystemConf()) : 0;
    Announce();
}

void AdRecord::SetUsedCount(int count) {
    mUsedCount = count;
    Announce();
}

void AdRecord::Deduction() {
    SetUsedCount(mUsedCount + 1);
    CachingManager::Instance()->SetAdRewardCache(static_cast<int>(mType), mUsedCount);
}

bool AdRecord::UsePlayReward() {
    if (!HasReward()) return false;
    --mRewardCount;
    return true;
}

void AdRecord::Announce() const {
    if (mType == AdApiType::STAGE_CONTINUE) UIEvent::Invoke<EventFreeContinueAdCount>();
    if (mType == AdApiType::SHOP_GOLD) UIEvent::Invoke<EventFreeGoldAdCount>();
}

} // namespace game
