/*
 * Builds a new save state out of the tabs of a full download. `StateOfDownload` starts from an
 * empty state and copies some tabs whole, turns lists into maps through `Fill`, and leaves tabs of
 * a different form to helpers that write into the state by reference. Where an optional tab is
 * missing, its step is skipped and the defaults stand.
 */
#include "game/save/Download.h"

#include "game/frame/Collections.h"
#include "game/frame/Strings.h"
#include "game/protocol/SaveBodies.h"

namespace game {
namespace {

// The member pointer `key` picks the field to file entries under, so one template serves records
// with different id fields. Entries already in the map stay unless the list has their key.
template <class Map, class Entry> void Fill(Map& map, const std::vector<Entry>& entries, auto Entry::* key) {
    for (const Entry& entry : entries) map[entry.*key] = entry;
}

// The first track is the free one and the second the paid one; further ones are ignored. The list
// or a single track may be absent, and then its target keeps what it had.
void TakeTracks(const PassTracks& tracks, std::vector<int>& free, std::vector<int>& paid) {
    const size_t count = tracks ? tracks->size() : 0;
    if (count > 0 && (*tracks)[0]) free = *(*tracks)[0];
    if (count > 1 && (*tracks)[1]) paid = *(*tracks)[1];
}

void SetCollectCache(InventoryCache& inventory, const CollectTabData& tab) {
    AddRangeNotContains(inventory.collectRewarded, tab.rewarded);
    for (const CollectApiData& sent : tab.collects) {
        CollectData& collection = inventory.collects[sent.groupId];
        // Assigning the whole record also empties `collect`, so a second entry for the same group
        // inherits no pieces from the first.
        collection = {.groupId = sent.groupId, .goodsId = sent.goodsId, .isComplete = sent.collect == "c"};
        if (!collection.isComplete) collection.collect = ToByteList(sent.collect);
    }
}

void SetAttendCache(AttendanceCache& attend, const AttendTabData& tab) {
    attend.attendCnt = tab.attendCnt;
    attend.sAttendCnt = tab.sAttendCnt;
    attend.lastAttend = tab.lastAttend;
    attend.lastRewardIndex = tab.lastRewardIndex;
    attend.lastRewardDate = tab.lastRewardDate;
    attend.lastTime = tab.lastTime;
    TakeTracks(tab.battlePass, attend.free, attend.paid);
}

void SetPlayPassCache(PlayPassCache& pass, const PlayPassTabData& tab) {
    pass.trycnt = tab.trycnt;
    pass.season = tab.season;
    pass.lastRewardDate = tab.lastRewardDate;
    TakeTracks(tab.playPass, pass.free, pass.paid);
}

void SetStageClearCache(StageClearDataCache& grades, const StageClearTabData& tab) {
    for (const StageClearData& sent : tab.stages) {
        StageClearData& best = grades.StageClearDatas[sent.id];
        // The old grade is read before the assignment replaces the record: grades 3 and then 1 for
        // one stage leave 3.
        best = {.id = sent.id, .grade = std::max(best.grade, sent.grade)};
    }
}

} // namespace

GameTableFile StateOfDownload(const RSCacheDownloadAllPacket& tabs) {
    GameTableFile state;
    state.userCache.user = tabs.user;
    SetAttendCache(state.userCache.attend, tabs.attend);
    if (tabs.playpass) SetPlayPassCache(state.userCache.playPass, *tabs.playpass);

    InventoryCache& inventory = state.inventoryCache;
    inventory.heart = tabs.heart;
    inventory.gold = tabs.gold;
    inventory.diamond = tabs.diamond;
    inventory.pice = tabs.star;
    Fill(inventory.items, tabs.item.items, &ItemApiData::itemId);
    Fill(inventory.purchases, tabs.shop.purchases, &PurchaseApiData::productId);
    if (tabs.collect) SetCollectCache(inventory, *tabs.collect);

    // The star tab brings the stage progress along, so it feeds both `pice` and the stage cache.
    state.stageCache.final = tabs.star.finalStage;
    state.stageCache.rewardedStage = tabs.star.rewardedStage;
    if (tabs.challenge) state.stageCache.challenge = *tabs.challenge;
    if (tabs.stage) SetStageClearCache(state.stageClearDataCache, *tabs.stage);

    state.questCache.expire = tabs.quest.expire;
    Fill(state.questCache.quests, tabs.quest.quests, &QuestApiData::questId);
    state.eventCache.beginnerPackage = tabs.beginner;
    Fill(state.eventCache.events, tabs.evt.events, &EventApiData::eventId);
    state.adrewardCache.expire = tabs.adreward.expire;
    Fill(state.adrewardCache.adrewards, tabs.adreward.adrewards, &AdrewardApiData::type);
    Fill(state.worldCache.buildings, tabs.building.buildings, &BuildingData::id);
    Fill(state.worldCache.pims, tabs.pim.pims, &PimData::id);
    state.openedMails = tabs.openedMails;
    return state;
}

} // namespace game
