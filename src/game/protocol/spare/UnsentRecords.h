#pragma once

// Records of the wire that neither the game nor our server sends.

#include "game/protocol/PacketBody.h"

#include <vector>

namespace game {

/// Takes back a withdrawal.
struct RQUserRecoverPacket {
    static constexpr std::string_view kApi = "api/user/recover";

    int16_t loginType = 0;
    std::string uid;
    std::string version;
    std::string sig;

    DESCRIBED(RQUserRecoverPacket);
};

struct RQAccountDevice {
    static constexpr std::string_view kApi = "api/account/device";

    std::string udid;
    std::string version;

    DESCRIBED(RQAccountDevice);
};

struct RSAccountDevice {
    std::string token;

    DESCRIBED(RSAccountDevice);
};

/// The report of a patch.
struct RQResourceDownloadLogBody {
    int16_t type = 0;
    int64_t time = 0;
    uint64_t size = 0;
    int64_t duration = 0;
    std::string timeZone;
    std::string country;

    DESCRIBED(RQResourceDownloadLogBody);
};

struct RSResourceDownloadLogBody {
    int16_t isFirst = 0;

    DESCRIBED(RSResourceDownloadLogBody);
};

/// The game asks for it by HTTP.
struct RSServerTime {
    int64_t time = 0;

    DESCRIBED(RSServerTime);
};

struct GiftData {
    int16_t day = 0;
    int item = 0;
    int quantity = 0;

    DESCRIBED(GiftData);
};

struct EventData {
    std::string name;
    int last = 0;
    int64_t id = 0;
    int64_t time = 0;
    std::vector<std::vector<int>> data;

    DESCRIBED(EventData);
};

/// What a try begins with.
struct StageStartData {
    int heart = 0;
    int16_t buddy = 0;
    int16_t buddyLv = 0;

    DESCRIBED(StageStartData);
};

struct StageEndData {
    int16_t result = 0; ///< A `StageResult`.
    int16_t moveCnt = 0;
    int16_t leftCnt = 0;
    int16_t addedCnt = 0;
    int skillUsed = 0;
    int16_t skillUsedCnt = 0;
    int16_t matchCnt = 0;
    int starScore = 0;
    bool isFirstClear = false;

    DESCRIBED(StageEndData);
};

/// A stage that was played without the server.
struct StageLocalData {
    int16_t type = 0;
    int16_t stageId = 0;
    int16_t mode = 0;
    int64_t time = 0;
    StageStartData startData;
    std::optional<StageEndData> endData; ///< None while it hasn't ended.

    DESCRIBED(StageLocalData);
};

struct RSShopCallBackData {
    int productID = 0;
    int store = 0;

    DESCRIBED(RSShopCallBackData);
};

/// A heart that a friend has sent.
struct FriendHeart {
    int64_t friendKey = 0;
    int date = 0;
    int64_t time = 0;

    DESCRIBED(FriendHeart);
};

struct RSFriendHeartInfoPacketBody {
    std::vector<int64_t> sends; ///< The friends who got one.
    std::vector<FriendHeart> receives;

    DESCRIBED(RSFriendHeartInfoPacketBody);
};

struct RSSNSFriendRewardPacketBody {
    int64_t diamond = 0;

    DESCRIBED(RSSNSFriendRewardPacketBody);
};

/// A guild's words about itself alone. The game sends them with its other settings.
struct RQGuildMemoChangePacketBody {
    int64_t id = 0;
    std::string memo;

    DESCRIBED(RQGuildMemoChangePacketBody);
};

struct RSGuildMemoChangePacketBody {
    std::string memo;

    DESCRIBED(RSGuildMemoChangePacketBody);
};

} // namespace game
