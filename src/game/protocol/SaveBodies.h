#pragma once

#include "game/protocol/LogRecords.h"
#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"

namespace game {

/// All that the server keeps of a player's state.
struct AllTabs {
    HeartTabData heart;
    GoldTabData gold;
    DiaTabData diamond;
    StarTabData star;
    UserTabData user;
    ItemTabData item;
    std::optional<CollectTabData> collect;
    ShopTabData shop;
    QuestTabData quest;
    EventTabData evt;
    AdrewardTabData adreward;
    AttendTabData attend;
    std::optional<PlayPassTabData> playpass;
    std::optional<ChallengeTapData> challenge;
    BuildingTabData building;
    PimTabData pim;
    std::optional<StageClearTabData> stage;
    BeginnerPackageTabData beginner;
    int64_t lastTime = 0; ///< Of the last play.

    DESCRIBED(AllTabs);
};

struct RQCacheDownloadAllPacket {
    static constexpr std::string_view kApi = "api/table/get/all";

    int64_t deeds = 0; ///< Of the device's state: see `RQCacheUploadAllPacket`.

    DESCRIBED(RQCacheDownloadAllPacket);
};

/// How the server's state came about, seen from the device that asks.
enum class StateOrigin : int16_t {
    Unknown,
    FromYours,  ///< The device's state was the server's once.
    Elsewhere,  ///< It never was, or the server has gone back.
    Yields,     ///< The same, on a server that only keeps a copy for this one device.
    HoldsYours, ///< All that the player has done there was once uploaded, whether the device knows or not.
};

struct RSCacheDownloadAllPacket : AllTabs {
    int16_t origin = 0; ///< A `StateOrigin`.
    std::optional<std::vector<int64_t>> openedMails;

    DESCRIBED(RSCacheDownloadAllPacket, AllTabs);
};

struct RQCacheUploadAllPacket : AllTabs {
    static constexpr std::string_view kApi = "api/table/set/all";
    static constexpr bool kIsChange = true;

    std::optional<std::vector<int64_t>> openedMails;
    /// The mails that never expire, for a server that has lost them.
    std::vector<Mail> boughtMails;
    /// The `changeMark` of each change that has gone out under this sync id.
    std::vector<int64_t> changeMarks;
    /// Another sync id that the state comes from; 0 for none.
    int64_t formerSyncId = 0;
    /// The state was chosen over the server's, which has gone on from `formerSyncId` in another way.
    bool overridesServer = false;
    int64_t deeds = 0; ///< A number for all that the player has done, from `MarkOfDeeds`.

    DESCRIBED(RQCacheUploadAllPacket, AllTabs);
};

struct RSCacheAllUploadPacket {
    std::string name; ///< The player's, unless it is the one that was sent.
    /// What the server still keeps of the opened mails. Absent: just those that were sent.
    std::optional<std::vector<int64_t>> openedMails;

    DESCRIBED(RSCacheAllUploadPacket);
};

/// What is absent has not changed; a list holds only the entries that have.
struct RQCacheChangeUploadPacket {
    static constexpr std::string_view kApi = "api/table/set";
    static constexpr bool kIsChange = true;

    std::optional<std::vector<ItemApiData>> items;
    std::optional<std::vector<CollectApiData>> collects;
    std::optional<std::vector<int16_t>> collectRewarded;
    std::optional<std::vector<EventApiData>> events;
    std::optional<std::vector<PurchaseApiData>> purchases;
    std::optional<std::vector<BuildingData>> buildings;
    std::optional<std::vector<PimData>> pims;
    std::optional<HeartTabData> heart;
    std::optional<GoldTabData> gold;
    std::optional<DiaTabData> diamond;
    std::optional<StarTabData> star;
    std::optional<UserTabData> user;
    std::optional<QuestTabData> quest;
    std::optional<AdrewardTabData> adreward;
    std::optional<AttendTabData> attend;
    std::optional<PlayPassTabData> playpass;
    std::optional<ChallengeTapData> challenge;
    std::optional<std::vector<StageClearData>> stages;
    std::optional<BeginnerPackageTabData> beginner;
    int64_t lastTime = 0;
    std::optional<std::vector<int64_t>> openedMails; ///< All of them, changed or not.
    int64_t deeds = 0;                               ///< As above.

    DESCRIBED(RQCacheChangeUploadPacket);
};

struct RSCacheChangeUploadPacket {
    std::optional<std::vector<int64_t>> openedMails; ///< As above.

    DESCRIBED(RSCacheChangeUploadPacket);
};

/// It needs no login.
struct RQLogsUploadPacket {
    static constexpr std::string_view kApi = "api/table/log";

    std::string udid;
    std::vector<CommonLogData2> logs;
    std::vector<PlayLogData> playLog2s;
    std::optional<std::vector<ShopLogData>> shopLogs;
    std::vector<ReturnLogData> returnLogs;
    std::vector<MailfailLog2> mailfailLogs;
    std::vector<SaveFailLog2> savefailLogs;

    DESCRIBED(RQLogsUploadPacket);
};

struct RSLogsUploadPacket {
    DESCRIBED(RSLogsUploadPacket);
};

} // namespace game
