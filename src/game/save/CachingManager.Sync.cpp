// The ids by which the save and the server stay in step. account/SaveSync sends the requests.
// The table is what the server is known to hold. Whatever differs from it is unsent, and is never given the table's id.

#include "game/save/CachingManager.h"
#include "game/frame/Collections.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/Download.h"
#include "game/save/SaveFiles.h"
#include "game/save/UploadForms.h"
#include "game/save/files/SaveCodec.h"

#include <array>
#include <random>

namespace game {
namespace {

bool HasSameContent(GameTableFile state, const GameTableFile& other) {
    state.syncId = other.syncId;
    return EncodeSave(state) == EncodeSave(other);
}

/// Those that the server has now heard of; one that was removed meanwhile waits for the next upload.
void DropRemovedBuildings(WorldCache& world, const WorldCache& uploaded) {
    world.buildings.EraseIf([&](const auto& entry) {
        const BuildingData* sent = uploaded.buildings.Find(entry.first);
        return entry.second.lv == 0 && sent && sent->lv == 0;
    });
}

/// What was sold while its upload was under way has left the save, and the server doesn't know.
void RememberSoldBuildings(WorldCache& world, const WorldCache& uploaded) {
    for (const auto& [id, sent] : uploaded.buildings) {
        if (sent.lv != 0 && !world.buildings.contains(id)) world.buildings[id] = {.id = id, .type = sent.type, .p = -1};
    }
}

void TakeTotals(GameTableFile& table, const CarriedTotals& carried) {
    InventoryCache& inventory = table.inventoryCache;
    if (carried.heart) inventory.heart = *carried.heart;
    if (carried.gold) inventory.gold = *carried.gold;
    if (carried.diamond) inventory.diamond = *carried.diamond;
    if (carried.star) inventory.pice = *carried.star;
    for (const ItemApiData& item : carried.items) inventory.items[item.itemId] = item;
    if (!table.openedMails) return;
    for (const int64_t id : carried.openedMails) InsertSorted(*table.openedMails, id);
}

/// In any of the counts that never fall.
bool IsBehind(const GameTableFile& state, const GameTableFile& other) {
    const auto counts = [](const GameTableFile& of) {
        const InventoryCache& has = of.inventoryCache;
        return std::to_array<int64_t>({of.stageCache.final, of.stageCache.rewardedStage, has.heart.exp,
                                       has.gold.usedGold, has.gold.paidGoldSum, has.diamond.usedDia,
                                       has.diamond.paidDiaSum});
    };
    return !std::ranges::equal(counts(state), counts(other), std::greater_equal());
}

/// Without an id only those counts tell which state comes from the other.
SaveMeeting CompareCounts(const GameTableFile& play, const GameTableFile& server) {
    using enum SaveMeeting;
    const bool isBehind = IsBehind(play, server);
    const bool isAhead = IsBehind(server, play);
    if (isBehind && isAhead) return TheyHaveParted;
    if (isBehind || isAhead) return isAhead ? OwnIsFurther : ServersIsFurther;
    return play.userCache.attend.lastTime > server.userCache.attend.lastTime ? OwnIsFurther : ServersIsFurther;
}

} // namespace

void CachingManager::Acknowledge(GameTableFile& state, int64_t sid) {
    state.syncId = sid;
    state.userKey = LoginState::Current().userKey;
    mGameCache->changeMarks.clear();
}

int64_t CachingManager::DrawChangeMark() {
    constexpr size_t kMostMarks = 100;
    std::vector<int64_t>& marks = mGameCache->changeMarks;
    if (marks.size() == kMostMarks) marks.erase(marks.begin());
    // Two copies of a device must not draw the same, so no seed of the game's decides it.
    std::random_device random;
    marks.push_back(std::uniform_int_distribution<int64_t>(1)(random));
    WriteGameCaching(SyncId::Keep);
    return marks.back();
}

bool CachingManager::HasChangeMark(int64_t mark) const {
    return std::ranges::count(mGameCache->changeMarks, mark) > 0;
}

int64_t CachingManager::GetTableSID() const {
    return mTableCache->syncId;
}

int64_t CachingManager::GetGameSID() const {
    return mGameCache->syncId;
}

int64_t CachingManager::GetCachingSID() const {
    return HasTableCache() ? GetTableSID() : GetGameSID();
}

bool CachingManager::IsAsyncCaching() const {
    return !HasTableCache() || GetGameSID() != GetTableSID() || mGameCache->IsDirty;
}

bool CachingManager::HasUnsentDeeds() const {
    if (!IsAsyncCaching()) return false;
    return !HasTableCache() || mGameCache->overridesServer || HoldsNewDeeds(*mGameCache, *mTableCache);
}

bool CachingManager::IsOfflineCaching() const {
    return !HasTableCache() && mGameCache->HasProgress();
}

std::shared_ptr<const GameTableFile> CachingManager::BeginUpload() {
    // A difference would leave there what only the other game had. The whole upload is on its way.
    return IsAsyncCaching() && !mGameCache->overridesServer ? BeginUploadAll() : nullptr;
}

std::shared_ptr<const GameTableFile> CachingManager::BeginUploadAll() {
    // The server learns the stage progress only from the stars' tab.
    StarTabData& stars = mGameCache->inventoryCache.pice;
    stars.finalStage = mGameCache->stageCache.final;
    stars.rewardedStage = mGameCache->stageCache.rewardedStage;
    WriteDirtyCaching();
    return std::make_shared<GameTableFile>(*mGameCache);
}

void CachingManager::AcceptUpload(const GameTableFile& snapshot, int64_t sid,
                                  const std::optional<std::vector<int64_t>>& openedMails) {
    // Compared by content, since not every change is marked: hearts come back by themselves.
    const bool isUnchanged = HasSameContent(*mGameCache, snapshot);
    *mTableCache = snapshot;
    Acknowledge(*mTableCache, sid);
    DropRemovedBuildings(mTableCache->worldCache, snapshot.worldCache);
    DropRemovedBuildings(mGameCache->worldCache, snapshot.worldCache);
    RememberSoldBuildings(mGameCache->worldCache, snapshot.worldCache);

    // Requests go one at a time, so no mail was opened meanwhile.
    if (openedMails) mTableCache->openedMails = mGameCache->openedMails = openedMails;

    // Should the table file ever be lost, the key still tells whose save this is.
    mGameCache->userKey = mTableCache->userKey;
    mGameCache->overridesServer = false;
    mGameCache->formerSyncId = 0;
    if (isUnchanged) mGameCache->syncId = sid;
    mGameCache->IsDirty = !isUnchanged;
    // This comes while the player plays on. The next request builds on it, and waits for the disk.
    Write(Files::PlayAndTable, UrgencyOfGoods());
}

void CachingManager::UpdateGameCache(int64_t sid, const std::function<void()>& applyEffects) {
    UpdateGameCache(sid, applyEffects, {});
}

void CachingManager::UpdateGameCache(int64_t sid, const std::function<void()>& applyEffects,
                                     const CarriedTotals& carried) {
    const bool isNewId = IsAsyncTable(sid) && LoginState::Current().userKey != 0;
    const bool hadUnsent = IsAsyncCaching();
    // Were the effects stored without the new id, a crash would have them applied a second time.
    mWritesAreHeld = true;
    if (applyEffects) applyEffects();
    mWritesAreHeld = false;
    if (!isNewId) return WriteDirtyCaching();

    if (hadUnsent) {
        TakeTotals(*mTableCache, carried);
        Acknowledge(*mTableCache, sid);
    } else {
        Acknowledge(*mGameCache, sid);
        *mTableCache = *mGameCache;
    }
    mGameCache->IsDirty = hadUnsent;
    Write(Files::PlayAndTable, Urgency::Now);
}

SaveMeeting CachingManager::Compare(const RSCacheDownloadAllPacket& download) const {
    using enum SaveMeeting;
    const StateOrigin origin{download.origin};
    if (origin == StateOrigin::HoldsYours) return ServersHoldsOwn;
    if (!HasTableCache()) {
        // A state that knows its account has lost its table file. Those of older versions don't tell which it was.
        const bool hasLostItsTable = mGameCache->userKey != 0 && mGameCache->userKey == LoginState::Current().userKey;
        if (hasLostItsTable) return CompareCounts(*mGameCache, StateOfDownload(download));
        return YieldsToAnyAccount() ? ServersHoldsOwn : TheyHaveParted;
    }
    if (mTableCache->userKey != LoginState::Current().userKey) return TheyHaveParted;
    switch (origin) {
    // Unless this is an old copy of the save.
    case StateOrigin::Yields: return IsBehind(*mGameCache, StateOfDownload(download)) ? TheyHaveParted : OwnIsFurther;
    case StateOrigin::Elsewhere: return TheyHaveParted;
    case StateOrigin::FromYours: return HasUnsentDeeds() ? TheyHaveParted : ServersHoldsOwn;
    default: return HasUnsentDeeds() ? TheyHaveParted : ServersIsFurther;
    }
}

void CachingManager::WriteDownloadCaching(const RSCacheDownloadAllPacket& download, int64_t sid, SaveMeeting meeting) {
    std::optional<std::string> former;
    if (meeting != SaveMeeting::ServersHoldsOwn) former = EncodeSave(*mGameCache);
    const bool isSamePlayer = AccountOfSave() == LoginState::Current().userKey;
    *mTableCache = StateOfDownload(download);
    Acknowledge(*mTableCache, sid);
    GamePlayFile play = {*mTableCache};
    if (isSamePlayer) {
        play.friendCache = std::move(mGameCache->friendCache);
        play.friendRecommendCache = std::move(mGameCache->friendRecommendCache);
    }
    *mGameCache = std::move(play);
    *mLogsCache = {};
    Write(Files::PlayAndTable, Urgency::Now, std::move(former));
    UIEvent::Invoke<EventSaveReplaced>();
}

void CachingManager::OverrideServerCaching(const RSCacheDownloadAllPacket& download, int64_t sid, SaveMeeting meeting) {
    // A state that has lost its table may still have grown out of the server's.
    const bool hasGrownFromIt = !HasTableCache() && meeting == SaveMeeting::OwnIsFurther;
    if (!mGameCache->overridesServer) mGameCache->formerSyncId = hasGrownFromIt ? sid : GetTableSID();
    *mTableCache = StateOfDownload(download);
    Acknowledge(*mTableCache, sid);
    mGameCache->userKey = mTableCache->userKey;
    mGameCache->overridesServer = true;
    mGameCache->IsDirty = true;
    Write(Files::PlayAndTable, Urgency::Now, EncodeSave(GamePlayFile{*mTableCache}));
}

void CachingManager::ForgetServerCaching() {
    if (!HasTableCache()) return;
    *mTableCache = {};
    mGameCache->userKey = 0;
    mGameCache->changeMarks.clear();
    mGameCache->overridesServer = true;
    mGameCache->IsDirty = true;
    Write(Files::PlayAndTable, Urgency::Now);
}

bool CachingManager::IsOwnedBy(const RSLoginPacketBody& login) const {
    return !HasTableCache() || mGameCache->identity == login.Identity();
}

bool CachingManager::YieldsToAnyAccount() const {
    // With a user key it was acknowledged, and has only lost its table.
    return !HasTableCache() && mGameCache->userKey == 0 && !mGameCache->HasProgress() && !mGameCache->overridesServer;
}

int64_t CachingManager::AccountOfSave() const {
    if (HasTableCache()) return mTableCache->userKey;
    return mGameCache->userKey != 0 ? mGameCache->userKey : RQLoginPacket::kNobody;
}

void CachingManager::ReplaceTable() {
    const int64_t sid = mGameCache->tableSyncId;
    if (sid == 0 || mGameCache->userKey == 0) return;
    *mTableCache = *mGameCache;
    mTableCache->syncId = sid;
    // What has come since can't be told from the rest any more, so the next upload is a whole one.
    const bool hasUnsent = mGameCache->syncId != sid;
    if (hasUnsent && !std::exchange(mGameCache->overridesServer, true)) mGameCache->formerSyncId = sid;
    Write(Files::PlayAndTable, Urgency::Now);
}

} // namespace game
