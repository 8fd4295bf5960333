/*
 * Lists the members of the friend requests and answers for their type descriptions, in the order
 * in which the structs declare them. A new member needs a line both there and here.
 */
#include "game/protocol/FriendBodies.h"

#include "engine/core/Describe.h"

namespace game {

// A body without fields still has its description, only an empty one.
DESCRIBE(RQFriendAllPacketBody) {}

DESCRIBE(RSFriendAllPacketBody) {
    FIELD(friends);
    FIELD(requests);
    FIELD(receives);
    FIELD(hsRefresh);
    FIELD(hsCnt);
    FIELD(snsFriendRwd);
}

DESCRIBE(RQFriendRecommendPacketBody) {}

DESCRIBE(RSFriendRecommendPacketBody) {
    FIELD(friends);
}

DESCRIBE(RQFriendFindPacketBody) {
    FIELD(name);
}

// One player, with the fields directly in the body and not in a list as in the recommendations.
DESCRIBE(RSFriendFindPacketBody) {
    FIELD(buddy);
    FIELD(friendKey);
    FIELD(name);
    FIELD(lastStage);
    FIELD(lastTime);
}

DESCRIBE(RQFriendRequestPacketBody) {
    FIELD(friendKey);
    FIELD(facebook);
}

DESCRIBE(RSFriendRequestPacketBody) {}

DESCRIBE(RQBFriendApprovePacketBody) {
    FIELD(friendKey);
    FIELD(approve);
}

DESCRIBE(RSBFriendApprovePacketBody) {}

DESCRIBE(RQBFriendDeletePacketBody) {
    FIELD(friends);
}

DESCRIBE(RSBFriendDeletePacketBody) {}

DESCRIBE(RQBFriendHeartSendPacketBody) {
    FIELD(friendKey);
    FIELD(facebook);
    FIELD(date);
    FIELD(heart);
}

DESCRIBE(RSBFriendHeartSendPacketBody) {
    FIELD(bingoEvent);
}

// The same four fields as for sending a heart; only the path and kIsChange tell the two requests
// apart.
DESCRIBE(RQFriendHeartReceivePacketBody) {
    FIELD(friendKey);
    FIELD(facebook);
    FIELD(date);
    FIELD(heart);
}

DESCRIBE(RSFriendHeartReceivePacketBody) {}

DESCRIBE(RQFriendInfo) {
    FIELD(friendKey);
}

// There is no key among these, so the answer alone doesn't say whose details it holds.
DESCRIBE(RSFriendInfo) {
    FIELD(memo);
    FIELD(deptName);
    FIELD(badge);
    FIELD(crank);
    FIELD(point);
    FIELD(spoint);
    FIELD(floor);
    FIELD(floors);
    FIELD(hardStage);
    FIELD(lastStage);
    FIELD(lastTime);
}

} // namespace game
