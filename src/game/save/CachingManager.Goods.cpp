/*
 * Adds, spends and counts goods by item id. Hearts, gold, diamonds and stars have places of their
 * own in the inventory, and other ids go to its item list. AddItem and GetItemCount pick the place
 * with matching switches, so a new kind of goods needs a case in both, or it would be stored in
 * one place and counted in another. Changes are marked with DirtyCaching.
 */
#include "game/save/CachingManager.h"
#include "game/save/Purse.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

// Brings the number into the range of the narrower type before the cast, so that a large count
// stops at the limit instead of wrapping round: 40000 becomes 32767 for int16_t.
template <class Narrow> Narrow Clamped(int64_t number) {
    using Limits = std::numeric_limits<Narrow>;
    return static_cast<Narrow>(std::clamp<int64_t>(number, Limits::min(), Limits::max()));
}

} // namespace

// A negative count takes away. Hearts, diamonds and gold leave by return because their own methods
// tell the quests; with a break the quests would count them twice.
void CachingManager::AddItem(int itemId, int64_t count) {
    if (itemId == 0 || count == 0) return;
    switch (GoodsType{itemId}) {
    case GoodsType::Heart: return AddHeartItem(Clamped<int>(count));
    case GoodsType::Diamond: return AddDiamondCount(count);
    case GoodsType::Gold: return AddGoldCount(count);
    // AddGoodsPieceCount doesn't tell the quests, so this case goes on to the call below the
    // switch.
    case GoodsType::Star: AddGoodsPieceCount(Clamped<int>(count)); break;
    default:
        // Has to come before AddBaseItem. The call may begin a new season, which resets the ticket
        // count, and medals added earlier would be taken for those of the ended month.
        if (itemId == Settings().playpassTicket) KeepMedalsForNewSeason(count);
        AddBaseItem(itemId, count);
        break;
    }
    QuestManager::Instance()->UpdateItemQuest(itemId, count);
}

// Hearts that have come back by now are credited before they are counted. An item that is unknown,
// absent or expired counts as 0.
int64_t CachingManager::GetItemCount(int itemId) {
    switch (GoodsType{itemId}) {
    case GoodsType::Heart: return GetCopyHeartData().heart;
    case GoodsType::Diamond: return GetDiamondCount();
    case GoodsType::Gold: return GetGoldCount();
    case GoodsType::Star: return GetGoodsPieceCount();
    default: break;
    }
    const ItemApiData* item = GetInventoryInfo(itemId);
    return item ? item->quantity : 0;
}

int64_t CachingManager::GetGoldCount() const {
    return mGameCache->inventoryCache.gold.gold;
}

int64_t CachingManager::GetDiamondCount() const {
    return mGameCache->inventoryCache.diamond.diamond;
}

int CachingManager::GetGoodsPieceCount() const {
    return mGameCache->inventoryCache.pice.star;
}

void CachingManager::AddGoldCount(int64_t count, Paid paid) {
    AddTo(mGameCache->inventoryCache.gold, count, paid);
    DirtyCaching();
    QuestManager::Instance()->UpdateItemQuest(static_cast<int>(GoodsType::Gold), count);
}

void CachingManager::AddDiamondCount(int64_t count, Paid paid) {
    AddTo(mGameCache->inventoryCache.diamond, count, paid);
    DirtyCaching();
    QuestManager::Instance()->UpdateItemQuest(static_cast<int>(GoodsType::Diamond), count);
}

void CachingManager::AddGoodsPieceCount(int count) {
    int16_t& stars = mGameCache->inventoryCache.pice.star;
    // The sum is made in 64 bits, so it can't overflow before it is clamped: 32760 stars and 100
    // more stay at 32767.
    stars = Clamped<int16_t>(int64_t{stars} + count);
    DirtyCaching();
}

// Replaces the whole tab, the stage progress in it included, and not just the number of stars.
void CachingManager::SetGoodsPieceItem(const StarTabData& stars) {
    mGameCache->inventoryCache.pice = stars;
    DirtyCaching();
}

GoldTabData CachingManager::GetCopyGoldData() const {
    return mGameCache->inventoryCache.gold;
}

DiaTabData CachingManager::GetCopyDiamondData() const {
    return mGameCache->inventoryCache.diamond;
}

// Only star and finalStage are copied; rewardedStage keeps its default in the copy, whatever the
// save holds.
StarTabData CachingManager::GetCopyStarData() const {
    const StarTabData& stars = mGameCache->inventoryCache.pice;
    return {.star = stars.star, .finalStage = stars.finalStage};
}

// The share of a spending, in percent, that paid gold or diamonds can cover if they go first. With
// 30 paid gold a count of -120 gives 30 * 100 / 120 = 25, rounded down where needed. It reads the
// present balance, so it has to be asked before the spending is made. A count of 0 or more returns
// early, which also keeps zero out of the division.
int CachingManager::GetPersent(int itemId, int64_t count) const {
    if (count >= 0) return 0;
    int64_t paidPart = 0;
    if (GoodsType{itemId} == GoodsType::Gold) paidPart = mGameCache->inventoryCache.gold.paidGold;
    if (GoodsType{itemId} == GoodsType::Diamond) paidPart = mGameCache->inventoryCache.diamond.paidDia;
    return static_cast<int>(std::min(paidPart, -count) * 100 / -count);
}

} // namespace game
