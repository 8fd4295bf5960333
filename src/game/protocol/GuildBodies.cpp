/*
 * Lists the members of the guild records, requests and answers for their type descriptions. The
 * records come first, since the answers below are built from them. Members stand in the order of
 * their structs, which makes the two easy to compare when one is changed.
 */
#include "game/protocol/GuildBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(GuildData) {
    FIELD(id);
    FIELD(name);
    FIELD(memberCnt);
    FIELD(point);
    FIELD(badge);
    FIELD(leader);
    FIELD(leaderName);
    FIELD(memo);
    FIELD(notice);
    FIELD(joinLv);
    FIELD(joinType);
    FIELD(language);
}

// isMark is described like the rest, although it matters only to the game.
DESCRIBE(GuildMemberData) {
    FIELD(userKey);
    FIELD(name);
    FIELD(charId);
    FIELD(departmentId);
    FIELD(point);
    FIELD(finalStage);
    FIELD(time);
    FIELD(state);
    FIELD(isMark);
}

// send and sendName tell of help with a heart.
DESCRIBE(GuildChatData) {
    FIELD(userKey);
    FIELD(name);
    FIELD(msg);
    FIELD(type);
    FIELD(time);
    FIELD(avatar);
    FIELD(send);
    FIELD(sendName);
}

// A shorter view than GuildData: it adds the rank, but has no leader, texts or required stage.
DESCRIBE(GuildRankData) {
    FIELD(rank);
    FIELD(id);
    FIELD(name);
    FIELD(memberCnt);
    FIELD(point);
    FIELD(badge);
    FIELD(joinType);
    FIELD(language);
}

DESCRIBE(UserRankData) {
    FIELD(rank);
    FIELD(userKey);
    FIELD(name);
    FIELD(avatar);
    FIELD(country);
    FIELD(point);
}

// There is no id yet; the answer brings it as departmentId.
DESCRIBE(RQGuildCreatePacketBody) {
    FIELD(name);
    FIELD(joinType);
    FIELD(joinLv);
    FIELD(badge);
    FIELD(memo);
    FIELD(language);
}

DESCRIBE(RSGuildCreatePacketBody) {
    FIELD(gold);
    FIELD(diamond);
    FIELD(departmentId);
}

DESCRIBE(RQGuildRecommendPacketBody) {}

DESCRIBE(RSGuildRecommendPacketBody) {
    FIELD(departmentData);
}

DESCRIBE(RQGuildFindPacketBody) {
    FIELD(name);
}

DESCRIBE(RSGuildFindPacketBody) {
    FIELD(departmentData);
}

DESCRIBE(RQGuildGetInfoPacketBody) {
    FIELD(id);
}

// The guild, the player's standing in it and the people come in one answer.
DESCRIBE(RSGuildGetInfoPacketBody) {
    FIELD(departmentData);
    FIELD(management);
    FIELD(members);
}

DESCRIBE(RQGuildRequestPacketBody) {
    FIELD(id);
    FIELD(finalStage);
}

DESCRIBE(RSGuildRequestPacketBody) {
    FIELD(success);
}

DESCRIBE(RQGuildCancelPacketBody) {
    FIELD(id);
}

DESCRIBE(RSGuildCancelPacketBody) {}

// The fields of the creation without the name, and with the id of a guild that exists. Name and
// notice have requests of their own.
DESCRIBE(RQGuildJoinChangePacketBody) {
    FIELD(id);
    FIELD(joinType);
    FIELD(joinLv);
    FIELD(memo);
    FIELD(badge);
    FIELD(language);
}

DESCRIBE(RSGuildJoinChangePacketBody) {}

DESCRIBE(RQGuildApprovePacketBody) {
    FIELD(id);
    FIELD(departmentUserKey);
}

// Holds the guild's terms for joining, not the player who was approved.
DESCRIBE(RSGuildApprovePacketBody) {
    FIELD(joinType);
    FIELD(joinLv);
}

DESCRIBE(RQGuildRefusePacketBody) {
    FIELD(id);
    FIELD(departmentUserKey);
}

// Unlike the answer to an approval, this one repeats the id of the guild.
DESCRIBE(RSGuildRefusePacketBody) {
    FIELD(id);
    FIELD(type);
}

DESCRIBE(RQGuildFiredPacketBody) {
    FIELD(id);
    FIELD(fireusers);
}

DESCRIBE(RSGuildFiredPacketBody) {}

// Neither the guild nor the player is named in the body.
DESCRIBE(RQGuildWithdrawPacketBody) {}

DESCRIBE(RSGuildWithdrawPacketBody) {}

DESCRIBE(RQGuildDefusePacketBody) {
    FIELD(id);
}

DESCRIBE(RSGuildDefusePacketBody) {
    FIELD(success);
}

// Names only the new leader, and not the guild.
DESCRIBE(RQGuildDelegationPacketBody) {
    FIELD(departmentUserKey);
}

DESCRIBE(RSGuildDelegationPacketBody) {
    FIELD(success);
}

DESCRIBE(RQGuildInvitePacketBody) {
    FIELD(id);
    FIELD(inviteuserKey);
}

DESCRIBE(RSGuildInvitePacketBody) {}

// Asks by mail, not by guild; the guild comes with the answer.
DESCRIBE(RQGuildInviteInfoPacketBody) {
    FIELD(mailId);
}

DESCRIBE(RSGuildInviteInfoPacketBody) {
    FIELD(name);
    FIELD(departmentData);
}

DESCRIBE(RQGuildChatAllPacketBody) {
    FIELD(id);
}

// The same three fields as in the answer to a sent message, so both can be read alike.
DESCRIBE(RSGuildChatAllPacketBody) {
    FIELD(id);
    FIELD(msg);
    FIELD(heartMsg);
}

DESCRIBE(RQGuildChatSendPacketBody) {
    FIELD(id);
    FIELD(msg);
    FIELD(type);
}

DESCRIBE(RSGuildChatSendPacketBody) {
    FIELD(id);
    FIELD(msg);
    FIELD(heartMsg);
}

// The message to help with is given by a user and a time, as GuildChatData has no id.
DESCRIBE(RQGuildHeartHelpPacketBody) {
    FIELD(id);
    FIELD(helpuserKey);
    FIELD(helptime);
}

DESCRIBE(RSGuildHeartHelpPacketBody) {}

DESCRIBE(RQGuildNoticeChangePacketBody) {
    FIELD(id);
    FIELD(notice);
}

DESCRIBE(RSGuildNoticeChangePacketBody) {
    FIELD(notice);
}

DESCRIBE(RQGuildNameChangePacketBody) {
    FIELD(id);
    FIELD(name);
}

// The new name is called changeName here, but name in the request.
DESCRIBE(RSGuildNameChangePacketBody) {
    FIELD(changeName);
    FIELD(gold);
    FIELD(diamond);
}

} // namespace game
