/*
 * Checks the shop's offers one by one, and then looks for ways to make goods out of nothing by
 * trading in circles. Offers, buildings and costume draws are all turned into trades, each with
 * one price and what it brings. Free trades are dropped and twins of an item merged before the
 * search, which relies on both. The search then runs once for each item that something can be paid
 * with, and blames a trade that starts a gaining chain.
 */
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/tables/rows/TownRows.h"
#include "inspect/ContentCheck.h"

#include <charconv>
#include <map>
#include <set>

namespace inspect {
namespace {

struct Goods {
    int item = 0;
    double count = 0;
};

/// Something that a player can do with goods alone. Limits and luck are left aside: the best case counts.
struct Trade {
    Goods price;
    std::vector<Goods> gain;
    Row row;
    // The column that takes the blame if a gaining chain begins with this trade.
    std::string_view column;
};

// Offers for cash or an advertisement can't be part of a chain, as they need more than goods. A
// price of 0 doesn't count as a cost either, so CheckOffer asks such an offer for a limit.
bool CostsGoods(const ShopTable& offer) {
    const auto money = static_cast<GoodsType>(offer.moneyType);
    return money != GoodsType::Cash && money != GoodsType::Advertisement && offer.price > 0;
}

template <class Count> std::vector<Goods> Zip(const std::vector<int>& items, const std::vector<Count>& counts) {
    std::vector<Goods> goods;
    // Stops at the shorter list. Lists of unequal length in packages and buildings are reported by
    // CheckPairs.
    for (size_t place = 0; place < std::min(items.size(), counts.size()); ++place)
        goods.push_back({items[place], static_cast<double>(counts[place])});
    return goods;
}

void AddOffers(const Sheets& sheets, std::vector<Trade>& trades) {
    for (const Row& row : sheets.RowsOfType("ShopTable")) {
        const auto& offer = row.As<ShopTable>();
        if (!CostsGoods(offer)) continue;
        std::vector<Goods> gain{{offer.itemId, static_cast<double>(offer.itemCount + offer.bonus)}};
        // What a package holds replaces the package itself, because only its content can be traded
        // on.
        if (const std::optional<Row> package = sheets.Find("PackageTable", offer.itemId))
            gain = Zip(package->As<PackageTable>().content, package->As<PackageTable>().count);
        trades.push_back({{offer.moneyType, static_cast<double>(offer.price)}, gain, row, "price"});
    }
    for (const Row& row : sheets.RowsOfType("RandomShopTable")) {
        const auto& offer = row.As<RandomShopTable>();
        const Goods gain{offer.typeItem, static_cast<double>(offer.valueItem)};
        trades.push_back({{offer.buyType, static_cast<double>(offer.buyValue)}, {gain}, row, "buyValue"});
    }
}

/// Each part of a building's price counts as if it alone had bought it, which errs on the safe side.
void AddBuildings(const Sheets& sheets, std::vector<Trade>& trades) {
    for (const Row& row : sheets.RowsOfType("BuildingTable")) {
        const auto& building = row.As<BuildingTable>();
        // A building that costs 100 of one item and 50 of another, and sells for 60 of the first,
        // becomes two trades: 100 for 60, and 50 of the other for 60. A chain may be blamed that a
        // player couldn't afford, but none is missed.
        for (const Goods& price : Zip(building.buildCostType, building.buildCostValue))
            trades.push_back({price, Zip(building.sellCostType, building.sellValue), row, "sellValue"});
    }
}

/// A draw gives any of its prizes, or the exchange for one that the player has.
void AddCostumeDraw(const Sheets& sheets, std::vector<Trade>& trades) {
    std::map<std::string_view, int> settings;
    std::optional<Row> exchangeRow;
    for (const Sheet& sheet : sheets.All()) {
        if (sheet.Type().name != "ContentsConfiguration") continue;
        for (const Row& row : RowsOf(sheet)) {
            for (const Cell& cell : row.Cells()) {
                if (cell.values.empty()) continue;
                const std::string& value = cell.values.front();
                // from_chars leaves the number as it is when the text is none, so such a setting
                // stays at the 0 that the map gave it.
                std::from_chars(value.data(), value.data() + value.size(), settings[cell.field->name]);
                if (cell.field->name == "verirodExchangeValue") exchangeRow = row;
            }
        }
    }
    const auto goods = [&](std::string_view item, std::string_view count) {
        return Goods{settings[item], static_cast<double>(settings[count])};
    };
    // A draw can be paid for in two ways, with goods or with one ticket, and each way gets its own
    // trade for every prize and for the exchange.
    for (const Goods& price : {goods("verirodGachaType", "verirodGachaValue"), Goods{settings["goldGachaTicket"], 1}}) {
        if (exchangeRow)
            trades.push_back({price, {goods("verirodExchangeType", "verirodExchangeValue")}, *exchangeRow, "value"});
        for (const Row& row : sheets.RowsOfType("RandomShopTable")) {
            const auto& prize = row.As<RandomShopTable>();
            if (prize.shopGroup != settings["costumeRandomshopGroup"]) continue;
            trades.push_back({price, {{prize.typeItem, static_cast<double>(prize.valueItem)}}, row, "valueItem"});
        }
    }
}

std::vector<Trade> AllTrades(const Sheets& sheets) {
    std::vector<Trade> trades;
    AddOffers(sheets, trades);
    AddBuildings(sheets, trades);
    AddCostumeDraw(sheets, trades);
    // This has to come before the search, which divides by the price's count.
    std::erase_if(trades, [](const Trade& trade) { return trade.price.count <= 0; });

    // A hidden twin is owned as the item that it stands for.
    const auto rename = [&](Goods& goods) {
        if (const std::optional<Row> item = sheets.Find("ItemTable", goods.item))
            goods.item = item->As<ItemTable>().baseId;
    };
    for (Trade& trade : trades) {
        rename(trade.price);
        std::ranges::for_each(trade.gain, rename);
    }
    return trades;
}

/// Works out how much of `item` each other item can be turned into, by ever longer chains, until that stops growing.
/// If one of `item` turns out to be worth more than one, the trade that begins that chain is blamed.
void CheckNoGainOf(int item, const std::vector<Trade>& trades) {
    constexpr int kLongestChain = 1000;
    constexpr double kRoundingError = 1e-9;
    // How much of `item` one piece of each other item can become. Those not reached yet read as 0,
    // and `item` itself stays at 1, because a trade that would raise it ends the search.
    std::map<int, double> worth{{item, 1}};
    bool hasGrown = true;
    for (int length = 0; hasGrown && length < kLongestChain; ++length) {
        hasGrown = false;
        for (const Trade& trade : trades) {
            double gained = 0;
            // Say 100 of A buy 10 of B, and 5 of B buy 60 of A. For A, the first pass finds B
            // worth 60 / 5 = 12. In the second pass the first trade gains 10 * 12 = 120, which is
            // more than 100, so it is blamed.
            for (const Goods& goods : trade.gain) gained += worth[goods.item] * goods.count;
            // The small margin keeps a chain that only breaks even from passing for a gain through
            // rounding.
            if (gained <= worth[trade.price.item] * trade.price.count * (1 + kRoundingError)) continue;
            if (trade.price.item == item) {
                return trade.row.Complain(
                    trade.column, fmt::format("a chain of trades that begins here turns {:g} of item {} into {:g}.",
                                              trade.price.count, item, gained));
            }
            // A circle among other items can raise their worth again and again without touching
            // `item`, so the loop would not settle; kLongestChain ends it. Such a circle comes to
            // light when one of its own items is searched for.
            worth[trade.price.item] = gained / trade.price.count;
            hasGrown = true;
        }
    }
}

/// The lobby's shop has advertisements for gold and for hearts, and the window that removes them has none.
bool CanShowItsAd(const ShopTable& offer) {
    const auto tab = static_cast<ShopTabTalbeType>(offer.tab);
    const auto goods = static_cast<GoodsType>(offer.itemId);
    // Relies on the order of the enum: the tabs from StartSkill1 on are the helpers'.
    if (tab == ShopTabTalbeType::None || tab >= ShopTabTalbeType::StartSkill1) return true;
    return tab != ShopTabTalbeType::AdRemove && (goods == GoodsType::Gold || goods == GoodsType::Heart);
}

void CheckOffer(const Sheets& sheets, const Row& row) {
    const auto& offer = row.As<ShopTable>();
    const bool isCash = static_cast<GoodsType>(offer.moneyType) == GoodsType::Cash;
    const bool isLimited = offer.limitType != LimitDayType::None;
    if (isLimited && offer.onSale > 1) row.Complain("onSale", "purchases count against a limit only where this is 1.");
    if (isLimited && offer.limitCount < 1) row.Complain("limitCount", "a limit needs a count of at least 1.");
    // What is left after cash and goods are advertisements and prices below 1, which nothing but a
    // limit holds back.
    if (!isLimited && !isCash && !CostsGoods(offer))
        row.Complain("limitType", "an offer that costs no goods needs a limit, or it could be taken without end.");
    if (isCash && static_cast<ShopTabTalbeType>(offer.tab) >= ShopTabTalbeType::StartSkill1)
        row.Complain("moneyType", "the helpers' shops don't ask the store, and would give this away.");
    if (static_cast<GoodsType>(offer.moneyType) == GoodsType::Advertisement && !CanShowItsAd(offer))
        row.Complain("moneyType", "only the shop's gold and hearts, and the helpers, can be had for an advertisement.");

    const std::optional<Row> item = sheets.Find("ItemTable", offer.itemId);
    const bool isPackage = sheets.Find("PackageTable", offer.itemId).has_value();
    // Three things must agree: the offer's mark, the item's mark and whether the package has a
    // row. An offer whose item has no row is compared by the first and last alone.
    if ((offer.package == 1) != isPackage || (item && (item->As<ItemTable>().package == 1) != isPackage))
        row.Complain("package",
                     "a package has package 1 here and in item.csv, and a row in package.csv; nothing else has.");
}

void CheckDuration(const Row& row) {
    const auto& item = row.As<ItemTable>();
    if (item.limitType == 1 && item.limitTime < 1)
        row.Complain("limitTime", "it would be over at once: limitType 1 needs at least 1 second.");
}

} // namespace

void CheckShop(const Sheets& sheets) {
    std::ranges::for_each(sheets.RowsOfType("ItemTable"), CheckDuration);
    for (const Row& row : sheets.RowsOfType("ShopTable")) CheckOffer(sheets, row);

    const std::vector<Trade> trades = AllTrades(sheets);
    std::set<int> paidWith;
    for (const Trade& trade : trades) paidWith.insert(trade.price.item);
    // A circle of trades pays with each of its items in turn, so starting from the items that are
    // paid with is enough to meet it.
    for (const int item : paidWith) CheckNoGainOf(item, trades);
}

} // namespace inspect
