/*
 * Checks that the numbers in a finished `Level` fit its board. `ValidateLevel` runs one
 * `Validator` over it: the size comes first, because other limits are reckoned from it, then the
 * layers, groups, records and the sum of blocks. The checks meet in `Range`, which keeps the first
 * failure in `mOutcome` and ignores what follows.
 */
#include "game/puzzle/board/level/LevelFile.h"

namespace game {
namespace {

constexpr int kWidest = 32;
constexpr int kHighest = 128;
constexpr int kMostRecords = 256;
constexpr int kHeaviestWeight = 1'000'000;
constexpr int kThickestShield = 999;
constexpr int kLargestGoal = 1'000'000;

/// Remembers the first number that is out of its range.
class Validator {
public:
    explicit Validator(const Level& level) : mLevel(level) {}

    Result<> Run() {
        Range("width", mLevel.width, 1, kWidest);
        Range("height", mLevel.height, 1, kHighest);
        // The size must be right before anything else is looked at: `Layer` divides by the width,
        // and the limits for cells and pieces come from the cell count.
        if (!mOutcome) return mOutcome;

        for (const auto& [layer, tiles] : mLevel.tileLayers) Layer(layer, tiles);
        Groups("spawnerGroups", mLevel.spawnerGroups);
        Groups("triggerGroups", mLevel.triggerGroups);
        Groups("trainRailGroups", mLevel.trainRailGroups);
        Groups("pillarGroups", mLevel.pillarGroups);
        Cells("goalposts", mLevel.goalposts);
        for (const auto& [cell, direction] : mLevel.slopes) Range("slopes: a cell", cell, 0, LastCell());
        for (const auto& [color, weight] : mLevel.availableProbs)
            Range("availableProbs: a weight", weight, 0, kHeaviestWeight);
        Range("availableColors: the length", std::ssize(mLevel.availableColors), 0, kMostRecords);
        Records("goals", mLevel.goals);
        for (const auto& goal : mLevel.goals) {
            if (const auto* collect = goal->As<CollectBlockGoal>())
                Range("goals: an amount", collect->amount, 0, kLargestGoal);
        }
        Records("spawners", mLevel.spawners);
        Records("phases", mLevel.phases);
        // Each count has passed by itself in `Records`, but together they could still be too many.
        // With 90 cells the sum may reach 2 * 90 + 200 = 380.
        Range("the sum of availableCount", BlocksKept(), 0, MostPieces());
        return mOutcome;
    }

private:
    int LastCell() const { return mLevel.GetTotalCount() - 1; }
    /// Far more than a sound level has, and few enough for the physics.
    int MostPieces() const { return 2 * mLevel.GetTotalCount() + 200; }

    // The sum is taken even after an earlier failure, when single counts may be huge, so it needs
    // 64 bits.
    int64_t BlocksKept() const {
        int64_t sum = 0;
        for (const auto& spawner : mLevel.spawners) sum += spawner->availableCount;
        return sum;
    }

    void Range(std::string_view what, int64_t value, int lowest, int highest) {
        // Sizes and sums arrive as 64-bit numbers and are compared before any narrowing.
        if (!mOutcome || (value >= lowest && value <= highest)) return;
        mOutcome = lowest == highest ? Fail("{} is {}, but must be {}.", what, value, lowest)
                                     : Fail("{} is {}, but must be from {} to {}.", what, value, lowest, highest);
    }

    void Layer(TileLayer layer, const LevelLayer& tiles) {
        const std::string name = fmt::format("tileLayers.{}", EnumName(layer));
        if (layer == TileLayer::All && mOutcome) mOutcome = Fail("{} is no layer of its own.", name);
        // Equal bounds demand exactly one entry for each cell, empty ones included, so `i` below
        // is the number of the cell.
        Range(name + ": the length", std::ssize(tiles), mLevel.GetTotalCount(), mLevel.GetTotalCount());
        for (int i = 0; mOutcome && i < std::ssize(tiles); ++i) {
            if (!tiles[i]) continue;
            const std::string place = fmt::format("{}[{}]", name, i);
            // Cells are numbered row by row, and a tile must repeat its own place: with width 7,
            // entry 20 needs x = 20 % 7 = 6 and y = 20 / 7 = 2.
            Range(place + ".x", tiles[i]->x, i % mLevel.width, i % mLevel.width);
            Range(place + ".y", tiles[i]->y, i / mLevel.width, i / mLevel.width);
            Range(place + ".shield", tiles[i]->shield, 0, kThickestShield);
            Record(place, *tiles[i]);
        }
    }

    void Cells(const std::string& name, const std::vector<int>& cells) {
        Range(name + ": the length", std::ssize(cells), 0, MostPieces());
        const std::string what = name + ": a cell";
        for (const int cell : cells) Range(what, cell, 0, LastCell());
    }

    void Groups(const std::string& name, const CellGroups& groups) {
        Range(name + ": the length", std::ssize(groups), 0, kMostRecords);
        for (const auto& [id, cells] : groups) {
            Range(name + ": a key", id, 1, std::numeric_limits<int>::max());
            Cells(name, cells);
        }
    }

    // The pointers are followed without a test, so a level made in another way must not hold null
    // here. Only layers may.
    template <class T> void Records(const std::string& name, const std::vector<std::shared_ptr<T>>& records) {
        Range(name + ": the length", std::ssize(records), 0, kMostRecords);
        for (size_t i = 0; mOutcome && i < records.size(); ++i) Record(fmt::format("{}[{}]", name, i), *records[i]);
    }

    // The limits come from the marks in the field descriptions, so a new record class is checked
    // without a change here. Unmarked fields are skipped.
    void Record(const std::string& place, const LevelRecord& record) {
        for (const Field& field : record.Type().fields) {
            if (field.meaning.empty()) continue;
            const int highest = field.meaning == kMeansCell  ? LastCell()
                                : field.meaning == kMeansRow ? mLevel.height - 1
                                                             : MostPieces();
            Range(fmt::format("{}.{}", place, field.name), field.type->getInteger(field.In(&record)),
                  field.optional ? -1 : 0, highest);
        }
    }

    // Only a reference, so the level must outlive the validator.
    const Level& mLevel;
    Result<> mOutcome;
};

} // namespace

Result<> ValidateLevel(const Level& level) {
    return Validator(level).Run();
}

} // namespace game
