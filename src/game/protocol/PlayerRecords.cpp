/*
 * Gives the player's records the field lists by which they travel and are saved, and decides
 * whether a changed profile, purchase or event is worth an upload. A record that others hold in a
 * vector is described before its holder, as `ItemApiData` before `ItemTabData`. The comparisons at
 * the end pick their fields by hand and do not follow these lists, so a field added to a list does
 * not by itself make a record count as changed.
 */
#include "game/protocol/PlayerRecords.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(HeartTabData) {
    FIELD(heart);
    FIELD(heartRT);
    FIELD(exp);
    FIELD(offExp);
}

DESCRIBE(GoldTabData) {
    FIELD(gold);
    FIELD(paidGold);
    FIELD(paidGoldSum);
    FIELD(usedGold);
}

DESCRIBE(DiaTabData) {
    FIELD(diamond);
    FIELD(paidDia);
    FIELD(paidDiaSum);
    FIELD(usedDia);
}

DESCRIBE(StarTabData) {
    FIELD(star);
    FIELD(finalStage);
    FIELD(rewardedStage);
}

DESCRIBE(UserTabData) {
    FIELD(avatar);
    FIELD(friendCnt);
    FIELD(snsFriendCnt);
    FIELD(friendTime);
    FIELD(snsFriendRwd);
    FIELD(hsRefresh);
    FIELD(hsCnt);
    FIELD(freeGacha);
    FIELD(tutorials);
    FIELD(firstPay);
    FIELD(firstDown);
    FIELD(consDefStage);
    FIELD(consDefeats);
    FIELD(pushAgreed);
    FIELD(npushAgreed);
    FIELD(created);
    FIELD(pid);
    FIELD(name);
    FIELD(nameCnt);
}

// In `expire`, 0 or less stands for never. `Mail` has another convention for bought goods, so the
// value cannot be carried over from one record to the other unchecked.
DESCRIBE(ItemApiData) {
    FIELD(itemId);
    FIELD(quantity);
    FIELD(expire);
    FIELD(created);
}

DESCRIBE(ItemTabData) {
    FIELD(items);
}

DESCRIBE(CollectApiData) {
    FIELD(groupId);
    FIELD(goodsId);
    FIELD(collect);
}

DESCRIBE(CollectTabData) {
    FIELD(collects);
    FIELD(rewarded);
}

DESCRIBE(PurchaseApiData) {
    FIELD(productId);
    FIELD(date);
    FIELD(count);
    FIELD(available);
    FIELD(isCash);
}

DESCRIBE(ShopTabData) {
    FIELD(purchases);
}

DESCRIBE(QuestApiData) {
    FIELD(done);
    FIELD(rewarded);
    FIELD(questId);
    FIELD(count);
    FIELD(time);
}

DESCRIBE(QuestTabData) {
    FIELD(expire);
    FIELD(quests);
}

DESCRIBE(EventApiData) {
    FIELD(name);
    FIELD(eventId);
    FIELD(last);
    FIELD(time);
    FIELD(data);
}

DESCRIBE(EventTabData) {
    FIELD(events);
}

// A fresh record has `type` 1 rather than 0, so a default-built entry already belongs to a type.
DESCRIBE(AdrewardApiData) {
    FIELD(type);
    FIELD(count);
}

DESCRIBE(AdrewardTabData) {
    FIELD(expire);
    FIELD(adrewards);
}

DESCRIBE(AttendTabData) {
    FIELD(attendCnt);
    FIELD(sAttendCnt);
    FIELD(lastAttend);
    FIELD(lastRewardIndex);
    FIELD(lastRewardDate);
    FIELD(lastTime);
    FIELD(shipCnt);
    FIELD(shipExpire);
    // Absent and empty differ at both levels. With {{1, 2}, absent}, rewards 1 and 2 of the free
    // track are taken and the paid track is left open; with {{1, 2}, {}}, it is known that nothing
    // was taken on the paid one.
    FIELD(battlePass);
}

DESCRIBE(PlayPassTabData) {
    FIELD(trycnt);
    FIELD(season);
    FIELD(lastRewardDate);
    FIELD(playPass);
}

DESCRIBE(ChallengeTapData) {
    FIELD(finalStage);
    FIELD(trophy);
    FIELD(season);
}

DESCRIBE(BuildingData) {
    FIELD(id);
    FIELD(type);
    FIELD(lv);
    FIELD(p);
    FIELD(d);
    FIELD(e);
}

DESCRIBE(BuildingTabData) {
    FIELD(buildings);
}

DESCRIBE(PimData) {
    FIELD(id);
    FIELD(type);
    FIELD(c);
    FIELD(s);
    FIELD(p);
    FIELD(e);
    FIELD(d);
}

DESCRIBE(PimTabData) {
    FIELD(pims);
}

DESCRIBE(StageClearData) {
    FIELD(id);
    FIELD(grade);
}

DESCRIBE(StageClearTabData) {
    FIELD(stages);
}

DESCRIBE(BeginnerPackageTabData) {
    FIELD(isLobbyShow);
    FIELD(start);
}

DESCRIBE(EventMasterData) {
    FIELD(name);
    FIELD(widget);
    FIELD(param1);
    FIELD(param2);
    FIELD(id);
    FIELD(begin);
    FIELD(end);
    FIELD(rewardItem);
    FIELD(rewardQuantity);
}

// The order of showing comes from `priority`, not from `id`: of two banners with priorities 1 and
// 5, the one with 1 stands first whatever their ids are.
DESCRIBE(BannerData) {
    FIELD(name);
    FIELD(priority).Means("the lowest stands first");
    FIELD(action).Means(
        "a tap opens its link: 0 in the game, 1 in a browser; 2 a screen of Shortcuts.h, such as STAGE; "
        "3 the page linkKr in a browser");
    FIELD(id).Means("not used: the index counts");
    FIELD(begin).Means("Unix seconds");
    FIELD(end).Means("Unix seconds");
    FIELD(bannerKr);
    FIELD(bannerJp);
    FIELD(bannerEn).Means("picture in server/pictures, for all other languages");
    FIELD(linkKr);
    FIELD(linkJp);
    FIELD(linkEn);
}

DESCRIBE(Mail) {
    FIELD(type);
    FIELD(itemId);
    FIELD(quantity);
    FIELD(gm);
    FIELD(title);
    FIELD(paidQty);
    FIELD(id);
    FIELD(sender);
    FIELD(arrived);
    // Holds `kMailNeverExpires` for bought goods. That number, 253402300799, is far beyond 32
    // bits, so the field has to stay 64 bits wide.
    FIELD(expire);
    FIELD(content);
}

DESCRIBE(RankData) {
    FIELD(rank);
    FIELD(trophy);
    FIELD(avatar);
    FIELD(name);
}

DESCRIBE(ChallengeData) {
    FIELD(rank);
    FIELD(rankingChangeTime);
    FIELD(ranking);
    FIELD(myRanking);
}

DESCRIBE(FriendData) {
    FIELD(lastStage);
    FIELD(hardStage);
    FIELD(avatar);
    FIELD(buddy);
    FIELD(buddyLv);
    FIELD(friendKey);
    FIELD(lastTime);
    FIELD(time);
    FIELD(sent);
    FIELD(received);
    FIELD(expire);
    FIELD(name);
    FIELD(facebook);
    FIELD(departmentId);
    FIELD(departmentType);
}

DESCRIBE(RandomShopSellItemData) {
    FIELD(buyCount);
    FIELD(index);
}

DESCRIBE(RandomShopData) {
    FIELD(id);
    FIELD(refreshTime);
    FIELD(refreshCount);
    FIELD(shopList);
}

// Fields outside the tuple, such as `name` or `consDefeats`, do not count: if `consDefeats` goes
// from 1 to 2 and nothing else changes, the result is still true. A new field that must reach the
// server on its own has to be added here.
bool SameForUpload(const UserTabData& table, const UserTabData& play) {
    // The argument is taken by reference because `std::tie` returns references into it; taken by
    // value, they would dangle once the lambda returns.
    const auto compared = [](const UserTabData& user) {
        return std::tie(user.avatar, user.freeGacha, user.firstDown, user.pushAgreed, user.npushAgreed, user.tutorials);
    };
    return compared(table) == compared(play);
}

bool SameForUpload(const PurchaseApiData& table, const PurchaseApiData& play) {
    const auto compared = [](const PurchaseApiData& purchase) {
        return std::tie(purchase.productId, purchase.date, purchase.count, purchase.available);
    };
    // Only the flag of `play` is asked, and it settles the answer before any field is compared.
    // With a count of 1 in `table` and 2 in `play`, the result is true for a cash purchase and
    // false for another. A difference in `isCash` alone, with `play` not cash, also gives true.
    return play.isCash || compared(table) == compared(play);
}

bool SameForUpload(const EventApiData& table, const EventApiData& play) {
    const auto compared = [](const EventApiData& event) {
        // `name` is left out, so a renamed event with the same progress counts as the same. `data`
        // is compared in depth and in order: {{1, 2}} and {{2, 1}} differ.
        return std::tie(event.eventId, event.last, event.time, event.data);
    };
    return compared(table) == compared(play);
}

} // namespace game
