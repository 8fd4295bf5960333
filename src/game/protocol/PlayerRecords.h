#pragma once

// The player's state as it travels; the save keeps the same records. Times are Unix seconds, dates like 20270301.
// Field names stand in players' files and on the wire: never change one.

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

struct HeartTabData {
    int heart = 0;
    int64_t heartRT = 0; ///< From when the next heart is counted.
    int64_t exp = 0;     ///< Stages played.
    int64_t offExp = 0;

    bool operator==(const HeartTabData&) const = default;

    DESCRIBED(HeartTabData);
};

struct GoldTabData {
    int64_t gold = 0;
    int64_t paidGold = 0; ///< The part of `gold` that was bought.
    int64_t paidGoldSum = 0;
    int64_t usedGold = 0;

    bool operator==(const GoldTabData&) const = default;

    DESCRIBED(GoldTabData);
};

struct DiaTabData {
    int64_t diamond = 0;
    int64_t paidDia = 0; ///< The part of `diamond` that was bought.
    int64_t paidDiaSum = 0;
    int64_t usedDia = 0;

    bool operator==(const DiaTabData&) const = default;

    DESCRIBED(DiaTabData);
};

struct StarTabData {
    int16_t star = 0;
    int16_t finalStage = 0;    ///< The best cleared normal stage.
    int16_t rewardedStage = 0; ///< The stage of the last chest that was opened.

    bool operator==(const StarTabData&) const = default;

    DESCRIBED(StarTabData);
};

/// The profile.
struct UserTabData {
    int16_t avatar = 0;
    int16_t friendCnt = 0;
    int16_t snsFriendCnt = 0;
    int64_t friendTime = 0;
    int64_t snsFriendRwd = 0;
    int64_t hsRefresh = 0; ///< When the count of sent hearts starts again.
    int16_t hsCnt = 0;     ///< Hearts sent to friends today.
    int64_t freeGacha = 0;
    std::string tutorials;
    int64_t firstPay = 0;
    int64_t firstDown = 0;
    int16_t consDefStage = 0; ///< The stage that was lost `consDefeats` times in a row.
    int16_t consDefeats = 0;
    int64_t pushAgreed = 0;
    int64_t npushAgreed = 0;
    int64_t created = 0;
    std::string pid; ///< The id that other players see.
    std::string name;
    int16_t nameCnt = 0;

    DESCRIBED(UserTabData);
};

struct ItemApiData {
    int itemId = 0;
    int64_t quantity = 0;
    int64_t expire = 0; ///< 0 or less: never.
    int64_t created = 0;

    bool operator==(const ItemApiData&) const = default;

    DESCRIBED(ItemApiData);
};

struct ItemTabData {
    std::vector<ItemApiData> items;

    DESCRIBED(ItemTabData);
};

struct CollectApiData {
    int16_t groupId = 0;
    int16_t goodsId = 0;
    std::string collect;

    bool operator==(const CollectApiData&) const = default;

    DESCRIBED(CollectApiData);
};

struct CollectTabData {
    std::vector<CollectApiData> collects;
    std::vector<int16_t> rewarded;

    DESCRIBED(CollectTabData);
};

struct PurchaseApiData {
    int productId = 0;
    int date = 0; ///< The limit period that `count` is for.
    int16_t count = 0;
    int64_t available = 0; ///< The end of the cool-down.
    bool isCash = false;

    DESCRIBED(PurchaseApiData);
};

struct ShopTabData {
    std::vector<PurchaseApiData> purchases;

    DESCRIBED(ShopTabData);
};

struct QuestApiData {
    int16_t done = 0;
    int16_t rewarded = 0;
    int questId = 0;
    int count = 0;
    int64_t time = 0;

    bool operator==(const QuestApiData&) const = default;

    DESCRIBED(QuestApiData);
};

struct QuestTabData {
    int64_t expire = 0;
    std::vector<QuestApiData> quests;

    DESCRIBED(QuestTabData);
};

/// The progress in one timed event.
struct EventApiData {
    std::string name;
    int64_t eventId = 0;
    int last = 0;
    int64_t time = 0;
    std::vector<std::vector<int64_t>> data;

    DESCRIBED(EventApiData);
};

struct EventTabData {
    std::vector<EventApiData> events;

    DESCRIBED(EventTabData);
};

struct AdrewardApiData {
    int16_t type = 1;
    int16_t count = 0;

    bool operator==(const AdrewardApiData&) const = default;

    DESCRIBED(AdrewardApiData);
};

struct AdrewardTabData {
    int64_t expire = 0;
    std::vector<AdrewardApiData> adrewards;

    DESCRIBED(AdrewardTabData);
};

/// The rewards taken on a pass: the free track, then the paid one. What is absent says nothing about that track.
using PassTracks = std::optional<std::vector<std::optional<std::vector<int>>>>;

struct AttendTabData {
    int attendCnt = 0;
    int sAttendCnt = 0;
    int lastAttend = 0;
    int lastRewardIndex = 0;
    int lastRewardDate = 0;
    int64_t lastTime = 0; ///< Of the last play.
    int16_t shipCnt = 0;
    int shipExpire = 0;
    PassTracks battlePass;

    DESCRIBED(AttendTabData);
};

struct PlayPassTabData {
    uint16_t trycnt = 0;
    int season = 0;
    int lastRewardDate = 0;
    PassTracks playPass;

    DESCRIBED(PlayPassTabData);
};

struct ChallengeTapData {
    int16_t finalStage = 0;
    int trophy = 0;
    int64_t season = 0;

    bool operator==(const ChallengeTapData&) const = default;

    DESCRIBED(ChallengeTapData);
};

struct BuildingData {
    int64_t id = 0;
    int type = 0;
    int lv = 0; ///< 0: it was removed.
    int p = 0;
    int d = 0;
    int64_t e = 0;

    bool operator==(const BuildingData&) const = default;

    DESCRIBED(BuildingData);
};

struct BuildingTabData {
    std::vector<BuildingData> buildings;

    bool operator==(const BuildingTabData&) const = default;

    DESCRIBED(BuildingTabData);
};

/// A resident.
struct PimData {
    int64_t id = 0;
    int type = 0;
    int c = 0;
    int s = 0;
    int16_t p = 0;
    int64_t e = 0;
    int64_t d = 0;

    bool operator==(const PimData&) const = default;

    DESCRIBED(PimData);
};

struct PimTabData {
    std::vector<PimData> pims;

    bool operator==(const PimTabData&) const = default;

    DESCRIBED(PimTabData);
};

struct StageClearData {
    int16_t id = 0;
    int16_t grade = 0;

    bool operator==(const StageClearData&) const = default;

    DESCRIBED(StageClearData);
};

struct StageClearTabData {
    std::vector<StageClearData> stages;

    bool operator==(const StageClearTabData&) const = default;

    DESCRIBED(StageClearTabData);
};

struct BeginnerPackageTabData {
    int16_t isLobbyShow = 0;
    int64_t start = 0;

    bool operator==(const BeginnerPackageTabData&) const = default;

    DESCRIBED(BeginnerPackageTabData);
};

// What the server hands out, and the save only keeps.

/// An announced event.
struct EventMasterData {
    std::string name;
    int16_t widget = 0;
    int param1 = 0;
    int param2 = 0;
    int64_t id = 0;
    int64_t begin = 0;
    int64_t end = 0;
    std::vector<int> rewardItem;
    std::vector<int> rewardQuantity;

    DESCRIBED(EventMasterData);
};

struct BannerData {
    std::string name;
    int16_t priority = 0;
    int16_t action = 0;
    int64_t id = 0;
    int64_t begin = 0;
    int64_t end = 0;
    std::string bannerKr;
    std::string bannerJp;
    std::string bannerEn;
    std::string linkKr;
    std::string linkJp;
    std::string linkEn;

    DESCRIBED(BannerData);
};

enum class MailType : int16_t { SYSTEM_MAIL = 0, SEND_OPERATION_TOOL = 2, USER_MESSAGE = 3, INVITE_GUILD = 4 };

struct Mail {
    int16_t type = 0; ///< A `MailType`.
    int itemId = 0;
    int quantity = 0;
    int gm = 0;
    int title = 0;
    int64_t paidQty = 0;
    int64_t id = 0;
    int64_t sender = 0;
    int64_t arrived = 0;
    int64_t expire = 0;
    std::string content;

    bool operator==(const Mail&) const = default;

    DESCRIBED(Mail);
};

struct RankData {
    int rank = 0;
    int trophy = 0;
    int avatar = 0;
    std::string name;

    DESCRIBED(RankData);
};

struct ChallengeData {
    int rank = 0;
    int64_t rankingChangeTime = 0;
    std::vector<RankData> ranking;
    std::vector<RankData> myRanking;

    DESCRIBED(ChallengeData);
};

/// A friend, a request or a recommendation.
struct FriendData {
    int16_t lastStage = 0;
    int16_t hardStage = 0;
    int16_t avatar = 0;
    int16_t buddy = 0;
    int16_t buddyLv = 0;
    int64_t friendKey = 0;
    int64_t lastTime = 0;
    int64_t time = 0;
    int64_t sent = 0;     ///< When the player last sent them a heart.
    int64_t received = 0; ///< When their heart came; 0 if none waits.
    int64_t expire = 0;
    std::string name;
    int64_t facebook = 0;     ///< Their id in the social network.
    int64_t departmentId = 0; ///< Their guild; 0 for none.
    int16_t departmentType = 0;

    DESCRIBED(FriendData);
};

// What never leaves the device.

struct RandomShopSellItemData {
    int16_t buyCount = 0;
    int index = 0;

    DESCRIBED(RandomShopSellItemData);
};

/// The stock of one shop building.
struct RandomShopData {
    int64_t id = 0;
    int64_t refreshTime = 0;
    int refreshCount = 0;
    std::vector<RandomShopSellItemData> shopList;

    DESCRIBED(RandomShopData);
};

// Whether the server, which has `table`, need not hear of `play`. These three look at some fields only, and so the
// records have no `==`.
bool SameForUpload(const UserTabData& table, const UserTabData& play);
/// What was bought with money, the server knows already.
bool SameForUpload(const PurchaseApiData& table, const PurchaseApiData& play);
bool SameForUpload(const EventApiData& table, const EventApiData& play);

} // namespace game
