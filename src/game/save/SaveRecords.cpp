/*
 * Names the fields of the save's records for the engine's descriptions, and gives collections
 * their text form and comparison. Records nest: a list may name a field whose type has a list of
 * its own, as `UserCache` does with `attend` and `playPass`. The `time` and `sig` that most
 * records share are listed once, with their base.
 */
#include "game/save/SaveRecords.h"

#include "engine/core/Describe.h"

#include <fmt/ranges.h>

namespace game {

DESCRIBE(GameCacheBase) {
    FIELD(time);
    FIELD(sig);
}

DESCRIBE(AttendanceCache) {
    FIELD(attendCnt);
    FIELD(sAttendCnt);
    FIELD(lastAttend);
    FIELD(lastRewardIndex);
    FIELD(lastRewardDate);
    FIELD(giftItem);
    FIELD(giftCount);
    FIELD(lastTime);
    FIELD(shipCnt);
    FIELD(shipExpire);
    FIELD(free);
    FIELD(paid);
}

DESCRIBE(PlayPassMonth) {
    FIELD(season);
    FIELD(medals);
    FIELD(golden);
    FIELD(free);
    FIELD(paid);
}

DESCRIBE(PlayPassCache) {
    FIELD(trycnt);
    FIELD(season);
    FIELD(lastRewardDate);
    FIELD(free);
    FIELD(paid);
    FIELD(former);
    FIELD(next);
}

DESCRIBE(UserCache) {
    FIELD(user);
    FIELD(attend);
    FIELD(playPass);
    FIELD(tutorialList);
}

// `Lv()` is worked out from `final` whenever it is asked for, so it has no entry: 10012 gives 12,
// and 12 stays 12.
DESCRIBE(StageCache) {
    FIELD(final);
    FIELD(rewardedStage);
    FIELD(challenge);
    FIELD(challengeInfo);
}

DESCRIBE(StageClearDataCache) {
    FIELD(StageClearDatas);
}

DESCRIBE(QuestCache) {
    FIELD(expire);
    FIELD(quests);
}

DESCRIBE(EventCache) {
    FIELD(events);
    FIELD(eventMasterDatas);
    FIELD(bannerDatas);
    FIELD(beginnerPackage);
}

DESCRIBE(CollectData) {
    FIELD(groupId);
    FIELD(goodsId);
    FIELD(collect);
    FIELD(isComplete);
}

DESCRIBE(InventoryCache) {
    FIELD(heart);
    FIELD(gold);
    FIELD(diamond);
    FIELD(pice);
    FIELD(purchases);
    FIELD(collects);
    FIELD(collectRewarded);
    FIELD(items);
}

DESCRIBE(AdrewardChache) {
    FIELD(expire);
    FIELD(adrewards);
}

DESCRIBE(WorldCache) {
    FIELD(buildings);
    FIELD(pims);
}

// The quests and advertisement rewards are kept in the same record types as the present ones, so a
// field added to those types is kept for the former period too.
DESCRIBE(FormerPeriodsCache) {
    FIELD(quests);
    FIELD(adrewards);
    FIELD(challenge);
    FIELD(purchases);
    FIELD(rewardDate);
    FIELD(shipCnt);
    FIELD(shipExpire);
    FIELD(quilt);
    FIELD(items);
    FIELD(itemBeginnings);
}

DESCRIBE(PlayGameInfoCache) {
    FIELD(lastGamePlayTime);
    FIELD(selectGoodsGroupIndex);
    FIELD(loginTimeZone);
    FIELD(timeZone);
    FIELD(timeGap);
    FIELD(timeZoneTime);
    FIELD(timeZoneDay);
}

DESCRIBE(MailCache) {
    FIELD(mails);
}

DESCRIBE(FriendCache) {
    FIELD(friends);
    FIELD(requests);
    FIELD(receives);
}

DESCRIBE(FriendRecommendCache) {
    FIELD(recommends);
}

DESCRIBE(RandomShopCaching) {
    FIELD(randomShops);
}

DESCRIBE(AdCoolTimeCaching) {
    FIELD(coolTimes);
}

// The pieces are bytes that fmt writes as numbers, so 1, 0, 2 becomes "102". Each must stay below
// 10, since nothing separates them. With no pieces the text is empty.
std::string CollectData::Text() const {
    return isComplete ? "c" : fmt::format("{}", fmt::join(collect, ""));
}

// Comparing the texts makes two complete collections equal whatever pieces they still list, while
// a complete one never equals one written in digits.
bool CollectData::Equals(const CollectData& other) const {
    return groupId == other.groupId && goodsId == other.goodsId && Text() == other.Text();
}

} // namespace game
