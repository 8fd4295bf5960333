/*
 * Lists by name the fields of the account requests and replies, for login, finding, linking,
 * logout and withdrawal. The lists pair with the structs' DESCRIBED lines, so a new member needs
 * its FIELD here too. An empty list belongs to a packet without data of its own.
 */
#include "game/protocol/AccountBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RQLoginPacket) {
    FIELD(loginType);
    FIELD(uid);
    FIELD(udid);
    FIELD(os);
    FIELD(device);
    FIELD(platform);
    FIELD(country);
    FIELD(language);
    FIELD(timeZone);
    FIELD(version);
    FIELD(pin);
    FIELD(adid);
    FIELD(facebook);
    FIELD(duration);
    // The default -1 equals LoginType::None: nothing to link.
    FIELD(linkType);
    FIELD(linkUid);
    FIELD(lastTime);
    FIELD(relogin);
    FIELD(changeMarks);
    // Three cases: 0 says nothing, kNobody (-1) means no acknowledged game, and another value is a
    // user key.
    FIELD(saveOf);
}

DESCRIBE(ItemConfigApiData) {
    FIELD(id);
    FIELD(show);
}

DESCRIBE(ShopConfigApiData) {
    FIELD(id);
    FIELD(sort);
    FIELD(onSale);
}

DESCRIBE(GachaConfigApiData) {
    FIELD(id);
    FIELD(probability);
}

DESCRIBE(RSLoginPacketBody) {
    FIELD(loginType);
    // Identity joins this to loginType: 2 and "abc" give "2:abc".
    FIELD(uid);
    FIELD(userKey);
    // Only the value 1 makes IsNewAccount true.
    FIELD(isJoin);
    FIELD(sessionId);
    FIELD(pid);
    FIELD(name);
    FIELD(timeZone);
    FIELD(timeGap);
    FIELD(banners);
    FIELD(eventMasters);
    FIELD(itemConfigs);
    FIELD(shopConfigs);
    FIELD(gachaConfigs);
    FIELD(lastTime);
    FIELD(giftId);
    FIELD(giftQty);
    FIELD(time);
    FIELD(linked);
    // Optional, so a reply can come without a mail.
    FIELD(mailData);
    FIELD(relogin);
    FIELD(signature);
}

DESCRIBE(AccountFindReqData) {
    FIELD(loginType);
    FIELD(uid);
}

DESCRIBE(AccountFindResData) {
    FIELD(result);
    FIELD(loginType);
    FIELD(lv);
    FIELD(hardStage);
    FIELD(withdraw);
    FIELD(isBlocked);
    FIELD(userKey);
    FIELD(gold);
    FIELD(withdrawDate);
    FIELD(uid);
    FIELD(name);
    // Stays at -1 when the server leaves it out, which keeps unknown apart from a balance of 0.
    FIELD(diamonds);
}

DESCRIBE(RQFindLoginPacket) {
    FIELD(udid);
    FIELD(version);
    FIELD(finds);
}

DESCRIBE(RSFindLoginPacketBody) {
    FIELD(accounts);
}

DESCRIBE(RQBAccountLinkPacket) {
    FIELD(link);
    FIELD(token);
    FIELD(uid);
    FIELD(udid);
}

DESCRIBE(RSBAccountLinkPacketBody) {
    FIELD(lv);
    FIELD(name);
}

DESCRIBE(RQBAccountUnlinkPacket) {}

DESCRIBE(RSBAccountUnlinkPacketBody) {
    FIELD(loginType);
    FIELD(uid);
}

DESCRIBE(AccountData) {
    FIELD(loginType);
    FIELD(uid);
    FIELD(lv);
}

DESCRIBE(RQAccountAllPacketBody) {}

DESCRIBE(RSAccountAllPacketBody) {
    FIELD(accounts);
}

DESCRIBE(RQAccountLogOutPacket) {}

DESCRIBE(RSAccountLogOutPacket) {}

DESCRIBE(RQUserWithDrawPacket) {}

DESCRIBE(RSUserWithDrawPacket) {}

DESCRIBE(RQUserFindPacketBody) {
    FIELD(name);
}

DESCRIBE(RSUserFindPacketBody) {
    FIELD(buddy);
    FIELD(buddyLv);
    FIELD(lastStage);
    FIELD(friendKey);
    FIELD(lastTime);
    FIELD(name);
}

} // namespace game
