/*
 * Declares what the game sends and receives about friends. Each request struct carries the path of
 * its call as kApi and is followed by the struct of its answer. A friend found or listed by one
 * call is named by key in the next, which means turning the number of the answer into text.
 * Answers without fields report their outcome only through the code of the envelope around them.
 */
#pragma once

#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"

namespace game {

// Requests write keys in decimal, and answers as numbers.

struct RQFriendAllPacketBody {
    // Static and without a FIELD line, so the path is known from the type alone and isn't one of
    // the body's described members.
    static constexpr std::string_view kApi = "api/friend/all";

    DESCRIBED(RQFriendAllPacketBody);
};

// Friends and open requests come together in one answer, with the requests split by direction.
struct RSFriendAllPacketBody {
    std::vector<FriendData> friends;
    std::vector<FriendData> requests; ///< Sent by the player.
    // The other direction: players who have asked and whom RQBFriendApprovePacketBody can accept
    // or refuse.
    std::vector<FriendData> receives;
    int64_t hsRefresh = 0;    ///< When the day of `hsCnt` ends.
    int16_t hsCnt = 0;        ///< Hearts sent today.
    int64_t snsFriendRwd = 0; ///< When the reward for friends of the social network was taken; 0 for not yet.

    DESCRIBED(RSFriendAllPacketBody);
};

struct RQFriendRecommendPacketBody {
    static constexpr std::string_view kApi = "api/friend/recommend";

    DESCRIBED(RQFriendRecommendPacketBody);
};

struct RSFriendRecommendPacketBody {
    std::vector<FriendData> friends;

    DESCRIBED(RSFriendRecommendPacketBody);
};

struct RQFriendFindPacketBody {
    static constexpr std::string_view kApi = "api/friend/find";

    std::string name;

    DESCRIBED(RQFriendFindPacketBody);
};

struct RSFriendFindPacketBody {
    int16_t buddy = 0;
    // A number here, but text in the request that may follow: 1234 has to be sent as "1234".
    int64_t friendKey = 0;
    std::string name;
    int16_t lastStage = 0;
    int64_t lastTime = 0;

    DESCRIBED(RSFriendFindPacketBody);
};

// One of the two fields names the friend and the other is "0". A player with key 1234 is "1234"
// and "0"; a friend of the social network is "0" and their id there.
struct RQFriendRequestPacketBody {
    static constexpr std::string_view kApi = "api/friend/request";

    std::string friendKey; ///< "0" for a friend of the social network.
    std::string facebook;  ///< Their id there, else "0".

    DESCRIBED(RQFriendRequestPacketBody);
};

struct RSFriendRequestPacketBody {
    DESCRIBED(RSFriendRequestPacketBody);
};

struct RQBFriendApprovePacketBody {
    static constexpr std::string_view kApi = "api/friend/approve";

    std::string friendKey;
    int16_t approve = 0; ///< 1 accepts, 0 refuses.

    DESCRIBED(RQBFriendApprovePacketBody);
};

struct RSBFriendApprovePacketBody {
    DESCRIBED(RSBFriendApprovePacketBody);
};

struct RQBFriendDeletePacketBody {
    static constexpr std::string_view kApi = "api/friend/delete";

    // Keys in decimal. As it is a list, one request can remove several friends.
    std::vector<std::string> friends;

    DESCRIBED(RQBFriendDeletePacketBody);
};

struct RSBFriendDeletePacketBody {
    DESCRIBED(RSBFriendDeletePacketBody);
};

// Here the key "0" means every friend, and not a friend of the social network as in
// RQFriendRequestPacketBody, so the two can't be filled by the same rule.
struct RQBFriendHeartSendPacketBody {
    static constexpr std::string_view kApi = "api/friend/heart/send";

    std::string friendKey; ///< "0" for every friend.
    std::string facebook;
    int date = 0;
    // Optional, so leaving it out differs from sending one full of defaults.
    std::optional<HeartTabData> heart;

    DESCRIBED(RQBFriendHeartSendPacketBody);
};

struct RSBFriendHeartSendPacketBody {
    // A list of rows, which may differ in length, so check the size of a row before indexing it.
    std::vector<std::vector<int64_t>> bingoEvent;

    DESCRIBED(RSBFriendHeartSendPacketBody);
};

struct RQFriendHeartReceivePacketBody {
    static constexpr std::string_view kApi = "api/friend/heart/receive";
    // Of the friend requests only this one has the flag. As a constant of the type, it can be read
    // without an instance.
    static constexpr bool kIsChange = true;

    std::string friendKey;
    std::string facebook;
    int date = 0;
    std::optional<HeartTabData> heart; ///< With the heart that is being claimed.

    DESCRIBED(RQFriendHeartReceivePacketBody);
};

struct RSFriendHeartReceivePacketBody {
    DESCRIBED(RSFriendHeartReceivePacketBody);
};

struct RQFriendInfo {
    static constexpr std::string_view kApi = "api/friend/info/popup";

    std::string friendKey;

    DESCRIBED(RQFriendInfo);
};

// Repeats no key, so whoever asks must remember which friend the request was for.
struct RSFriendInfo {
    std::string memo;
    std::string deptName;
    int badge = 0;
    int crank = 0;
    int point = 0;
    int spoint = 0;
    int16_t floor = 0;
    std::vector<int> floors;
    int16_t hardStage = 0;
    int16_t lastStage = 0;
    int64_t lastTime = 0;

    DESCRIBED(RSFriendInfo);
};

} // namespace game
