#pragma once

// Include "game/save/SaveFiles.h" to look into the records themselves.

#include "game/frame/Singleton.h"
#include "game/save/LogTypes.h"

#include <span>

namespace game {

class Disk;
class SaveWriter;
enum class GoodsType;
enum class LimitDayType;
enum class LimitedEvent;
enum class StageModeType;
enum StageResult : int16_t;
struct AdrewardApiData;
struct BuildingData;
struct CarriedTotals;
struct ChallengeData;
struct ChallengeTapData;
struct CommonLogData;
struct DiaTabData;
struct EventApiData;
struct EventMasterData;
struct FriendCache;
struct FriendData;
struct GameLogFile;
struct GamePlayFile;
struct GameTableFile;
struct GoldTabData;
struct HeartTabData;
struct ItemApiData;
struct ItemTable;
struct Mail;
struct PimData;
struct PlayLogData;
struct PurchaseApiData;
struct RankData;
struct RSCacheDownloadAllPacket;
struct RSLoginPacketBody;
struct SaveBytes;
struct ShopLogData;
struct StageClearData;
struct StarTabData;

/// A dirty state gets a new sync id either way.
enum class SyncId { Keep, Change };
/// Whether gold or diamonds were bought with money.
enum class Paid { No, Yes };
enum class ZeroQuantity { Skip, Log };
/// `ServersHoldsOwn` is certain: nothing of the player's would be lost. `ServersIsFurther` may go by counts alone.
enum class SaveMeeting { ServersHoldsOwn, ServersIsFurther, OwnIsFurther, TheyHaveParted };

/// The two sides of the monthly pass. What the second gives is only for its buyers.
enum class PassTrack { Free, Paid };

/// Of the challenge. It may be over if the device's clock says so, and the server's isn't known.
enum class WeekState { GoesOn, MayBeOver, Over };

struct StageChoice {
    StageModeType mode{};
    int index = 0;
};

/// The player's state: in memory, in its files, and in step with the server. Each topic has a source file.
/// Goods, and what players do or choose, mark the save as changed by themselves; whoever changes a record directly
/// calls `DirtyCaching`. `Send` and `UpdateGameCache` have it written at their end.
/// Times are Unix seconds: by `TimeManager::Now` where the player waits for something, else by the device's clock.
class CachingManager : public Singleton<CachingManager> {
public:
    CachingManager();
    ~CachingManager() override;

    // ---- Files (CachingManager.cpp)
    /// Reads the save in local/<device id>/, or begins a new player's; starts the clock; answers `PlayerFacts`.
    void Initialize();
    /// The same from another disk. Called again, it forgets all that was not written, as a crash would.
    void Initialize(std::shared_ptr<Disk> disk);
    /// These three stay where they are for the whole run; what is inside them, until `EventSaveReplaced`.
    GamePlayFile& GameCache() { return *mGameCache; }
    const GamePlayFile& GameCache() const { return *mGameCache; }
    /// The state as the server last acknowledged it.
    const GameTableFile& TableCache() const { return *mTableCache; }
    const GameLogFile& LogsCache() const { return *mLogsCache; }

    /// There is something to write and to upload.
    void DirtyCaching();
    /// Writes if dirty; `UIWriteCacingEvent` calls it. While debug lines are shown, as in tests, a forgotten
    /// `DirtyCaching` is an error in the log.
    void WriteDirtyCaching();
    /// With `Change`, or with other goods than the last, it is on the disk when this returns; else it follows shortly.
    /// A failed one leaves the state dirty, and raises `EventSaveWriteFailed`.
    void WriteGameCaching(SyncId id);
    /// For goods that no screen shows yet: the game goes on while the disk works. Whoever shows them calls
    /// `WaitForWrites` first.
    void WriteBeforeShowing();
    /// Until all that was written is on the disk: before the program is paused.
    void WaitForWrites();
    bool IsWriting() const;

    /// Renews what belongs to a day, a week or a month, and opens the stages that were to open by now.
    void ExpireDataRefresh();
    /// The same, for a start or a new time zone.
    void ExpireDataInitialize();

    // ---- Sync
    bool HasTableCache() const { return GetTableSID() != 0; }
    int64_t GetTableSID() const;
    int64_t GetGameSID() const;
    /// For the envelope of a request.
    int64_t GetCachingSID() const;
    /// Whether there is anything that the server has not acknowledged.
    bool IsAsyncCaching() const;
    /// Whether the player has done any of that, rather than time.
    bool HasUnsentDeeds() const;
    bool IsAsyncTable(int64_t sid) const { return sid != 0 && sid != GetTableSID(); }
    /// Stages were cleared, and the server has never acknowledged anything.
    bool IsOfflineCaching() const;

    /// Writes if dirty, and gives the snapshot to upload (whole, or its difference from `TableCache`). Null when
    /// nothing is unsent. Take it at the moment at which the request goes out.
    std::shared_ptr<const GameTableFile> BeginUpload();
    /// The same, even when nothing is unsent: for a server whose id has moved on.
    std::shared_ptr<const GameTableFile> BeginUploadAll();
    /// The server has stored the snapshot as `sid`. Drops the removed buildings that it held, and writes both files.
    /// `openedMails` are those that the server still keeps, if they aren't the snapshot's.
    void AcceptUpload(const GameTableFile& snapshot, int64_t sid,
                      const std::optional<std::vector<int64_t>>& openedMails = {});
    /// A new number for a change that is about to go out, by which the game can prove that the change was its own.
    /// Don't send it while `IsWriting`.
    int64_t DrawChangeMark();
    /// Whether the save still knows it. No mark is 0.
    bool HasChangeMark(int64_t mark) const;
    /// For any other answer: runs `applyEffects`, which changes the save as the answer says, takes over `sid` unless it
    /// is 0 or known, and writes all that in one step.
    void UpdateGameCache(int64_t sid, const std::function<void()>& applyEffects = {});
    void UpdateGameCache(int64_t sid, const std::function<void()>& applyEffects, const CarriedTotals& carried);
    /// After the server has refused the save: which of the two states comes from the other.
    SaveMeeting Compare(const RSCacheDownloadAllPacket& download) const;
    /// The server's state replaces the player's, and the logs go. It holds in memory even if it can't be written.
    /// Unless the server's holds it, the player's is kept in a file of its own.
    void WriteDownloadCaching(const RSCacheDownloadAllPacket& download, int64_t sid,
                              SaveMeeting meeting = SaveMeeting::TheyHaveParted);
    /// The player's state stays, and the next upload replaces the server's.
    void OverrideServerCaching(const RSCacheDownloadAllPacket& download, int64_t sid, SaveMeeting meeting);
    /// The server knows nothing of this player any more: the save counts as never acknowledged.
    void ForgetServerCaching();
    /// Whether the save is of the identity that has now logged in, under whatever key. One that no server has
    /// acknowledged is anybody's. Saves of older versions don't tell.
    bool IsOwnedBy(const RSLoginPacketBody& login) const;
    /// Without a stage, a save that no server has ever acknowledged gives way without a question.
    bool YieldsToAnyAccount() const;
    /// As `RQLoginPacket::saveOf`.
    int64_t AccountOfSave() const;
    /// Takes name, public id, banners, events, zone and gift from the login's answer.
    void SetUserCaching(const RSLoginPacketBody& login);

    // ---- Goods. An id is a `GoodsType` or a row of the item table; a count below 0 spends.
    void AddItem(int itemId, int64_t count);
    void AddItem(GoodsType goods, int64_t count) { AddItem(static_cast<int>(goods), count); }
    int64_t GetItemCount(int itemId);
    int64_t GetItemCount(GoodsType goods) { return GetItemCount(static_cast<int>(goods)); }
    bool IsUseItem(int itemId, int64_t useCount) { return GetItemCount(itemId) >= useCount; }
    int64_t GetGoldCount() const;
    int64_t GetDiamondCount() const;
    /// The stars.
    int GetGoodsPieceCount() const;
    void AddGoldCount(int64_t count, Paid paid = Paid::No);
    void AddDiamondCount(int64_t count, Paid paid = Paid::No);
    void AddGoodsPieceCount(int count);
    void SetGoodsPieceItem(const StarTabData& stars);
    GoldTabData GetCopyGoldData() const;
    DiaTabData GetCopyDiamondData() const;
    StarTabData GetCopyStarData() const;
    /// How many percent of a spend of gold or diamonds their paid part covers.
    int GetPersent(int itemId, int64_t count) const;

    // ---- Items
    /// Null when the player has none. One that has expired stays in the save, since the clock may be wrong.
    ItemApiData* GetInventoryInfo(int itemId);
    /// What is stored under a `baseId`, expired or not.
    std::optional<ItemApiData> GetCopyItems(int baseId) const;
    /// The stack of an item that the player doesn't have, before anything is added to it.
    static ItemApiData CreateItemAPiData(const ItemTable& row);
    bool IsHaveItem(int itemId);
    /// For a timed item the count is of its periods.
    void AddBaseItem(int itemId, int64_t count);
    bool IsUseAdRemovePeriod();
    int64_t GetAdRemovePeriodTime();

    // ---- Hearts
    /// Adds the hearts that time has brought.
    void UpdateHeartTime();
    // As of the last `UpdateHeartTime`.
    int GetTotalHeartCount() const;
    int GetHeartUpdateRemainTime() const { return mHeartUpdateRemainTime; }
    /// Seconds until all are back.
    int GetHeartFullTime();
    void AddHeartItem(int count);
    void SetHeart(int totalHeart, int64_t heartRT);
    HeartTabData GetCopyHeartData();
    /// It is spent once the stage appears. If the game ends before that, it comes back with the next start.
    void PayHeartForStage();
    /// To be told before the board can be seen, so that nobody looks at boards for free.
    void SpendHeartOfStage();
    void ReturnHeartOfStage();
    bool IsStageStartAble();
    /// Endless hearts, and when they end.
    bool IsUseHeartPeriod();
    int64_t GetHeartPeriodTime();

    // ---- Purchases, by shop row
    void LimitCountAdd(int index, int64_t buyTime, Paid isCash);
    std::optional<PurchaseApiData> GetCopyLimitInfo(int index) const;
    int GetLimitUseCount(int index) const;
    int64_t GetPurchaseCooltime(int index) const;
    /// The int date on which the present period is over; 0 for `Once`, -1 for `None`.
    static int GetExpireTime(LimitDayType type);
    void PurchaseLimitInfoExpireRefrsh();

    // ---- Stages. An index is 10007, its number 7.
    static int ConvertStageNum(int index);
    static int ConvertStageIndex(int number);
    /// 0 while none is cleared.
    int GetBestClearStageNormal() const;
    /// The next to play, or the last that is open.
    int GetBestStageNormal() const;
    int GetBestStageNormalNum() const { return ConvertStageNum(GetBestStageNormal()); }
    StageChoice GetBestStageInfo() const;
    int GetNormalMaxStage() const { return mNormalMaxStage; }
    void SetNormalMaxStage();
    /// Never lowers it.
    void SetFinalStage(int index);
    int GetStageClearGrade(StageModeType mode, int index) const;
    /// True if the grade is the stage's first or a better one.
    bool AddStageClearData(const StageClearData& cleared);
    void AddStageTryCount();
    int GetTryCount() const;
    /// Whether that stage is cleared and lies behind the last chest that was opened.
    bool IsStageClearGachaReward(int index) const;
    void SetClearGachaStage(int index);
    int GetClearGachaStage() const;
    /// `stage` is an index for `Normal`, and a step for `Challenge`.
    void SetLastSelectStage(StageModeType mode, int stage);
    StageChoice GetLastSelectStage() const { return mLastSelectStage; }
    /// Defeats in a row on one stage, the first not counted.
    void SetConsDefeat(StageResult result, int stage);
    int GetConsDefeats() const;

    // ---- Challenge. A season is named by the end of its week.
    /// Of a game that a server keeps, only the server's clock ends the week.
    int64_t GetCurrentChallengeWeek() const;
    static ChallengeTapData NewChallengeTapData();
    static bool CheckChallengeInfoExpire(int64_t season);
    /// The player's week.
    WeekState ChallengeState() const;
    bool CheckChallengeInfoExpire() const { return ChallengeState() == WeekState::Over; }
    /// Begins the present week if the player's is over.
    void ChallengeInfoExpireRefrsh();
    int64_t GetChallengeEndTime() const;
    /// The row of the schedule.
    int GetChallengeWeek() const { return mChallengeWeek; }
    /// How many steps are cleared this week.
    int GetStageGrade() const;
    int GetChallengeStep() const;
    bool IsMaxChallengeStage() const;
    /// One more is cleared.
    void SetChallengeStep();
    /// 0 where the week's schedule names no stage.
    int GetChallengeStageIndex(int step) const;
    int GetTrophyCount() const;
    void AddTrophyCount(int count);
    void SetChallengeInfo(int64_t season, int rank, std::vector<RankData> top100);
    void SetChallengeMyRankInfo(std::vector<RankData> myRank);
    const ChallengeData& GetLastChallengeInfo() const;

    // ---- Attendance
    /// Counts today's visit, and renews what belongs to the day or the month.
    void SetLastAttend();
    /// The row of the last gift; 0 before the first.
    int GetLoginRewardIndex() const;
    /// Whether today's gift hasn't been taken.
    bool IsLoginRewardWaiting() const;
    /// Today's gift was that of this row.
    void SetLoginReward(int index);

    // ---- The pass. A season is a month by the server's clock in UTC: 202703.
    int GetPlayPassSeasonTime() const;
    /// Begins a new season if it is time. False, with nothing changed, while the month isn't known: without a session.
    bool PlayPassSeasonRefrsh();
    /// Medals. None are given while the month isn't known.
    void AddPlayPassTicketItem(int count);
    bool HasPaidPass();
    /// The rows whose rewards were taken.
    const std::vector<int>& GetPlayPassList(PassTrack track) const;
    bool IsPlayPassReceive(int index, PassTrack track) const;
    void AddPlayPassReceive(int index, PassTrack track);

    // ---- Logs
    void AddPlayLogCache(const PlayLogData& entry);
    void AddShopLogCache(const ShopLogData& entry);
    void AddCommonLogCache(const CommonLogData& entry);
    /// Right after the goods have changed. None for hearts, nor for an unknown item.
    std::optional<CommonLogData> CreateCommonItemLogData(LogSubType subType, int itemId, int64_t quantity,
                                                         ZeroQuantity zero = ZeroQuantity::Skip);
    void AddCommonItemLogCache(LogSubType subType, int itemId, int64_t quantity, int64_t val1 = 0, int64_t val2 = 0,
                               int64_t val3 = 0, std::string_view val4 = "", ZeroQuantity zero = ZeroQuantity::Skip);
    void AddReturnLogCache(int day, int itemId, int64_t quantity);
    void AddMailFailLogCache(int64_t mailId);
    void RemoveMailFailLogCache(int64_t mailId);
    void AddSaveFailLogCache(std::string_view message);
    /// `sent` is the copy of `LogsCache` that the server has taken. What was queued since then stays.
    void RemoveUploadedLogs(const GameLogFile& sent);

    // ---- User
    const std::string& GetUserName() const;
    /// An empty one is ignored.
    void SetUserName(std::string_view name);
    void SetUserNameCount(int count);
    int GetNickNameChangeFreeCount() const;
    bool IsNickNameChangeFree() const;
    int GetStandByAvatar() const;
    void SetStandByAvatar(int avatar);
    void SetPushAgreedCaching(int64_t time);
    void SetFirstPay();
    /// Counts a stage that was begun.
    void AddUserExp();
    /// When the player last played before this visit. The login tells it: the town changes as soon as they are back.
    int64_t GetLastGamePlayTime() const;
    /// The gift for coming back has been shown.
    void GiftClear();
    bool IsCompleteStep(int step);
    void AddTutorialCache(std::span<const int> steps);

    // ---- TimeZone
    /// Starts the `TimeManager` in the saved zone; a save without one gets the device's.
    void StartTime();
    /// The player's own choice; false when the `TimeManager` refuses it.
    bool SetTimeZone(std::string_view timeZoneId);
    const std::string& GetTimeZone() const;
    int64_t GetTimeGap() const;
    /// The zone that the server knows, and its present offset. A save without one adopts it.
    void SetLoginTimeZone(std::string_view zone, int64_t gap);
    bool IsEqualServerTimeZone() const;
    int64_t GetTimeZoneChangeTime() const;

    // ---- Town. Buildings and residents share their ids, which are times: a later one has a larger id.
    /// False if the id is taken.
    bool AddBuilding(const BuildingData& building);
    /// Whether the building stands, and the server knows it.
    bool IsRegistedBuilding(int64_t buildingId) const;
    /// Forgets the removed ones that the server has never heard of; false if there are none.
    bool RemoveNoneSyncRemovedBuildingDatas();
    bool AddPim(const PimData& resident);
    /// One of that kind moves in, with its gold ready.
    bool AddPim(int residentKind);
    bool IsHavePim(int residentKind) const;
    /// From `wanted` on, the first id that neither has.
    int64_t GetFreeWorldId(int64_t wanted) const;

    // ---- Ads, by `AdApiType`
    int64_t GetAdCoolTime(int adType) const;
    void SetAdCoolTime(int adType, int64_t until);
    /// How many were watched today; null for none.
    const AdrewardApiData* GetAdRewardCache(int adType) const;
    /// A count of 0 is ignored.
    void SetAdRewardCache(int adType, int count);
    void AdRewardInfoExpireRefrsh();

    // ---- Timed events. One is open between its `begin` and its `end` by the server's clock, also while logged out.
    // The announced ones are replaced with each login: keep an event's id, and ask anew.
    /// Of several of a kind the first; null without any.
    const EventMasterData* GetEventMasterData(LimitedEvent kind) const;
    const EventMasterData* GetEventMasterData(int64_t eventId) const;
    /// Its id; 0 if none of that kind is open.
    int64_t IsOpenedEvent(LimitedEvent kind) const;
    int GetEventFirstParam(LimitedEvent kind) const;
    /// The open ones that the lobby shows in that place.
    std::vector<EventMasterData> GetSortEventMasterData(int widget) const;
    /// When the next announced one opens or closes.
    int64_t NextEventChange() const;
    EventApiData* GetEventData(int64_t eventId);
    /// The player's progress in the open event of that kind, renewed if it was of an earlier day. Null without either.
    EventApiData* GetTodaysEventData(LimitedEvent kind);
    /// To be told after a change: stamps the record, and marks the save.
    void SetEventData(EventApiData& changed);
    /// Begins the player's records of the open events, and renews those of an earlier day.
    void CheckEventData();
    void CheckDailyEventExpire(EventApiData& record);

    // ---- Friends
    void SetFriendCache(FriendCache lists, int64_t hsRefresh, int hsCnt, int64_t snsFriendRwd);
    void SetFriendRecommendCache(std::vector<FriendData> recommends);
    void SetFriendCount();
    int64_t GetUserFriendTime() const;
    void AddHeartSendCount();
    int GetHeartSendCount() const;
    void CheckFriendHeartRefresh();

    // ---- Mail
    std::vector<Mail>& GetMailList();
    void SetMailList(std::vector<Mail> mails);
    void AddMail(const Mail& mail);
    void RemoveMail(int64_t mailId);
    /// Whether the save holds its goods already.
    bool HasOpenedMail(int64_t mailId) const;
    /// To be told with the goods. Not for a package, which turns into mails.
    void AddOpenedMail(int64_t mailId);
    /// Those in the mailbox that never expire.
    std::vector<Mail> BoughtMails() const;
    // A blank mail where there is none.
    Mail GetMail(int position) const;
    Mail GetMailFindIndex(int64_t mailId) const;

private:
    enum class Files { Play, PlayAndTable };
    enum class Urgency { Now, Soon };

    static GameTableFile NewAccountState();
    void Write(Files files, Urgency urgency, std::optional<std::string> former = {});
    /// `Now` if other goods than the last are to be written.
    Urgency UrgencyOfGoods() const;
    void RememberWritten();
    void TellOfForgottenMark();
    void WriteLogs();
    std::string EncodedLogs() const;
    void Store(SaveBytes bytes, Urgency urgency);
    void ReportFailedWrites();
    void Acknowledge(GameTableFile& state, int64_t sid);
    /// For a table file that is lost.
    void ReplaceTable();
    /// Of medals that are about to come. Without a session the old season goes on, also in a new month.
    void KeepMedalsForNewSeason(int64_t count);
    void StoreTimeZone();
    bool IsChallengeWeekKnown() const;
    void ReadTutorialString();
    int64_t EndOf(const ItemApiData& item);
    /// When a timed item ends; 0 if the player has none.
    int64_t ExpiryOf(int itemId);

    std::unique_ptr<GameTableFile> mTableCache;
    std::unique_ptr<GamePlayFile> mGameCache;
    std::unique_ptr<GameLogFile> mLogsCache;
    std::unique_ptr<SaveWriter> mWriter; ///< Null before `Initialize`: nothing is written then.
    std::vector<int64_t> mWrittenValuables;
    std::unique_ptr<GameTableFile> mWrittenState; ///< Null in the players' program: only `TellOfForgottenMark` asks.
    bool mWritesAreHeld = false;

    int mHeartUpdateRemainTime = 0;
    int mNormalMaxStage = 0;
    int mChallengeWeek = 0; ///< The row of the schedule.
    StageChoice mLastSelectStage;
};

} // namespace game
