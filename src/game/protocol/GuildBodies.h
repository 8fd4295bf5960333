/*
 * Declares the guild records and the bodies of the calls that found, search, join, run and leave a
 * guild, and that carry its chat. Each request struct holds the path of its call as kApi, and the
 * struct of its answer follows it. The answers share a few records: GuildData for a guild,
 * GuildMemberData for its people and GuildChatData for its messages. An answer without fields
 * tells its outcome only by the code of the envelope. Keys and ids are numbers here, not decimal
 * texts as in the friend requests.
 */
#pragma once

#include "engine/core/Enum.h"
#include "game/protocol/PacketBody.h"

namespace game {

// A guild is a "department" on the wire.

NAMED_ENUM(GuildJoinState, NONE = 1, JOINED, JOINWAIT, FIRED, DEFUSED);
// Counts from 0, so SYSTEM is 0 and HEARTHELP is 3. Messages carry the number, so inserting a
// value before others would change what their numbers mean.
NAMED_ENUM(GuildChatType, SYSTEM, MESSAGE, HEART, HEARTHELP);

// The full record of a guild, shared by the recommendations, the search, the info and the
// invitation; a change here reaches all four answers.
struct GuildData {
    int64_t id = 0;
    std::string name;
    int16_t memberCnt = 0;
    int point = 0;
    int badge = 0;
    int64_t leader = 0;
    std::string leaderName;
    std::string memo;     ///< For everybody.
    std::string notice;   ///< For its members.
    // Works together with joinType. With 30 and 1, a newcomer must have cleared stage 30 and then
    // wait for the leader; with 30 and 0, the stage is enough.
    int joinLv = 0;       ///< The stage that a newcomer must have cleared.
    int16_t joinType = 0; ///< Above 0 the leader must agree.
    int16_t language = 0;

    DESCRIBED(GuildData);
};

/// A member, or one who waits for the leader.
struct GuildMemberData {
    int64_t userKey = 0;
    std::string name;
    int16_t charId = 0;
    int64_t departmentId = 0;
    int point = 0;
    int16_t finalStage = 0;
    int64_t time = 0;    ///< When they last played.
    // Tells members from those who wait: JOINED is 2 and JOINWAIT is 3. The default 0 is no
    // GuildJoinState, as that begins at 1.
    int16_t state = 0;   ///< A `GuildJoinState`.
    bool isMark = false; ///< Ticked by the player. The server ignores it.

    DESCRIBED(GuildMemberData);
};

// A line of the chat. It has no id, so the user and the time have to serve to point at one.
struct GuildChatData {
    int64_t userKey = 0;
    std::string name;
    std::string msg;
    // Wider than the int16_t in RQGuildChatSendPacketBody, though both hold the same small values.
    int type = 0; ///< A `GuildChatType`.
    int64_t time = 0;
    int16_t avatar = 0;
    bool send = false; ///< Somebody has helped with this heart.
    std::string sendName;

    DESCRIBED(GuildChatData);
};

// A row of the guild ranking. Its memberCnt is an int, while GuildData has an int16_t, so copying
// from here to there narrows.
struct GuildRankData {
    int rank = 0;
    int64_t id = 0;
    std::string name;
    int memberCnt = 0;
    int point = 0;
    int badge = 0;
    int16_t joinType = 0;
    int16_t language = 0;

    DESCRIBED(GuildRankData);
};

struct UserRankData {
    int rank = 0;
    int64_t userKey = 0;
    std::string name;
    int avatar = 0;
    std::string country;
    int point = 0;

    DESCRIBED(UserRankData);
};

struct RQGuildCreatePacketBody {
    static constexpr std::string_view kApi = "api/department/create";

    std::string name;
    int16_t joinType = 0;
    int joinLv = 0;
    int badge = 0;
    std::string memo;
    int16_t language = 0;

    DESCRIBED(RQGuildCreatePacketBody);
};

struct RSGuildCreatePacketBody {
    // Added to a balance as it is, it takes the price off: 2000 and -500 leave 1500. Subtracting
    // it would pay the player.
    int64_t gold = 0; ///< The price, as a negative number.
    int64_t diamond = 0;
    int64_t departmentId = 0;

    DESCRIBED(RSGuildCreatePacketBody);
};

struct RQGuildRecommendPacketBody {
    static constexpr std::string_view kApi = "api/department/recommend";

    DESCRIBED(RQGuildRecommendPacketBody);
};

struct RSGuildRecommendPacketBody {
    std::vector<GuildData> departmentData;

    DESCRIBED(RSGuildRecommendPacketBody);
};

struct RQGuildFindPacketBody {
    static constexpr std::string_view kApi = "api/department/find";

    std::string name;

    DESCRIBED(RQGuildFindPacketBody);
};

struct RSGuildFindPacketBody {
    // Optional, so an answer without a guild can be told from a guild whose fields are all zero.
    // Check it before reading.
    std::optional<GuildData> departmentData;

    DESCRIBED(RSGuildFindPacketBody);
};

struct RQGuildGetInfoPacketBody {
    static constexpr std::string_view kApi = "api/department/getinfo";

    int64_t id = 0; ///< 0 is the player's own, or the one that they wait for.

    DESCRIBED(RQGuildGetInfoPacketBody);
};

struct RSGuildGetInfoPacketBody {
    std::optional<GuildData> departmentData;
    bool management = false;              ///< The player leads it.
    // Holds members and waiting players in one list; sort them by state before counting or showing
    // them.
    std::vector<GuildMemberData> members; ///< Only its leader sees all who wait.

    DESCRIBED(RSGuildGetInfoPacketBody);
};

struct RQGuildRequestPacketBody {
    static constexpr std::string_view kApi = "api/department/request";

    int64_t id = 0;
    // The player's own stage, which can be held against GuildData::joinLv.
    int16_t finalStage = 0;

    DESCRIBED(RQGuildRequestPacketBody);
};

struct RSGuildRequestPacketBody {
    // An answer of its own beside the code of the envelope: a request can be answered without
    // error and still not succeed.
    bool success = false;

    DESCRIBED(RSGuildRequestPacketBody);
};

// Takes back a request to join, so the id is that of the guild the player waits for.
struct RQGuildCancelPacketBody {
    static constexpr std::string_view kApi = "api/department/cancel";

    int64_t id = 0;

    DESCRIBED(RQGuildCancelPacketBody);
};

struct RSGuildCancelPacketBody {
    DESCRIBED(RSGuildCancelPacketBody);
};

// No field is optional, so all of them go out each time. To change one, fill the others with the
// guild's present values, or they are sent as 0 or empty.
struct RQGuildJoinChangePacketBody {
    static constexpr std::string_view kApi = "api/department/joinchange";

    int64_t id = 0;
    int16_t joinType = 0;
    int joinLv = 0;
    std::string memo;
    int badge = 0;
    int16_t language = 0;

    DESCRIBED(RQGuildJoinChangePacketBody);
};

struct RSGuildJoinChangePacketBody {
    DESCRIBED(RSGuildJoinChangePacketBody);
};

struct RQGuildApprovePacketBody {
    static constexpr std::string_view kApi = "api/department/approve";

    int64_t id = 0;
    // The waiting player whom the leader lets in, one per request.
    int64_t departmentUserKey = 0;

    DESCRIBED(RQGuildApprovePacketBody);
};

struct RSGuildApprovePacketBody {
    int16_t joinType = 0;
    int joinLv = 0;

    DESCRIBED(RSGuildApprovePacketBody);
};

struct RQGuildRefusePacketBody {
    static constexpr std::string_view kApi = "api/department/refuse";

    int64_t id = 0;
    int64_t departmentUserKey = 0;

    DESCRIBED(RQGuildRefusePacketBody);
};

struct RSGuildRefusePacketBody {
    int64_t id = 0;
    int16_t type = 0;

    DESCRIBED(RSGuildRefusePacketBody);
};

struct RQGuildFiredPacketBody {
    static constexpr std::string_view kApi = "api/department/fired";

    int64_t id = 0;
    // User keys. Unlike approving and refusing, this takes several people at once.
    std::vector<int64_t> fireusers;

    DESCRIBED(RQGuildFiredPacketBody);
};

struct RSGuildFiredPacketBody {
    DESCRIBED(RSGuildFiredPacketBody);
};

// Has nothing to fill in; who leaves can be told only from the userKey of the envelope.
struct RQGuildWithdrawPacketBody {
    static constexpr std::string_view kApi = "api/department/withdraw";

    DESCRIBED(RQGuildWithdrawPacketBody);
};

struct RSGuildWithdrawPacketBody {
    DESCRIBED(RSGuildWithdrawPacketBody);
};

// Names the guild by its id, which RQGuildWithdrawPacketBody does without.
struct RQGuildDefusePacketBody {
    static constexpr std::string_view kApi = "api/department/defuse";

    int64_t id = 0;

    DESCRIBED(RQGuildDefusePacketBody);
};

struct RSGuildDefusePacketBody {
    bool success = false;

    DESCRIBED(RSGuildDefusePacketBody);
};

struct RQGuildDelegationPacketBody {
    static constexpr std::string_view kApi = "api/department/delegation";

    int64_t departmentUserKey = 0; ///< The new leader.

    DESCRIBED(RQGuildDelegationPacketBody);
};

struct RSGuildDelegationPacketBody {
    bool success = false;

    DESCRIBED(RSGuildDelegationPacketBody);
};

// Invites one player, by user key. On the other side the invitation is known by the id of its
// mail.
struct RQGuildInvitePacketBody {
    static constexpr std::string_view kApi = "api/department/invite";

    int64_t id = 0;
    int64_t inviteuserKey = 0;

    DESCRIBED(RQGuildInvitePacketBody);
};

struct RSGuildInvitePacketBody {
    DESCRIBED(RSGuildInvitePacketBody);
};

struct RQGuildInviteInfoPacketBody {
    static constexpr std::string_view kApi = "api/department/inviteinfo";

    // The mail that brought the invitation, not the id of the guild.
    int64_t mailId = 0;

    DESCRIBED(RQGuildInviteInfoPacketBody);
};

struct RSGuildInviteInfoPacketBody {
    std::string name;                        ///< Who invites.
    std::optional<GuildData> departmentData; ///< None if the guild is gone.

    DESCRIBED(RSGuildInviteInfoPacketBody);
};

struct RQGuildChatAllPacketBody {
    static constexpr std::string_view kApi = "api/department/boardall";

    int64_t id = 0;

    DESCRIBED(RQGuildChatAllPacketBody);
};

struct RSGuildChatAllPacketBody {
    int64_t id = 0;
    // An absent list and an empty one are different values here, so test both this and heartMsg
    // before going through them.
    std::optional<std::vector<GuildChatData>> msg;
    std::optional<std::vector<GuildChatData>> heartMsg;

    DESCRIBED(RSGuildChatAllPacketBody);
};

struct RQGuildChatSendPacketBody {
    static constexpr std::string_view kApi = "api/department/boardsend";

    int64_t id = 0;
    std::string msg;
    int16_t type = 0;

    DESCRIBED(RQGuildChatSendPacketBody);
};

// Has the same members as RSGuildChatAllPacketBody but is a type of its own, so a field added to
// one must be added to the other by hand.
struct RSGuildChatSendPacketBody {
    int64_t id = 0;
    std::optional<std::vector<GuildChatData>> msg;
    std::optional<std::vector<GuildChatData>> heartMsg;

    DESCRIBED(RSGuildChatSendPacketBody);
};

// The user key and the time together point at the heart request that the player helps with.
struct RQGuildHeartHelpPacketBody {
    static constexpr std::string_view kApi = "api/department/hearthelp";

    int64_t id = 0;
    int64_t helpuserKey = 0;
    int64_t helptime = 0;

    DESCRIBED(RQGuildHeartHelpPacketBody);
};

struct RSGuildHeartHelpPacketBody {
    DESCRIBED(RSGuildHeartHelpPacketBody);
};

struct RQGuildNoticeChangePacketBody {
    static constexpr std::string_view kApi = "api/department/noticechange";

    int64_t id = 0;
    std::string notice;

    DESCRIBED(RQGuildNoticeChangePacketBody);
};

struct RSGuildNoticeChangePacketBody {
    // The answer carries a text again, so the notice to show can be taken from it.
    std::string notice;

    DESCRIBED(RSGuildNoticeChangePacketBody);
};

struct RQGuildNameChangePacketBody {
    static constexpr std::string_view kApi = "api/department/namechange";

    int64_t id = 0;
    std::string name;

    DESCRIBED(RQGuildNameChangePacketBody);
};

struct RSGuildNameChangePacketBody {
    std::string changeName;
    // As with the creation of a guild, add it to the balance and don't subtract it.
    int64_t gold = 0; ///< The price, as a negative number.
    int64_t diamond = 0;

    DESCRIBED(RSGuildNameChangePacketBody);
};

} // namespace game
