/*
 * Describes the messages that carry the save: the full download and upload, the upload of changes,
 * and the logs. The full ones derive from `AllTabs` and list only what they add to it, so a new
 * tab in `AllTabs` reaches both, while the upload of changes has a list of its own to extend.
 */
#include "game/protocol/SaveBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(AllTabs) {
    FIELD(heart);
    FIELD(gold);
    FIELD(diamond);
    FIELD(star);
    FIELD(user);
    FIELD(item);
    FIELD(collect);
    FIELD(shop);
    FIELD(quest);
    FIELD(evt);
    FIELD(adreward);
    FIELD(attend);
    FIELD(playpass);
    FIELD(challenge);
    FIELD(building);
    FIELD(pim);
    FIELD(stage);
    FIELD(beginner);
    FIELD(lastTime);
}

DESCRIBE(RQCacheDownloadAllPacket) {
    FIELD(deeds);
}

DESCRIBE(RSCacheDownloadAllPacket) {
    FIELD(origin);
    FIELD(openedMails);
}

DESCRIBE(RQCacheUploadAllPacket) {
    FIELD(openedMails);
    FIELD(boughtMails);
    FIELD(changeMarks);
    FIELD(formerSyncId);
    FIELD(overridesServer);
    FIELD(deeds);
}

DESCRIBE(RSCacheAllUploadPacket) {
    FIELD(name);
    // Absent and empty are different answers: an empty list means that the server keeps none of
    // the opened mails.
    FIELD(openedMails);
}

DESCRIBE(RQCacheChangeUploadPacket) {
    FIELD(items);
    FIELD(collects);
    FIELD(collectRewarded);
    FIELD(events);
    FIELD(purchases);
    FIELD(buildings);
    FIELD(pims);
    FIELD(heart);
    FIELD(gold);
    FIELD(diamond);
    FIELD(star);
    FIELD(user);
    FIELD(quest);
    FIELD(adreward);
    FIELD(attend);
    FIELD(playpass);
    FIELD(challenge);
    FIELD(stages);
    FIELD(beginner);
    // Not optional, unlike the tabs above, so 0 here cannot be told from a value that was never
    // set.
    FIELD(lastTime);
    FIELD(openedMails);
    FIELD(deeds);
}

DESCRIBE(RSCacheChangeUploadPacket) {
    FIELD(openedMails);
}

DESCRIBE(RQLogsUploadPacket) {
    FIELD(udid);
    FIELD(logs);
    FIELD(playLog2s);
    FIELD(shopLogs);
    FIELD(returnLogs);
    FIELD(mailfailLogs);
    FIELD(savefailLogs);
}

DESCRIBE(RSLogsUploadPacket) {}

} // namespace game
