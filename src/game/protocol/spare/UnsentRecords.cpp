/*
 * Lists the fields of a mixed set of records, from account recovery to guild memos, and does
 * nothing else. Some records hold others: a stage played offline holds its start and its end, and
 * the list of received hearts holds `FriendHeart` records.
 */
#include "game/protocol/spare/UnsentRecords.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RQUserRecoverPacket) {
    FIELD(loginType);
    FIELD(uid);
    FIELD(version);
    // A plain string that has to be filled in; the purchase bodies work theirs out in `GetSig`.
    FIELD(sig);
}

DESCRIBE(RQAccountDevice) {
    FIELD(udid);
    FIELD(version);
}

DESCRIBE(RSAccountDevice) {
    FIELD(token);
}

DESCRIBE(RQResourceDownloadLogBody) {
    FIELD(type);
    FIELD(time);
    FIELD(size);
    FIELD(duration);
    FIELD(timeZone);
    FIELD(country);
}

DESCRIBE(RSResourceDownloadLogBody) {
    FIELD(isFirst);
}

DESCRIBE(RSServerTime) {
    FIELD(time);
}

DESCRIBE(GiftData) {
    FIELD(day);
    FIELD(item);
    FIELD(quantity);
}

DESCRIBE(EventData) {
    FIELD(name);
    FIELD(last);
    FIELD(id);
    FIELD(time);
    FIELD(data);
}

DESCRIBE(StageStartData) {
    FIELD(heart);
    FIELD(buddy);
    FIELD(buddyLv);
}

DESCRIBE(StageEndData) {
    FIELD(result);
    FIELD(moveCnt);
    FIELD(leftCnt);
    FIELD(addedCnt);
    FIELD(skillUsed);
    FIELD(skillUsedCnt);
    FIELD(matchCnt);
    FIELD(starScore);
    FIELD(isFirstClear);
}

DESCRIBE(StageLocalData) {
    FIELD(type);
    FIELD(stageId);
    FIELD(mode);
    FIELD(time);
    FIELD(startData);
    FIELD(endData);
}

DESCRIBE(RSShopCallBackData) {
    // Spelled with a capital D here, unlike the `productId` of the shop bodies.
    FIELD(productID);
    FIELD(store);
}

DESCRIBE(FriendHeart) {
    FIELD(friendKey);
    FIELD(date);
    FIELD(time);
}

DESCRIBE(RSFriendHeartInfoPacketBody) {
    // Keys alone, while `receives` holds whole records with their dates.
    FIELD(sends);
    FIELD(receives);
}

DESCRIBE(RSSNSFriendRewardPacketBody) {
    FIELD(diamond);
}

DESCRIBE(RQGuildMemoChangePacketBody) {
    FIELD(id);
    FIELD(memo);
}

DESCRIBE(RSGuildMemoChangePacketBody) {
    FIELD(memo);
}

} // namespace game
