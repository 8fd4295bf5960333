#pragma once

// The parts of the save. The names of the fields stand in players' files: never change one.
// Times are Unix seconds, and dates are written like 20270301. docs/add-a-saved-record.md tells how to add to them.

#include "engine/core/OrderedMap.h"
#include "game/frame/Game.h"
#include "game/protocol/PlayerRecords.h"

namespace game {

struct GameCacheBase {
    int64_t time = 0; ///< Only the list of recommended friends is stamped.
    std::string sig;

    DESCRIBED(GameCacheBase);
};

struct AttendanceCache : GameCacheBase {
    int attendCnt = 0;
    int sAttendCnt = 0;
    int lastAttend = 0; ///< The date after the last day that was counted.
    int lastRewardIndex = 0;
    int lastRewardDate = 0;
    int giftItem = 0; ///< The gift for coming back, until it has been shown.
    int giftCount = 0;
    int64_t lastTime = 0; ///< Of the last change to the save. It never goes back.
    int16_t shipCnt = 0;
    int shipExpire = 0;
    std::vector<int> free;
    std::vector<int> paid;

    DESCRIBED(AttendanceCache, GameCacheBase);
};

/// What a player has of a month's pass.
struct PlayPassMonth {
    int season = 0; ///< 202703
    int64_t medals = 0;
    int64_t golden = 0; ///< 1 if the golden side was bought.
    std::vector<int> free;
    std::vector<int> paid;

    DESCRIBED(PlayPassMonth);
};

struct PlayPassCache : GameCacheBase {
    uint16_t trycnt = 0; ///< Stages begun since the last new one was cleared.
    int season = 0;      ///< 202703
    int lastRewardDate = 0;
    std::vector<int> free; ///< The rewards that were taken on each track.
    std::vector<int> paid;
    PlayPassMonth former; ///< It goes on if a clock that ran ahead has ended it.
    PlayPassMonth next;   ///< Without a session: the month by the device's clock, and the medals that came in it.

    DESCRIBED(PlayPassCache, GameCacheBase);
};

struct UserCache : GameCacheBase {
    UserTabData user;
    AttendanceCache attend;
    PlayPassCache playPass;
    std::vector<int> tutorialList; ///< `user.tutorials` as numbers; empty until somebody has asked.

    DESCRIBED(UserCache, GameCacheBase);
};

struct StageCache : GameCacheBase {
    int16_t final = 0;         ///< The index of the best cleared normal stage; 0 for none.
    int16_t rewardedStage = 0; ///< The stage of the last chest that was opened.
    ChallengeTapData challenge;
    ChallengeData challengeInfo;

    /// `final` as the number that players see.
    int Lv() const { return final < 10000 ? final : final - 10000; }

    DESCRIBED(StageCache, GameCacheBase);
};

struct StageClearDataCache : GameCacheBase {
    OrderedMap<int16_t, StageClearData> StageClearDatas;

    DESCRIBED(StageClearDataCache, GameCacheBase);
};

struct QuestCache : GameCacheBase {
    int64_t expire = 0;
    OrderedMap<int, QuestApiData> quests;

    DESCRIBED(QuestCache, GameCacheBase);
};

struct EventCache : GameCacheBase {
    OrderedMap<int64_t, EventApiData> events;
    std::vector<EventMasterData> eventMasterDatas; ///< These and the banners come with each login.
    std::vector<BannerData> bannerDatas;
    BeginnerPackageTabData beginnerPackage;

    DESCRIBED(EventCache, GameCacheBase);
};

struct CollectData {
    int16_t groupId = 0;
    int16_t goodsId = 0;
    std::vector<uint8_t> collect; ///< A digit for each piece.
    bool isComplete = false;

    /// As it travels: "c" when it is complete, and else its digits in a row.
    std::string Text() const;
    bool Equals(const CollectData& other) const;

    DESCRIBED(CollectData);
};

struct InventoryCache : GameCacheBase {
    HeartTabData heart;
    GoldTabData gold;
    DiaTabData diamond;
    StarTabData pice;                           ///< The stars, and for the server a copy of the stage progress.
    OrderedMap<int, PurchaseApiData> purchases; ///< By shop row.
    OrderedMap<int, CollectData> collects;      ///< By group.
    std::vector<int> collectRewarded;
    OrderedMap<int, ItemApiData> items; ///< By the `baseId` of the item's row.

    DESCRIBED(InventoryCache, GameCacheBase);
};

struct AdrewardChache : GameCacheBase {
    int64_t expire = 0; ///< The end of the day that was counted.
    OrderedMap<int, AdrewardApiData> adrewards;

    DESCRIBED(AdrewardChache, GameCacheBase);
};

struct WorldCache : GameCacheBase {
    OrderedMap<int64_t, BuildingData> buildings; ///< A removed one stays at level 0 until the server has heard of it.
    OrderedMap<int64_t, PimData> pims;

    DESCRIBED(WorldCache, GameCacheBase);
};

// The server never gets the rest.

/// What the present day, week or paid time has followed. It goes on if only a wrong clock had ended it.
struct FormerPeriodsCache : GameCacheBase {
    QuestCache quests;
    AdrewardChache adrewards;
    ChallengeTapData challenge;
    OrderedMap<int, PurchaseApiData> purchases; ///< By shop row.
    int rewardDate = 0;
    int16_t shipCnt = 0;
    int shipExpire = 0;
    EventApiData quilt;                 ///< Of the event `BINGO`, which has one for each day.
    OrderedMap<int, ItemApiData> items; ///< Timed ones, by the `baseId` of the item's row.
    /// When the time of those began that a clock ahead had granted, by their `created`.
    OrderedMap<int64_t, int64_t> itemBeginnings;

    DESCRIBED(FormerPeriodsCache, GameCacheBase);
};

struct PlayGameInfoCache : GameCacheBase {
    int64_t lastGamePlayTime = 0; ///< Of the visit before the present one.
    int selectGoodsGroupIndex = 0;
    std::string loginTimeZone; ///< The zone that the server knows.
    std::string timeZone;      ///< The zone in use.
    int64_t timeGap = 0;       ///< Seconds east of UTC.
    int64_t timeZoneTime = 0;  ///< When it was last changed,
    int timeZoneDay = 0;       ///< and the date after the day that it then was.

    DESCRIBED(PlayGameInfoCache, GameCacheBase);
};

struct MailCache : GameCacheBase {
    std::vector<Mail> mails;

    DESCRIBED(MailCache, GameCacheBase);
};

struct FriendCache : GameCacheBase {
    std::vector<FriendData> friends;
    std::vector<FriendData> requests; ///< Sent by the player.
    std::vector<FriendData> receives;

    DESCRIBED(FriendCache, GameCacheBase);
};

struct FriendRecommendCache : GameCacheBase {
    std::vector<FriendData> recommends;

    DESCRIBED(FriendRecommendCache, GameCacheBase);
};

struct RandomShopCaching : GameCacheBase {
    OrderedMap<int64_t, RandomShopData> randomShops; ///< By building id.

    DESCRIBED(RandomShopCaching, GameCacheBase);
};

struct AdCoolTimeCaching : GameCacheBase {
    OrderedMap<int16_t, int64_t> coolTimes; ///< Until when each kind of advertisement rests.

    DESCRIBED(AdCoolTimeCaching, GameCacheBase);
};

} // namespace game
