// Trains, chains and monkeys.

#include "game/puzzle/board/level/drawing/Legend.h"
#include "engine/core/Text.h"

namespace game::drawing {
namespace {

// LayRail serves both trains and tells them apart by this block.
constexpr int kExpressBlock = 602;
constexpr int kSleeperBlock = 621;
constexpr int kMonkeyBlock = 641;
constexpr int kSlowMonkeyBlock = 642;
constexpr int kUprightChainBlock = 662;

// Rails and stations can't be drawn, so these signs stay out of the legend and go straight to
// Draft::Put, which counts them under the empty word.
const Sign kRail{.block = 611, .record = "TrainRailTile", .layer = TileLayer::Lower};
const Sign kStation{.block = 612, .layer = TileLayer::Upper};

// Fills gaps: with groups 1, 2 and 4 taken, a search from 1 gives 3.
int NextFreeGroup(const CellGroups& groups, int first) {
    while (groups.contains(first)) ++first;
    return first;
}

/// All cells from the train's own through the corners to its station.
Result<std::vector<Cell>> ReadRoute(const Draft& draft, Figure& train) {
    const std::optional<Words> corners = train.settings.TakeAfter("via");
    if (!corners) return Fail("its rail ends nowhere: name the corners and the station, like \"via 6,2 6,5\".");
    // A train on 2,2 with "via 6,2 6,5" gets 2,2 to 6,2 and then 6,3 to 6,5, eight cells in travel
    // order. Later steps rely on the train being first and the station last.
    std::vector<Cell> route{train.cells.front()};
    for (const std::string_view word : *corners) {
        const Result<int> index = draft.CellNamed(word);
        if (!index) return index.Why();
        const Cell corner = *draft.level.GetCoordToXY(*index);
        Cell at = route.back();
        // Exactly one coordinate must change. If both are equal the corner is where the rail
        // already ends, and if both differ the line would be diagonal.
        if ((corner.x == at.x) == (corner.y == at.y)) return Fail("no straight rail leads to {}.", word);
        while (at != corner) {
            // The clamp turns the distance into a step of -1, 0 or 1, so the loop lands on the
            // corner and adds it once.
            at = {at.x + std::clamp(corner.x - at.x, -1, 1), at.y + std::clamp(corner.y - at.y, -1, 1)};
            route.push_back(at);
        }
    }
    return route;
}

Result<> BuildStation(Draft& draft, Cell cell) {
    const LevelTile* standing = draft.level.GetTile(TileLayer::Center, cell.x, cell.y);
    // A colour block may stand here and is cleared away below. Any other centre piece, or anything
    // in the upper layer, is refused before the level is changed.
    if ((standing && !standing->As<ColorTile>()) || draft.level.GetTile(TileLayer::Upper, cell.x, cell.y))
        return Fail("the station needs {},{} to itself.", cell.x, cell.y);
    draft.level.RemoveTileLayer(TileLayer::Center, draft.IndexOf(cell));
    draft.Put(kStation, cell);
    return {};
}

// One group number ties together the head, its rail tiles and the cell list in `trainRailGroups`.
// The number is picked before the list is stored, so each train gets its own.
Result<> LayRail(Draft& draft, Figure& train) {
    const Result<std::vector<Cell>> route = ReadRoute(draft, train);
    if (!route) return route.Why();
    Level& level = draft.level;
    const bool isExpress = train.sign->block == kExpressBlock;
    const int group = NextFreeGroup(level.trainRailGroups, 1);
    train.tile->group = group;

    std::vector<int> cells;
    for (const Cell cell : *route) {
        if (level.IsHole(cell.x, cell.y)) return Fail("the rail runs into the stone at {},{}.", cell.x, cell.y);
        // Rails laid earlier in this loop count too, so a route that crosses itself fails as well.
        if (level.GetTile(TileLayer::Lower, cell.x, cell.y))
            return Fail("the rail crosses a rail or a carpet at {},{}.", cell.x, cell.y);
        cells.push_back(draft.IndexOf(cell));
        // The station's cell belongs to the group but gets no rail tile. Stopping after push_back
        // keeps it in the list.
        if (cells.size() == route->size()) break;
        const std::shared_ptr<LevelTile> rail = draft.Put(kRail, cell);
        rail->group = group;
        // On an express every rail except the one under the head is dynamic; on a plain train none
        // is.
        rail->As<TrainRailTile>()->isDynamic = isExpress && cell != route->front();
    }

    if (isExpress) {
        // Sleepers lay only the level's first rail.
        CellGroups groups{{group, cells}};
        // The map is built anew, with this rail entered first and the earlier ones behind it.
        for (const auto& [other, rail] : level.trainRailGroups) groups[other] = rail;
        level.trainRailGroups = std::move(groups);
        auto& spawner = Draft::Add<TrainRailLevelSpawner>(level.spawners);
        spawner.groupID = Draft::kBottomGroup;
        spawner.availableCount = 0;
        spawner.itemBlockID = kSleeperBlock;
    } else {
        level.trainRailGroups[group] = cells;
    }
    return BuildStation(draft, route->back());
}

Result<> HangChain(Draft& draft, Figure& figure) {
    constexpr int kShortest = 3;
    const Cell first = figure.cells.front();
    // Tests a row or a column with the same code, depending on which member of Cell is passed in.
    const auto allShare = [&](int Cell::* axis) {
        return std::ranges::all_of(figure.cells, [&](Cell cell) { return cell.*axis == first.*axis; });
    };
    // Three cells in one row or one column pass; an L shape fails both tests.
    if (std::ssize(figure.cells) < kShortest || (!allShare(&Cell::x) && !allShare(&Cell::y)))
        return Fail("a chain is drawn straight, over {} cells or more.", kShortest);
    const std::optional<Words> on = figure.settings.TakeAfter("on");
    if (!on || on->size() != 1) return Fail("the chain has no lock: say what it hangs on, like \"on B\".");
    const Result<int> anchor = draft.CellNamed(on->front());
    if (!anchor) return anchor.Why();
    const LevelTile* holder = draft.level.GetTile(TileLayer::Center, *anchor);
    // A chain that names its own capital would find its own tile in its first cell, so that case
    // is refused too. For a larger holder, a capital leads to its first cell, where its tile
    // stands.
    if (!holder || !holder->As<ObstacleTile>() || holder == figure.tile.get())
        return Fail("the chain has no lock: no obstacle stands on {}.", on->front());

    auto& chain = *figure.tile->As<ChainHolderTile>();
    // The sign's block 661 is the level chain; only an upright one changes to 662.
    if (allShare(&Cell::x)) chain.index = kUprightChainBlock;
    chain.startAnchor = draft.IndexOf(first);
    chain.endAnchor = draft.IndexOf(figure.cells.back());
    chain.linkAnchor = *anchor;
    return {};
}

// "12 red" gives count 12 and the red block. The block is looked up only if the count could be
// read, so a bad count also shows as a missing block.
Result<> SetLock(Draft&, Figure& figure) {
    const Words wish = figure.settings.TakeNext().value_or(Words());
    const std::optional<int> count = wish.size() == 2 ? ParseNumber<int>(wish.front()) : std::nullopt;
    const std::optional<int> block = count ? BlockNamed(wish.back()) : std::nullopt;
    if (!block || *count < 1) return Fail("a lock asks for something like \"12 red\".");
    auto& lock = *figure.tile->As<ChainLockTile>();
    lock.collectBlock = *block;
    lock.collectCount = *count;
    return {};
}

// The sign exists so that the word "monkey" can still be looked up, as BlockNamed does for block
// 641.
Result<> RefuseDrawnMonkey(Draft&, Figure&) {
    return Fail("monkeys aren't drawn: they come by a line \"monkeys:\".");
}

// "columns 1 7, every 4, 2 at once, slow" opens columns 1 and 7 to one new spawner group, with 4
// as turn count, 2 as tile count and limit, and block 642.
Result<> ReadMonkeys(Draft& draft, Settings& settings) {
    Level& level = draft.level;
    const std::optional<Words> columns = settings.TakeAfter("columns");
    if (!columns) return Fail("monkeys need their columns, like \"columns 1 7\".");
    // The search starts at 2, so monkeys don't share the group by which new blocks come in.
    const int group = NextFreeGroup(level.spawnerGroups, Draft::kBottomGroup + 1);
    for (const std::string_view word : *columns) {
        // Monkeys enter in the last row. A word that is no number becomes column -1 and is refused
        // below.
        const int cell = level.GetCoord(ParseNumber<int>(word).value_or(-1), level.height - 1);
        if (cell < 0 || level.IsHole(cell)) return Fail("\"{}\" is no open column.", word);
        level.SetTileSpawnerGroup(cell, group);
    }

    auto& spawner = Draft::Add<ClimbLevelSpawner>(level.spawners);
    spawner.groupID = group;
    spawner.availableCount = 0;
    spawner.isStarted = true;
    spawner.spawnTurnCount = settings.TakeNumber("every").value_or(1);
    spawner.spawnTileCount = settings.TakeNumber("at once").value_or(1);
    spawner.activityLimitCount = spawner.spawnTileCount;
    if (spawner.spawnTurnCount < 1 || spawner.spawnTileCount < 1)
        return Fail("\"every\" and \"at once\" are 1 or more.");
    // This must follow the named settings: TakeNext takes whatever phrase is first, and would
    // otherwise mistake "every 4" for the pace.
    const std::optional<Words> pace = settings.TakeNext();
    if (pace && *pace != Words{"slow"}) return Fail("\"{}\" means nothing here.", fmt::join(*pace, " "));
    spawner.blockID = pace ? kSlowMonkeyBlock : kMonkeyBlock;
    return {};
}

} // namespace

void Legend::AddRails() {
    // clang-format off
    signs.insert(signs.end(), {
        {.word = "train", .block = 601, .record = "TrainHeadTile", .finish = LayRail},
        {.word = "express", .block = kExpressBlock, .record = "TrainHeadTile", .finish = LayRail, .plural = "expresses"},
        {.word = "sleeper", .letter = 'k', .block = kSleeperBlock},
        {.word = "monkey", .block = kMonkeyBlock, .record = "", .finish = RefuseDrawnMonkey},
        {.word = "chain", .block = 661, .record = "ChainHolderTile", .size = kAsDrawn, .finish = HangChain},
        {.word = "lock", .block = 671, .record = "ChainLockTile", .finish = SetLock},
    });
    // clang-format on
    keywords.push_back({"monkeys", ReadMonkeys});
}

} // namespace game::drawing
