#pragma once

#include "engine/core/TypeInfo.h"
#include "game/protocol/AuthUserInfo.h"

namespace server {

using namespace engine;
using namespace game;

inline constexpr int64_t kDaySeconds = 24 * 60 * 60;
inline constexpr int64_t kWeekSeconds = 7 * kDaySeconds;

/// What only the server decides about a player. It is stored by its fields' names: add some, but rename none.
/// Times are Unix seconds, and 0 is never.
struct Account {
    int64_t userKey = 0;

    /// 0 is none. The game's own ids are Unix times, which lie above the limit.
    int64_t syncId = 0;
    static constexpr int64_t kSyncIdLimit = 1'000'000'000;
    /// The device of the last change; empty while none is stored.
    std::string writer;
    /// The id that the last change began from.
    int64_t previous = 0;
    /// What the game drew for the last change; 0 if that came from an older game.
    int64_t changeMark = 0;
    /// The latest ones before `syncId`, oldest first.
    std::vector<int64_t> formerIds;
    /// What devices had done in the states that they uploaded, the latest last: see `RQCacheUploadAllPacket`.
    std::vector<int64_t> formerDeeds;

    std::string pid;
    std::string name;
    int16_t nameCount = 0;
    std::string country; ///< Two letters, or empty.
    std::string timeZone;
    int64_t timeGap = 0; ///< Seconds east of UTC.
    bool agreesToPush = false;
    bool agreesToNightPush = false;

    int64_t lastSeen = 0;
    int64_t loginDay = 0; ///< The player's local day of the last login, counted from 1970.
    int loginsThatDay = 0;
    int64_t linked = 0;
    bool hasLinkReward = false;
    int64_t withdrawn = 0;
    std::vector<int> usedCoupons; ///< By index.
    int64_t heartTime = 0;        ///< When the last heart was sent to a friend.
    int heartsSent = 0;           ///< On that day.
    bool hasMetNeighbours = false;
    int64_t heartRequestTime = 0; ///< The last one in a guild's chat.

    DESCRIBED(Account);
};

/// A way into an account.
struct Identity {
    LoginType type = LoginType::DeviceID;
    /// The provider's name for the player, or the fingerprint of a device's id.
    std::string uid;

    bool operator==(const Identity&) const = default;
};

} // namespace server
