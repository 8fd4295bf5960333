/*
 * Reads a table's text into rows of one type, with an index from each row's number to its place.
 * `Read` takes the header line first and matches the described fields to columns by name, then
 * fills each row through `Members` and the `Set` overload for the member's type. Cells are views
 * into the text and are copied or parsed before the next line replaces them. The text must be well
 * formed, since `TakeCells` checks no bounds.
 */
#pragma once

// The yardstick for the table reader: code for one row type, as one would write it by hand. It trusts its files.

#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/EffectRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/TextRows.h"
#include "game/tables/rows/WindowRows.h"

#include <algorithm>
#include <charconv>
#include <tuple>
#include <unordered_map>

namespace game::bare {

// In the order of their descriptions.
inline auto Members(TextRow& r) {
    return std::tie(r.index, r.text);
}

// `Read` walks these members and the type's described fields side by side. One that is added,
// dropped or moved on one side alone would put later cells into the wrong members.
inline auto Members(BlockData& r) {
    return std::tie(r.index, r.name, r.baseID, r.refID, r.type, r.sub, r.color, r.layer, r.dirType, r.size, r.score,
                    r.transitionStep, r.moveCheck, r.matchCheck, r.destructCheck, r.proliferationCheck,
                    r.genExplodeCheck, r.selectExplodeCheck, r.specialExplodeCheck, r.skillExplodeCheck,
                    r.alignSortCheck, r.collectCheck, r.penetrateCheck, r.shapeType, r.explodeType, r.explodeRange,
                    r.nearExplodeMatch, r.overlapExplodeMatch, r.matching, r.recipe, r.intervalTurn, r.cloneBlockID,
                    r.cloneBlockCount, r.cloneBlockSort, r.genFX, r.matchFX, r.destroyFX, r.attackFX, r.damageFX,
                    r.explodeFX, r.transitionFX, r.transitionAnimStep, r.icon, r.resource, r.scoreColor, r.poolCount);
}

inline auto Members(NormalStageTable& r) {
    return std::tie(r.index, r.stage, r.limitType, r.limitValue, r.gold, r.heart, r.rewardId, r.rewardCnt, r.bgmSound,
                    r.starScore, r.hintVideoLink, r.verirodId, r.starGold);
}

inline auto Members(StageMapTable& r) {
    return std::tie(r.index, r.mapId, r.difficulty);
}

inline auto Members(ItemTable& r) {
    return std::tie(r.index, r.invenType, r.name, r.desc, r.baseId, r.show, r.limitType, r.limitTime, r.icon,
                    r.iconlist, r.sortTop, r.timeCheck, r.getAll, r.package);
}

inline auto Members(ShopTable& r) {
    return std::tie(r.index, r.tab, r.onSale, r.sort, r.name, r.desc, r.shopIcon, r.itemId, r.itemCount, r.bonus,
                    r.moneyType, r.price, r.limitType, r.limitCount, r.nextItem, r.productId_i, r.productId_g,
                    r.productId_s, r.package, r.promotionType, r.promotionValue, r.cooltime);
}

inline auto Members(EffectTable& r) {
    return std::tie(r.index, r.fxResource, r.bundle, r.lifeTime, r.fxSound, r.attach, r.animEvent, r.poolCount, r.fe,
                    r.be);
}

inline auto Members(SoundInfoData& r) {
    return std::tie(r.index, r.soundType, r.bundleLoad, r.playCount, r.volume, r.name);
}

inline auto Members(iUIPrefab& r) {
    return std::tie(r.index, r.bundle, r.preloadstate, r.path);
}

inline auto Members(ConfigurationData& r) {
    return std::tie(r.index, r.keyword, r.value);
}

// A cell that can't be parsed, or an empty one for a number, leaves the member's default.
template <class T> void Set(T& value, std::string_view cell) {
    if constexpr (std::is_enum_v<T>) value = ParseEnum<T>(cell).value_or(value);
    else std::from_chars(cell.begin(), cell.end(), value);
}

inline void Set(std::string& text, std::string_view cell) {
    text = cell;
    // The two characters backslash and n become one line break; the search goes on from there.
    for (size_t at = text.find("\\n"); at != std::string::npos; at = text.find("\\n", at)) text.replace(at, 2, "\n");
}

// Stands below the other overloads because it calls them for its entries, and they wouldn't be
// found if declared later.
template <class T> void Set(std::vector<T>& list, std::string_view cell) {
    if (cell.starts_with('{')) cell = cell.substr(1, cell.size() - 2);
    if (cell.empty()) return;
    // "{1,2,3}" has lost its braces by now; two commas make three entries. The last entry has no
    // comma, so the length and the step are capped at what is left.
    list.resize(std::ranges::count(cell, ',') + 1);
    for (T& entry : list) {
        const size_t length = std::min(cell.find(','), cell.size());
        Set(entry, cell.substr(0, length));
        cell.remove_prefix(std::min(length + 1, cell.size()));
    }
}

/// Takes one line from `rest`, which ends with a line break.
inline void TakeCells(std::string_view& rest, std::vector<std::string_view>& cells) {
    cells.clear();
    const char* at = rest.data();
    do {
        // Within quotes, commas and line breaks belong to the cell: `7,"a,b"` gives 7 and a,b. The
        // text must have the closing quote and a final line break, for nothing else stops the
        // scan.
        const bool quoted = *at == '"';
        const char* start = at += quoted;
        while (quoted ? *at != '"' : *at != ',' && *at != '\n') ++at;
        cells.emplace_back(start, at);
        at += quoted;
    } while (*at++ == ',');
    rest.remove_prefix(at - rest.data());
}

template <class T> struct Table {
    std::vector<T> rows;
    std::unordered_map<int, size_t> places;
};

template <class T> Table<T> Read(std::string_view rest) {
    std::vector<std::string_view> cells;
    TakeCells(rest, cells);
    const size_t columns = cells.size();
    std::vector<size_t> columnOf;
    // A field without a column gets the number of columns as its place, which the filling below
    // takes as a sign to keep the default.
    for (const Field& field : T::StaticType().fields)
        columnOf.push_back(std::ranges::find(cells, field.name) - cells.begin());

    Table<T> table;
    // Each row uses up at least one line break, so this is enough and the rows never move while
    // they are filled.
    table.rows.reserve(std::ranges::count(rest, '\n'));
    while (!rest.empty()) {
        TakeCells(rest, cells);
        // Lines with more or fewer cells than the header are skipped.
        if (cells.size() != columns) continue;
        T& row = table.rows.emplace_back();
        const size_t* column = columnOf.data();
        const auto fill = [&](auto& member) {
            if (*column < columns) Set(member, cells[*column]);
            ++column;
        };
        // The fold over the comma runs from left to right, which keeps `column` in step with the
        // members.
        std::apply([&](auto&... members) { (fill(members), ...); }, Members(row));
        // If an index occurs twice, both rows stay but the first keeps the place.
        table.places.emplace(row.index, table.rows.size() - 1);
    }
    return table;
}

} // namespace game::bare
