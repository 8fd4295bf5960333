/*
 * Names the fields of the three save files for the engine's descriptions, and prepares the logs
 * for their upload. Each list has only the fields its own struct declares; those of a base, such
 * as `syncId`, stand in the base's list, which the header links.
 */
#include "game/save/SaveFiles.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(GameCacheFile) {
    FIELD(syncId);
}

DESCRIBE(GameTableFile) {
    FIELD(userKey);
    FIELD(userCache);
    FIELD(eventCache);
    FIELD(questCache);
    FIELD(stageCache);
    FIELD(inventoryCache);
    FIELD(adrewardCache);
    FIELD(worldCache);
    FIELD(stageClearDataCache);
    FIELD(openedMails);
}

DESCRIBE(GamePlayFile) {
    FIELD(IsDirty);
    FIELD(changeMarks);
    FIELD(identity);
    FIELD(overridesServer);
    FIELD(formerSyncId);
    FIELD(tableSyncId);
    FIELD(formerPeriods);
    FIELD(playGameInfoCache);
    FIELD(mailCache);
    FIELD(friendCache);
    FIELD(friendRecommendCache);
    FIELD(randomShopCache);
    FIELD(adCooltimeCache);
    FIELD(holdsHeartOfStage);
}

DESCRIBE(GameLogFile) {
    FIELD(commons);
    FIELD(shops);
    FIELD(Tutorials);
    FIELD(userReturns);
    FIELD(newPlays);
    FIELD(mailfailLogs);
    FIELD(savefailLogs);
}

// A new kind of log must be added here too, or it won't count as waiting.
bool GameLogFile::HasLogs() const {
    return !(commons.empty() && shops.empty() && Tutorials.empty() && userReturns.empty() && newPlays.empty() &&
             mailfailLogs.empty() && savefailLogs.empty());
}

std::vector<ShopLogData> GameLogFile::GetShopLog() const {
    // The dates are filled in on a copy, so the stored entries keep their 0.
    std::vector<ShopLogData> dated = shops;
    for (ShopLogData& entry : dated) {
        if (entry.date == 0) entry.date = entry.pDate;
    }
    return dated;
}

} // namespace game
