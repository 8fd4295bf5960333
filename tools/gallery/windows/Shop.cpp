/*
 * Prepares the shop windows, each with enough made-up state to look a certain way, and lists them
 * in kSamples as rows of window name, variant, back key behaviour and opening function. The small
 * functions above the table write what a window needs into the save or look up a table row, then
 * open the window with it. The shop tabs share one function and differ only in the tab and in the
 * offers that count as bought.
 */
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/shop/UIShopBuyPopup.h"
#include "game/shop/UIWindowShop.h"
#include "game/shop/gacha/UIGachaProbabilityPopup.h"
#include "game/shop/packages/UIPackageItemExplainPopup.h"
#include "game/shop/packages/UIWindowShopAdRemove.h"
#include "game/shop/packages/UIWindowShopBeginnerPackage.h"
#include "game/stage/shops/UIWindowStageItemShop.h"
#include "game/stage/shops/UIWindowStageReadyShop.h"
#include "game/stage/spare/UIWindowLackPiece.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UICommonGoodsPopup.h"

namespace gallery {
namespace {

using namespace game;
using enum ShopTabTalbeType;

// Offer 201 serves twice: as a bought offer on the gold tab and as the free offer in the buy
// popup.
constexpr int kPocketMoney = 201;
constexpr int kGoldForAd = 202;
// An id of ShopTable, while kToyBox below is a package index for the explaining popup, so the two
// can't be exchanged.
constexpr int kToyBoxOffer = 502;
constexpr int kToyBox = 5002;
constexpr int kGoldenPass = 2004;
constexpr int kRainbow = 1003;
constexpr int kPocketBomb = 1012;

void OpenShop(ShopTabTalbeType tab, std::initializer_list<int> justBought = {}) {
    CachingManager& save = *CachingManager::Instance();
    // Purchases are emptied before the new ones are added, so the tab shows only justBought
    // whatever the save held. The gold tab ends with 201 and 202, the other tabs with none.
    save.GameCache().inventoryCache.purchases = {};
    for (const int offer : justBought) save.LimitCountAdd(offer, TimeManager::DeviceTime(), Paid::No);
    Open<UIWindowShop>({tab});
}

void OpenBuyPopup(int offer, int64_t goodsEnd = 0) {
    // An offer without an end passes 0; only the pass gives one, 50 past the current time.
    Open<UIShopBuyPopup>({.offer = TableStore::GetNullableData<ShopTable>(offer), .goodsEnd = goodsEnd});
}

void OpenOdds() {
    Open<UIGachaProbabilityPopup>()->SetGachaList(CostumeDraw::Odds(), UIGachaProbabilityPopup::Counts::Hidden);
}

template <class Shop> void OpenHelperShop(int helper) {
    // The row is dereferenced at once, so helper must be an id that ItemTable holds, such as 1003
    // or 1012.
    Open<Shop>()->Init(*TableStore::GetNullableData<ItemTable>(helper), {});
}

void OpenGoodsPopup() {
    // The array lives only as long as this function runs.
    const UICommonGoodsPopup::Amount price[] = {{GoodsType::Gold, 2500}, {GoodsType::Star, 15}};
    UICommonGoodsPopup::Open(TextId::MoveTitle, "Shall Bram carry it over?", price, {});
}

// clang-format off
const WindowSamples kSamples("Shop", {
    {"UIWindowShop", "packs", BackKey::Closes, [] { OpenShop(Package); }},
    {"UIWindowShop", "diamonds", BackKey::Closes, [] { OpenShop(Diamond); }},
    {"UIWindowShop", "hearts", BackKey::Closes, [] { OpenShop(Heart); }},
    {"UIWindowShop", "gold, sold out and pausing", BackKey::Closes, [] { OpenShop(Gold, {kPocketMoney, kGoldForAd}); }},
    {"UIWindowShop", "costumes", BackKey::Closes, [] { OpenShop(Costume); }},
    {"UIShopBuyPopup", "a package", BackKey::Closes, [] { OpenBuyPopup(kToyBoxOffer); }},
    {"UIShopBuyPopup", "free", BackKey::Closes, [] { OpenBuyPopup(kPocketMoney); }},
    {"UIShopBuyPopup", "a pass", BackKey::Closes, [] { OpenBuyPopup(kGoldenPass, TimeManager::Now() + 50); }},
    {"UIPackageItemExplainPopup", "", BackKey::Closes, [] { Open<UIPackageItemExplainPopup>()->SetPackageIndex(kToyBox); }},
    {"UIGachaProbabilityPopup", "", BackKey::Closes, OpenOdds},
    {"UIWindowShopBeginnerPackage", "", BackKey::Closes, [] { Open<UIWindowShopBeginnerPackage>(); }},
    {"UIWindowShopAdRemove", "", BackKey::Closes, [] { Open<UIWindowShopAdRemove>(); }},
    {"UIWindowStageReadyShop", "", BackKey::Closes, [] { OpenHelperShop<UIWindowStageReadyShop>(kRainbow); }},
    {"UIWindowStageItemShop", "", BackKey::Closes, [] { OpenHelperShop<UIWindowStageItemShop>(kPocketBomb); }},
    {"UIWindowLackPiece", "", BackKey::Closes, [] { Open<UIWindowLackPiece>(); }},
    {"UICommonGoodsPopup", "", BackKey::Closes, OpenGoodsPopup},
});
// clang-format on

} // namespace
} // namespace gallery
