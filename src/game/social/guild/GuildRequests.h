#pragma once

#include "game/net/RSCallBackData.h"
#include "game/net/RequestOptions.h"
#include "game/protocol/GuildBodies.h"

// Whatever an answer changes stands in `GuildManager` before the callback runs, and the windows have heard
// `EventGuildRefresh`. Each also shows why the server refuses, and that there is no connection.
namespace game {

/// The guild that the player is in or has applied to, with its members. Without one there is success too.
Sent RequestMyGuild(std::function<void()> callback);
/// Any guild, to look at.
Sent RequestGuildGetInfo(int64_t id, Response<RSGuildGetInfoPacketBody> callback);
Sent RequestGuildRecommend(Response<RSGuildRecommendPacketBody> callback);
/// By its whole name. The answer is without a guild if there is none.
Sent RequestGuildFind(std::string_view name, Response<RSGuildFindPacketBody> callback);

/// With success the price is paid, and the player leads it.
Sent RequestGuildCreate(RQGuildCreatePacketBody request, Response<RSGuildCreatePacketBody> callback);
/// With success the player is a member, or waits for the leader.
Sent RequestGuildRequest(int64_t id, Response<RSGuildRequestPacketBody> callback);
/// Takes the application back.
Sent RequestGuildCancel(int64_t id, Response<RSGuildCancelPacketBody> callback);
Sent RequestGuildWithdraw(Response<RSGuildWithdrawPacketBody> callback);

// ---- For its leader
Sent RequestGuildJoinChange(RQGuildJoinChangePacketBody request, Response<RSGuildJoinChangePacketBody> callback);
/// With success the price is paid.
Sent RequestGuildNameChange(std::string_view name, Response<RSGuildNameChangePacketBody> callback);
Sent RequestGuildNoticeChange(std::string_view notice, Response<RSGuildNoticeChangePacketBody> callback);
Sent RequestGuildApprove(int64_t userKey, Response<RSGuildApprovePacketBody> callback);
Sent RequestGuildRefuse(int64_t userKey, Response<RSGuildRefusePacketBody> callback);
/// No member is ticked afterwards, whatever the answer.
Sent RequestGuildFired(std::vector<int64_t> userKeys, Response<RSGuildFiredPacketBody> callback);
/// The same; with success this member leads the guild.
Sent RequestGuildDelegation(int64_t userKey, Response<RSGuildDelegationPacketBody> callback);
Sent RequestGuildDefuse(Response<RSGuildDefusePacketBody> callback);

// ---- Invitations, by mail
Sent RequestGuildInvite(int64_t userKey, Response<RSGuildInvitePacketBody> callback);
/// The mail is gone afterwards, unless there was no answer.
Sent RequestGuildInviteInfo(int64_t mailId, Response<RSGuildInviteInfoPacketBody> callback);

// ---- The chat
Sent RequestGuildChatAll(Response<RSGuildChatAllPacketBody> callback, RequestOptions options = {});
/// The answer brings the whole chat, with the new line.
Sent RequestGuildChatSend(std::string_view msg, GuildChatType type, Response<RSGuildChatSendPacketBody> callback);
/// A heart for the member who asked for one at this time.
Sent RequestGuildHeartHelp(int64_t userKey, int64_t time, Response<RSGuildHeartHelpPacketBody> callback);

} // namespace game
