#pragma once

#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"

namespace game {

/// It travels without an envelope.
struct RQLoginPacket {
    static constexpr std::string_view kApi = "api/account/login";

    int16_t loginType = 0; ///< A `LoginType`.
    std::string uid;       ///< Empty for the device's own identity.
    std::string udid;      ///< The device id, which is its account's secret.
    std::string os;
    std::string device;
    int16_t platform = 1;
    std::string country;
    std::string language;
    std::string timeZone;
    std::string version;
    std::string pin;
    std::string adid;
    int64_t facebook = 0;
    int duration = 0;
    int16_t linkType = -1; ///< An identity to link in the same step.
    std::string linkUid;
    int64_t lastTime = 0;             ///< Of the last play.
    int relogin = 0;                  ///< 1 when the game logs in again by itself.
    std::vector<int64_t> changeMarks; ///< As in `RQCacheUploadAllPacket`.
    static constexpr int64_t kNobody = -1;
    /// The user key of the game on this device, or `kNobody` if no server has acknowledged it. Older games don't tell.
    int64_t saveOf = 0;

    DESCRIBED(RQLoginPacket);
};

struct ItemConfigApiData {
    int id = 0;
    int16_t show = 0;

    DESCRIBED(ItemConfigApiData);
};

struct ShopConfigApiData {
    int id = 0;
    int sort = 0;
    int16_t onSale = 0;

    DESCRIBED(ShopConfigApiData);
};

struct GachaConfigApiData {
    int id = 0;
    int probability = 0;

    DESCRIBED(GachaConfigApiData);
};

struct RSLoginPacketBody {
    int16_t loginType = 0;
    std::string uid;
    int64_t userKey = 0;
    int16_t isJoin = 0;
    std::string sessionId;
    std::string pid;
    std::string name;
    std::string timeZone;
    int64_t timeGap = 0; ///< Seconds east of UTC.
    std::vector<BannerData> banners;
    std::vector<EventMasterData> eventMasters;
    std::vector<ItemConfigApiData> itemConfigs; ///< The game reads none of these three.
    std::vector<ShopConfigApiData> shopConfigs;
    std::vector<GachaConfigApiData> gachaConfigs;
    int64_t lastTime = 0; ///< Of the login before.
    int giftId = 0;
    int giftQty = 0;
    int64_t time = 0;   ///< The server's clock.
    int64_t linked = 0; ///< When a social identity was linked; 0 for never.
    std::optional<Mail> mailData;
    int relogin = 0;
    std::string signature;

    bool IsNewAccount() const { return isJoin == 1; }
    /// Names the identity that has logged in.
    std::string Identity() const { return fmt::format("{}:{}", loginType, uid); }

    DESCRIBED(RSLoginPacketBody);
};

struct AccountFindReqData {
    int16_t loginType = 0;
    std::string uid;

    DESCRIBED(AccountFindReqData);
};

/// What the server knows of one identity.
struct AccountFindResData {
    int16_t result = 0;
    int16_t loginType = 0;
    int16_t lv = 0;
    int16_t hardStage = 0;
    int16_t withdraw = 0;
    int16_t isBlocked = 0;
    int64_t userKey = 0;
    int64_t gold = 0;
    int64_t withdrawDate = 0;
    std::string uid;
    std::string name;
    int64_t diamonds = -1; ///< Older servers don't tell.

    DESCRIBED(AccountFindResData);
};

/// It travels without an envelope.
struct RQFindLoginPacket {
    static constexpr std::string_view kApi = "api/account/find";

    std::string udid;
    std::string version;
    std::vector<AccountFindReqData> finds;

    DESCRIBED(RQFindLoginPacket);
};

struct RSFindLoginPacketBody {
    std::vector<AccountFindResData> accounts;

    DESCRIBED(RSFindLoginPacketBody);
};

struct RQBAccountLinkPacket {
    static constexpr std::string_view kApi = "api/account/link";

    int16_t link = 0; ///< The `LoginType` to link.
    std::string token;
    std::string uid;
    std::string udid;

    DESCRIBED(RQBAccountLinkPacket);
};

struct RSBAccountLinkPacketBody {
    int16_t lv = 0;
    std::string name;

    DESCRIBED(RSBAccountLinkPacketBody);
};

struct RQBAccountUnlinkPacket {
    static constexpr std::string_view kApi = "api/account/unlink";

    DESCRIBED(RQBAccountUnlinkPacket);
};

struct RSBAccountUnlinkPacketBody {
    int16_t loginType = 0;
    std::string uid;

    DESCRIBED(RSBAccountUnlinkPacketBody);
};

/// An identity that is linked to the account.
struct AccountData {
    int16_t loginType = 0;
    std::string uid;
    int16_t lv = 0;

    DESCRIBED(AccountData);
};

struct RQAccountAllPacketBody {
    static constexpr std::string_view kApi = "api/account/all";

    DESCRIBED(RQAccountAllPacketBody);
};

struct RSAccountAllPacketBody {
    std::vector<AccountData> accounts;

    DESCRIBED(RSAccountAllPacketBody);
};

struct RQAccountLogOutPacket {
    static constexpr std::string_view kApi = "api/account/logout";

    DESCRIBED(RQAccountLogOutPacket);
};

struct RSAccountLogOutPacket {
    DESCRIBED(RSAccountLogOutPacket);
};

struct RQUserWithDrawPacket {
    static constexpr std::string_view kApi = "api/user/withdraw";

    DESCRIBED(RQUserWithDrawPacket);
};

struct RSUserWithDrawPacket {
    DESCRIBED(RSUserWithDrawPacket);
};

struct RQUserFindPacketBody {
    static constexpr std::string_view kApi = "api/user/find";

    std::string name;

    DESCRIBED(RQUserFindPacketBody);
};

struct RSUserFindPacketBody {
    int16_t buddy = 0;
    int16_t buddyLv = 0;
    int16_t lastStage = 0;
    int64_t friendKey = 0;
    int64_t lastTime = 0;
    std::string name;

    DESCRIBED(RSUserFindPacketBody);
};

} // namespace game
