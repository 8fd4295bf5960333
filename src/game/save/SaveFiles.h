#pragma once

// What the three files of a save hold. They are plain values: a copy shares nothing.

#include "game/protocol/LogRecords.h"
#include "game/save/SaveRecords.h"

namespace game {

struct GameCacheFile {
    /// The server's id of this state, or the Unix time of a write that it hasn't seen. Compare only for equality.
    int64_t syncId = 0;

    bool IsAnsync(int64_t sid) const { return sid != syncId; }

    DESCRIBED(GameCacheFile);
};

/// The part of the player's state that the server keeps too.
struct GameTableFile : GameCacheFile {
    int64_t userKey = 0;
    UserCache userCache;
    EventCache eventCache;
    QuestCache questCache;
    StageCache stageCache;
    InventoryCache inventoryCache;
    AdrewardChache adrewardCache;
    WorldCache worldCache;
    StageClearDataCache stageClearDataCache;
    /// The mails whose goods this state holds; their ids rise. Absent until the server has told them.
    std::optional<std::vector<int64_t>> openedMails;

    bool IsEqualUser(int64_t otherKey) const { return userKey == otherKey; }
    bool HasProgress() const { return stageCache.final > 0 || inventoryCache.pice.finalStage > 0; }

    DESCRIBED(GameTableFile, GameCacheFile);
};

/// The state that is played with.
struct GamePlayFile : GameTableFile {
    bool IsDirty = false; ///< It has changes that are not written yet.
    /// What the changes under the present sync id have gone out with, the latest last. One of them may be stored.
    std::vector<int64_t> changeMarks;
    std::string identity; ///< Of whoever logged in last, to know the player again on a server that has lost them.
    /// The server's state gave way to this one, or is lost or unknown: the next upload replaces all that is there.
    bool overridesServer = false;
    int64_t formerSyncId = 0; ///< What the table had before that.
    int64_t tableSyncId = 0;  ///< What the table has now, should its file be lost.
    FormerPeriodsCache formerPeriods;
    PlayGameInfoCache playGameInfoCache;
    MailCache mailCache;
    FriendCache friendCache;
    FriendRecommendCache friendRecommendCache;
    RandomShopCaching randomShopCache;
    AdCoolTimeCaching adCooltimeCache;
    bool holdsHeartOfStage = false; ///< One was paid for a stage that hasn't appeared yet.

    /// Nobody has played with it, nor did it come from the server.
    bool Invalide() const { return !HasProgress() && syncId <= 0; }

    DESCRIBED(GamePlayFile, GameTableFile);
};

/// The logs that wait for their upload.
struct GameLogFile : GameCacheFile {
    std::vector<CommonLogData> commons;
    std::vector<ShopLogData> shops;
    std::vector<TutorialLogData> Tutorials;
    std::vector<ReturnLogData> userReturns;
    std::vector<PlayLogData> newPlays;
    std::vector<MailfailLog> mailfailLogs;
    std::vector<SaveFailLog> savefailLogs;

    bool HasLogs() const;
    /// `shops` for the upload: an entry without a date has that of its purchase.
    std::vector<ShopLogData> GetShopLog() const;

    DESCRIBED(GameLogFile, GameCacheFile);
};

/// The tabs that a request took to the server for it to store: a paid nickname carries one, an opened mail several.
struct CarriedTotals {
    std::optional<HeartTabData> heart;
    std::optional<GoldTabData> gold;
    std::optional<DiaTabData> diamond;
    std::optional<StarTabData> star;
    std::vector<ItemApiData> items;
    std::vector<int64_t> openedMails; ///< Those that it has opened.
};

} // namespace game
