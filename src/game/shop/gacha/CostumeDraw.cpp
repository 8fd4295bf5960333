/*
 * Holds the rules of the costume draw apart from its view: what the next draw costs, whether the
 * pool still has something new, what a drawn costume turns into and which lines the odds show.
 * Results are worked out from the settings, the tables and the save at the time of the call, so
 * nothing is remembered between calls. A draw asks for its price first and hands that same price
 * to Settle once the server has answered.
 */
#include "game/shop/gacha/CostumeDraw.h"

#include "game/protocol/ShopBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/shop/gacha/ShopBuyGacha.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"

namespace game::CostumeDraw {

Price NextPrice() {
    const ContentsConfiguration& settings = Settings();
    if (CachingManager::Instance()->GetItemCount(settings.goldGachaTicket) > 0) return {settings.goldGachaTicket, 1};
    return {settings.verirodGachaType, settings.verirodGachaValue};
}

// A missing group gives false, while a group without prizes gives true, since all_of holds for an
// empty range.
bool OwnsAll() {
    const auto* pool = GameTableManager::Instance()->GetBuildingGachaGroup(Settings().costumeRandomshopGroup);
    const auto isOwned = [](const auto& prize) {
        return CachingManager::Instance()->GetItemCount(prize->typeItem) != 0;
    };
    return pool && std::ranges::all_of(*pool, isOwned);
}

// Ownership has to be looked up before the message is sent, because its handler adds the prize to
// the save and would make a new costume look like a duplicate.
std::optional<RewardItem> Settle(const RSShopBuyGacha& drawn, Price price) {
    RewardItem prize{.itemId = drawn.itemId, .quantity = drawn.quantity};
    if (CachingManager::Instance()->GetItemCount(drawn.itemId) != 0)
        prize = {.replaced = 1, .itemId = Settings().verirodExchangeType, .quantity = Settings().verirodExchangeValue};
    if (!Send(ShopBuyGachaMsg{price.itemId, price.count, prize.itemId, prize.quantity})) return std::nullopt;
    return prize;
}

// Ratings stay raw weights here, so whoever shows them has to divide by their sum. The stable sort
// keeps the pool's order for lines with the same id.
std::vector<WrappingProbabilityData> Odds() {
    const auto* pool = GameTableManager::Instance()->GetBuildingGachaGroup(Settings().costumeRandomshopGroup);
    if (!pool) return {};
    std::vector<WrappingProbabilityData> lines;
    for (const RowRef<RandomShopTable>& prize : *pool) {
        const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(prize->typeItem);
        if (item && item->show != 0) lines.push_back({item->index, prize->valueItem, prize->rating, item->name});
    }
    std::ranges::stable_sort(lines, {}, &WrappingProbabilityData::itemIndex);
    return lines;
}

// The costume's row is found by the item's baseId, not by the item's own id.
std::string_view PictureOf(int itemId) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(itemId);
    if (!item || static_cast<ItemType>(item->invenType) != ItemType::COSTUME) return "";
    const RowRef<VeriRodCostumeTable> costume = TableStore::GetNullableData<VeriRodCostumeTable>(item->baseId);
    return costume ? std::string_view(costume->resourceIcon) : "";
}

} // namespace game::CostumeDraw
