/*
 * Loads the save, decides when it is written, and deals with writes that fail. Three records are
 * held: the player's state, the table that the server last acknowledged, and the logs. A change
 * goes through `DirtyCaching`, and a later `WriteGameCaching` encodes the state and hands the
 * bytes to the `SaveWriter`, at once or soon depending on whether goods have changed. Failures
 * come back through `ReportFailedWrites`. `Initialize` has to run first, as there is no writer
 * before it.
 */
#include "game/save/CachingManager.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/frame/DLogger.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/NewAccount.h"
#include "game/save/UploadForms.h"
#include "game/save/files/SaveCodec.h"
#include "game/save/files/SaveWriter.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/PlayerFacts.h"

namespace game {
namespace {

// Each question goes to the manager at the time it is asked, so the answers stay right when the
// save is replaced.
struct SavedFacts : PlayerFacts {
    int GetClearGachaStage() const override { return CachingManager::Instance()->GetClearGachaStage(); }
    int PurchaseCount(int shopIndex) const override { return CachingManager::Instance()->GetLimitUseCount(shopIndex); }
    bool IsTutorialComplete(int index) const override { return CachingManager::Instance()->IsCompleteStep(index); }
};

/// What a player would miss at once. The screen may show a change to these only when it is on the disk.
std::vector<int64_t> ValuablesOf(const GamePlayFile& play) {
    const InventoryCache& inventory = play.inventoryCache;
    std::vector<int64_t> valuables = {inventory.gold.gold, inventory.diamond.diamond, inventory.pice.star,
                                      play.stageCache.final, play.stageCache.rewardedStage};
    // The end of a timed item counts too: a longer period is a change of goods even if the
    // quantity stays the same.
    for (const auto& [id, item] : inventory.items) valuables.insert(valuables.end(), {id, item.quantity, item.expire});
    return valuables;
}

} // namespace

CachingManager::CachingManager()
    : mTableCache(std::make_unique<GameTableFile>()),
      mGameCache(std::make_unique<GamePlayFile>()),
      mLogsCache(std::make_unique<GameLogFile>()) {
    UIEvent::AddEvent<UIWriteCacingEvent, &CachingManager::WriteDirtyCaching>(*this);
}

CachingManager::~CachingManager() = default;

void CachingManager::Initialize() {
    const std::string deviceId = Device::Get().Facts().id;
    Preferences::Get().SaveNow(); // A new id is stored before any save that lies under it.
    Initialize(RealDisk(Engine::Get().PlayerFolder() / Device::kLocalFolder / deviceId));
}

void CachingManager::Initialize(std::shared_ptr<Disk> disk) {
    // The former writer goes before the folder is read, so that no two of them hold the same save.
    mWriter.reset();
    SaveFolder folder(std::move(disk));
    StoredSave stored = folder.Read();
    for (const std::string& trouble : stored.troubles) LogWarning("The save: {}", trouble);

    *mTableCache = std::move(stored.table).value_or(GameTableFile());
    *mLogsCache = std::move(stored.logs).value_or(GameLogFile());
    // A new player's state beside an account's table would be uploaded as its changes.
    if (stored.play) *mGameCache = std::move(*stored.play);
    else *mGameCache = {HasTableCache() ? *mTableCache : NewAccountState()};
    // What was just read counts as written, so a first write with unchanged goods needn't hurry.
    RememberWritten();

    // The callback only posts a task: the failure is handled when the engine runs it, not inside
    // the writer, since `ReportFailedWrites` changes the records and raises events.
    mWriter = std::make_unique<SaveWriter>(
        std::move(folder), [&engine = Engine::Get()] { engine.Post([] { Instance()->ReportFailedWrites(); }); });
    if (!HasTableCache()) ReplaceTable();
    PlayerFacts::Install(std::make_unique<SavedFacts>());
    StartTime();
    // Raised last, so that listeners find the save loaded and the clock started.
    if (stored.isPlayUnreadable) UIEvent::Invoke<EventSaveUnreadable>();
}

GameTableFile CachingManager::NewAccountState() {
    const auto& configuration = GameTableManager::Instance()->AccountConf();
    GameTableFile state = configuration ? NewAccount(*configuration, TimeManager::DeviceTime()) : GameTableFile();
    state.openedMails.emplace();
    return state;
}

void CachingManager::DirtyCaching() {
    int64_t& lastTime = mGameCache->userCache.attend.lastTime;
    // Must come before `lastTime` moves: afterwards the gap would be gone, and the end of the
    // former visit with it.
    mGameCache->playGameInfoCache.lastGamePlayTime = GetLastGamePlayTime();
    // A clock that was set back doesn't lower it.
    lastTime = std::max(lastTime, TimeManager::DeviceTime());
    mGameCache->IsDirty = true;
}

void CachingManager::WriteDirtyCaching() {
    if (mGameCache->IsDirty) WriteGameCaching(SyncId::Keep);
    else if (mWrittenState && !mWritesAreHeld) TellOfForgottenMark();
}

void CachingManager::TellOfForgottenMark() {
    if (!HoldsNewDeeds(*mGameCache, *mWrittenState)) return;
    LogError("The player's state has changed ({}), but isn't marked: it would be lost if the game died now. Call "
             "`DirtyCaching` where you change the record; docs/add-a-saved-record.md tells more.",
             PartsWithNewDeeds(*mGameCache, *mWrittenState));
    *mWrittenState = *mGameCache; // Each is told once.
}

// While writes are held, the state stays dirty, so a later write still picks the change up.
// `Change` marks even a clean state, which makes `Write` draw a new id for it.
void CachingManager::WriteGameCaching(SyncId id) {
    if (id == SyncId::Change) mGameCache->IsDirty = true;
    if (mWritesAreHeld) return;
    Write(Files::Play, UrgencyOfGoods());
    if (id == SyncId::Change) WaitForWrites();
}

void CachingManager::WriteBeforeShowing() {
    mGameCache->IsDirty = true;
    if (!mWritesAreHeld) Write(Files::Play, Urgency::Soon);
}

CachingManager::Urgency CachingManager::UrgencyOfGoods() const {
    // Compares with the goods of the last write, so it has to be asked before `Write` remembers
    // the new ones.
    return ValuablesOf(*mGameCache) == mWrittenValuables ? Urgency::Soon : Urgency::Now;
}

void CachingManager::Write(Files files, Urgency urgency, std::optional<std::string> former) {
    if (std::exchange(mGameCache->IsDirty, false)) {
        // At least 1, because a table id of 0 means that the server has acknowledged nothing. An
        // id equal to the table's would make a changed state look acknowledged: with the table at
        // 1000 and the clock at 1000, the state gets 1001.
        const int64_t now = std::max<int64_t>(TimeManager::DeviceTime(), 1);
        mGameCache->syncId = now == GetTableSID() ? now + 1 : now;
    }
    if (!mWriter) return;

    // Set before the encoding, so that the play file itself names the table that it belongs to.
    mGameCache->tableSyncId = GetTableSID();
    SaveBytes bytes = {.logs = EncodedLogs(), .play = EncodeSave(*mGameCache), .former = std::move(former)};
    if (files == Files::PlayAndTable) bytes.table = EncodeSave(*mTableCache);
    // Must come before `Store`, which may report failures and then clears the remembered goods.
    // The other way round, goods that never reached the disk would count as written.
    RememberWritten();
    Store(std::move(bytes), urgency);
}

void CachingManager::RememberWritten() {
    mWrittenValuables = ValuablesOf(*mGameCache);
    mWrittenState = DLogger::ShowsDebugLines() ? std::make_unique<GameTableFile>(*mGameCache) : nullptr;
}

// Leaves the state and its dirty mark alone.
void CachingManager::WriteLogs() {
    if (mWriter) Store({.logs = EncodedLogs()}, Urgency::Soon);
}

std::string CachingManager::EncodedLogs() const {
    return mLogsCache->HasLogs() ? EncodeSave(*mLogsCache) : "";
}

void CachingManager::Store(SaveBytes bytes, Urgency urgency) {
    if (urgency == Urgency::Soon) mWriter->WriteSoon(std::move(bytes));
    else mWriter->WriteNow(std::move(bytes));
    // Also picks up failures of earlier writes that were still under way.
    ReportFailedWrites();
}

void CachingManager::WaitForWrites() {
    if (!mWriter) return;
    mWriter->Wait();
    ReportFailedWrites();
}

bool CachingManager::IsWriting() const {
    return mWriter && mWriter->IsWriting();
}

// Needs a writer; the callers here check for one first.
void CachingManager::ReportFailedWrites() {
    for (const std::string& reason : mWriter->TakeFailures()) {
        LogWarning("The save: {}", reason);
        // `ValuablesOf` gives at least five values, so an empty list equals none of its results,
        // and the next `WriteGameCaching` writes at once.
        mWrittenValuables.clear();
        AddSaveFailLogCache(reason);
        UIEvent::Invoke<EventSaveWriteFailed>();
    }
}

void CachingManager::ExpireDataInitialize() {
    ExpireDataRefresh();
}

// A new record that runs out with a day, a week or a month has its renewal called here, as
// `ExpireDataInitialize` comes this way too.
void CachingManager::ExpireDataRefresh() {
    SetNormalMaxStage();
    QuestManager::Instance()->QuestInfoExpireRefrsh();
    PurchaseLimitInfoExpireRefrsh();
    AdRewardInfoExpireRefrsh();
    CheckFriendHeartRefresh();
    CheckEventData();
    SetLastAttend();
}

} // namespace game
