/*
 * Compares what was sold or published before with what is there now, and answers lines of text
 * about the rows that differ. Goods and coupons come as parsed rows of two catalogues and are
 * matched by index. Other tables are read as CSV text, of which the first two cells of a line
 * count. The comparison runs from the old rows to the new ones, so an added row isn't mentioned,
 * and an empty answer means that no difference was found.
 */
#include "server/ChangedGoods.h"

#include "engine/core/Text.h"
#include "engine/text/Decode.h"
#include "game/tables/csv/CsvText.h"
#include "server/CodeWord.h"

#include <fmt/ranges.h>

namespace server {
namespace {

// All but looks, prices and limits. A purchase must name the store's product, too.
auto GoodsOf(const ItemTable& item) {
    return std::tuple(item.invenType, item.baseId, item.limitType, item.limitTime, item.package);
}
auto GoodsOf(const PackageTable& package) {
    return std::tuple(package.content, package.count);
}
auto GoodsOf(const ShopTable& offer) {
    return std::tuple(offer.itemId, offer.itemCount, offer.bonus, offer.moneyType, offer.productId_g);
}

// The row's type picks the `GoodsOf` that says what matters. If the `itemCount` of offer 5 goes
// from 10 to 20, this adds "shop.csv: row 5 gives something else."
template <class Row>
void Compare(std::string_view file, const std::vector<Row>& before, const std::vector<Row>& after,
             std::vector<std::string>& changes) {
    for (const Row& row : before) {
        const Row* next = FindRow(after, row.index);
        if (!next) changes.push_back(fmt::format("{}: row {} is gone.", file, row.index));
        else if (GoodsOf(*next) != GoodsOf(row))
            changes.push_back(fmt::format("{}: row {} gives something else.", file, row.index));
    }
}

/// The second cell of each row, by its index.
std::map<int, std::string> RowsOf(const std::string& bytes) {
    const std::string table = DecodeText(bytes).utf8;
    std::map<int, std::string> rows;
    std::vector<std::string_view> cells;
    std::string buffer;
    for (LineCutter lines(table, TableSource::Package); !lines.AtEnd();) {
        CsvReadHelper::GetColumn(lines.Next(), cells);
        const std::optional<int> index = ParseNumber<int>(CsvReadHelper::CleanCell(cells.front(), buffer));
        // A line whose first cell isn't a number, such as a heading, gets no entry. Where an index
        // comes twice, `emplace` keeps the first.
        if (index) rows.emplace(*index, cells.size() > 1 ? CsvReadHelper::CleanCell(cells[1], buffer) : "");
    }
    return rows;
}

} // namespace

std::vector<std::string> ChangedGoods(const Catalogue& before, const Catalogue& after) {
    std::vector<std::string> changes;
    Compare("item.csv", before.items, after.items, changes);
    Compare("package.csv", before.packages, after.packages, changes);
    Compare("shop.csv", before.shop, after.shop, changes);
    return changes;
}

std::vector<std::string> RenamedCoupons(const Catalogue& before, const Catalogue& after) {
    std::vector<std::string> renamed;
    for (const Coupon& coupon : before.coupons) {
        const Coupon* next = FindRow(after.coupons, coupon.index);
        // Both codes go through `CodeWord`, so a change from "Gift 1" to "GIFT1" is no new code. A
        // coupon that is gone isn't told here, but by `MissingRows`.
        if (next && CodeWord(next->code) != CodeWord(coupon.code))
            renamed.push_back(fmt::format("{}: {} was {}", coupon.index, next->code, coupon.code));
    }
    return renamed;
}

std::vector<std::string> MissingRows(std::span<const std::string_view> files, const std::vector<Path>& before,
                                     const Path& after) {
    static constexpr std::array<std::string_view, 3> kGoods{"tables/item.csv", "tables/package.csv", "tables/shop.csv"};
    std::vector<std::string> missing;
    for (const std::string_view file : files) {
        if (!file.ends_with(".csv") || std::ranges::count(kGoods, file) > 0) continue;
        const Result<std::string> old = ReadContent(before, file);
        const Result<std::string> next = ReadFile(after / file);
        // Without the old file nothing can be missing, and without a new one nothing takes the old
        // one's place.
        if (!old || !next) continue;
        const std::map<int, std::string> left = RowsOf(*next);
        std::vector<std::string> rows;
        // The map hands out its rows by rising index. If a table had 1, 2 and 3 and now has 1 and
        // 3, just 2 is named.
        for (const auto& [index, name] : RowsOf(*old)) {
            if (left.contains(index)) continue;
            // Elsewhere a second cell says little.
            rows.push_back(file.starts_with("server/") ? fmt::format("{} {}", index, name) : std::to_string(index));
        }
        if (!rows.empty()) missing.push_back(fmt::format("{}: {}", file, fmt::join(rows, ", ")));
    }
    return missing;
}

} // namespace server
