/*
 * Keeps the stock of each shop in the save, by building id. A shelf is drawn at random from the
 * group in the shop's base stats and renewed when its period has run out, which is noticed when
 * somebody asks for it, or at once for payment. Buying marks an offer, which hides it until the
 * next shelf.
 */
#include "game/town/model/BuildingShop.h"

#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

/// A shop's `baseStats`.
struct Shelf {
    // The group of offers to draw from.
    int group = 0;
    // The most offers that the shelf holds.
    int slots = 0;
};

auto& Shelves() {
    return CachingManager::Instance()->GameCache().randomShopCache.randomShops;
}

// Nothing for an unknown building, one that is no shop, or one with fewer than two stats.
std::optional<Shelf> ShelfOf(int64_t buildingId) {
    const BuildingWrappingData* building = WorldManager::Instance()->GetBuilding(buildingId);
    if (!building || building->mainTable()->functionType != BuildingFunctionType::Shop) return std::nullopt;
    const std::span<const int> stats = building->BaseStats();
    return stats.size() < 2 ? std::nullopt : std::optional(Shelf{stats[0], stats[1]});
}

/// Each offer at most once.
std::vector<RandomShopSellItemData> DrawShelf(Shelf shelf) {
    const auto* group = GameTableManager::Instance()->GetBuildingGachaGroup(shelf.group);
    // A copy, since drawn offers are struck from it and the table's own group must stay whole.
    RowList<RandomShopTable> left = group ? *group : RowList<RandomShopTable>();
    std::vector<RandomShopSellItemData> drawn;
    // A group of 3 offers fills only 3 of 5 slots.
    while (!left.empty() && std::ssize(drawn) < shelf.slots) {
        const RowRef<RandomShopTable> offer = DrawByWeight(left, &RandomShopTable::rating);
        drawn.push_back({.index = offer->index});
        std::erase(left, offer);
    }
    return drawn;
}

RandomShopSellItemData* FindOffer(int64_t buildingId, int productId) {
    RandomShopData* stock = Shelves().Find(buildingId);
    if (!stock) return nullptr;
    const auto found = std::ranges::find(stock->shopList, productId, &RandomShopSellItemData::index);
    // A bought offer counts as absent, so each can be bought once per shelf.
    return found == stock->shopList.end() || found->buyCount > 0 ? nullptr : &*found;
}

} // namespace

int64_t GetShopRefreshPeriod() {
    const float seconds =
        static_cast<float>(Settings().refreshBaseTime) * WorldManager::Instance()->GetShopRefreshRatio();
    // At least 1, because the renewal divides by it. A base of 3600 with a ratio of 0.5 gives
    // 1800.
    return std::max<int64_t>(static_cast<int64_t>(seconds), 1);
}

const RandomShopData* GetBuildingShopInfo(int64_t buildingId) {
    if (!ShelfOf(buildingId)) return nullptr;
    const RandomShopData* stock = Shelves().Find(buildingId);
    const int64_t period = GetShopRefreshPeriod();
    if (stock && TimeManager::Instance()->SecondsLeft(stock->refreshTime + period, period) > 0) return stock;
    const RandomShopData* renewed = RefreshRandomShopSellItemList(buildingId, Renewal::InTime);
    CachingManager::Instance()->WriteDirtyCaching();
    return renewed;
}

const RandomShopData* RefreshRandomShopSellItemList(int64_t buildingId, Renewal renewal) {
    const std::optional<Shelf> shelf = ShelfOf(buildingId);
    if (!shelf) return nullptr;
    const int64_t now = TimeManager::Now();
    // Asked before the line below, which creates the missing entry.
    const bool isFirst = !Shelves().contains(buildingId);
    RandomShopData& stock = Shelves()[buildingId];
    stock.id = buildingId;
    // The new list replaces the old one together with its marks of what was bought.
    stock.shopList = DrawShelf(*shelf);
    if (renewal == Renewal::InTime && !isFirst && now >= stock.refreshTime) {
        // The periods keep their beat.
        stock.refreshTime = now - (now - stock.refreshTime) % GetShopRefreshPeriod();
    } else {
        stock.refreshTime = now;
    }
    // Counts paid renewals in a row; one in time sets it back to 0.
    stock.refreshCount = renewal == Renewal::Paid && !isFirst ? stock.refreshCount + 1 : 0;
    CachingManager::Instance()->DirtyCaching();
    return &stock;
}

bool IsOnSale(int64_t buildingId, int productId) {
    return FindOffer(buildingId, productId) != nullptr;
}

// Answers false and counts nothing if the offer is absent or already bought.
bool RandomShopItmeBuyCount(int64_t buildingId, int productId) {
    RandomShopSellItemData* offer = FindOffer(buildingId, productId);
    if (offer) ++offer->buyCount;
    return offer != nullptr;
}

void RemoveShopSellItemRemove(int64_t buildingId) {
    Shelves().Erase(buildingId);
}

} // namespace game
