/*
 * Compares the table reader and the table store with hand-written code that does the same work.
 * Two benchmarks read CSV files, one set made up and one from the game's content, and hand them as
 * samples to ReadingRatio, which times both readers. The third looks up rows by id in the store
 * and in a std::unordered_map. In each, both sides must arrive at the same count or sum, or the
 * ratio would compare unlike work.
 */
#include "bench/BareTables.h"
#include "bench/Bench.h"
#include "engine/core/Assets.h"
#include "engine/core/Random.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/Language.h"
#include "game/tables/TableFiles.h"
#include "game/tables/csv/CSVReader.h"
#include "support/EngineTest.h"

namespace game {
namespace {

/// A row type for which there is hand-written code.
struct Yardstick {
    RowKind kind;
    // A plain function pointer hides the row type, so that yardsticks of different types fit into
    // one vector.
    size_t (*countRows)(std::string_view text);
};

template <class... Row> std::vector<Yardstick> YardsticksFor() {
    // Expands to one entry for each type. The lambda captures nothing, so it converts to the
    // function pointer.
    return {{KindOf<Row>(), [](std::string_view text) { return bare::Read<Row>(text).rows.size(); }}...};
}

std::vector<Yardstick> Yardsticks() {
    return YardsticksFor<TextTable, BlockData, NormalStageTable, StageMapTable, ItemTable, ShopTable, EffectTable,
                         ResourceTextTable, SoundData, UIPrefabTable, ConfigurationData>();
}

// The text must parse as the column's type, since both readers convert it.
std::string MadeUpCell(const ValueType& type, Random& random) {
    switch (type.kind) {
    // A byte column gets small numbers, as 30,000 wouldn't fit.
    case ValueKind::Integer: return std::to_string(random.Range(0, type.name == "byte" ? 2 : 30000));
    case ValueKind::Real: return fmt::format("{:.2f}", random.Range(0.0f, 10.0f));
    case ValueKind::Enum: return std::string(type.enumeration().Names()[random.Range(0, 2)]);
    case ValueKind::List:
        // The quotes keep the list in one cell despite its comma, as in "{12,7}". A list of lists
        // would put quotes within quotes.
        return fmt::format("\"{{{},{}}}\"", MadeUpCell(*type.element, random), MadeUpCell(*type.element, random));
    default:
        // Some texts are Korean, so the readers also meet spaces and characters of several bytes.
        return fmt::format("{}{}", random.Range(0, 8) == 0 ? "별을 모아 보세요 " : "block_icon_",
                           random.Range(0, 9999));
    }
}

std::string MadeUpFile(const TypeInfo& type, int rows, Random& random) {
    std::string text = fmt::format("{}\n", fmt::join(type.FieldNames(), ","));
    for (int row = 1; row <= rows; ++row) {
        // The first column is the row's number, from 1, so no index occurs twice in a file. The
        // loop over the fields therefore starts at the second.
        text += std::to_string(row);
        for (size_t i = 1; i < type.fields.size(); ++i) text += ',' + MadeUpCell(*type.fields[i].type, random);
        text += '\n';
    }
    return text;
}

struct Sample {
    std::string path;
    Yardstick yardstick;
};

/// Both sides read the files, fill and index the rows, and free them again.
double ReadingRatio(const std::vector<Sample>& samples, int rounds) {
    size_t ourRows = 0;
    size_t bareRows = 0;
    const auto ours = [&] {
        for (const auto& [path, yardstick] : samples) {
            std::string bytes = std::move(*Assets::Get().Read(path));
            // The parsed table is a temporary that dies with this statement, so freeing it falls
            // within the measured time.
            ourRows += CSVReader::Parse(yardstick.kind, TableSource::Package, path, std::move(bytes))->Count();
        }
    };
    const auto bare = [&] {
        for (const auto& [path, yardstick] : samples) bareRows += yardstick.countRows(*Assets::Get().Read(path));
    };
    const double ratio = bench::BestRatio(rounds, [&] { return bench::Time(ours); }, [&] { return bench::Time(bare); });
    // The counts add up over all rounds, so they agree only if both sides ran equally often and
    // found the same rows. It also catches an empty list of samples.
    ASSERT(ourRows > 0 && ourRows == bareRows);
    return ratio;
}

BENCH(tables_generated) {
    constexpr int kTables = 60;
    constexpr int kRows = 100'000;
    const TemporaryFolder folder;
    // The temporary folder is the engine's content, so a sample's bare file name is also its path
    // for Assets.
    const Engine engine({.contentFolders = {folder.Where()}});
    const std::vector<Yardstick> yardsticks = Yardsticks();
    std::vector<Sample> samples;
    // A fixed seed, so each run reads the same files.
    Random random(1);
    for (int i = 0; i < kTables; ++i) {
        // The types take turns: with 11 of them, files 0, 11 and 22 have the same one. The
        // reference is used only until the next emplace_back, which may move the samples.
        const Sample& sample = samples.emplace_back(fmt::format("{}.csv", i), yardsticks[i % yardsticks.size()]);
        // Adding i spreads the remainder: files 0 to 19 get 1,666 rows and the other 40 get 1,667,
        // which makes exactly 100,000.
        const int rows = (kRows + i) / kTables;
        const Result<> written = WriteFile(folder / sample.path, MadeUpFile(*sample.yardstick.kind.type, rows, random));
        ASSERT(written);
    }
    bench::AtMost("tables/generated/hand-written", ReadingRatio(samples, 10), 1.5);
}

// The files of those row types that have a yardstick, in all languages.
BENCH(tables_content) {
    const Engine engine(HeadlessOptions());
    std::vector<Sample> samples;
    for (const TableFile& file : AllTableFiles()) {
        const std::vector<Yardstick> yardsticks = Yardsticks();
        const auto yardstick = std::ranges::find(yardsticks, file.kind, &Yardstick::kind);
        if (yardstick == yardsticks.end()) continue;
        // A file that is the same for all languages is taken once, through the first language.
        for (const Language& language : std::span(kLanguages).first(file.IsForEachLanguage() ? kLanguages.size() : 1)) {
            const std::string path = ContentPathOf(file.Source(), file.PathFor(language.countryCode));
            // Not every language needs to have each file.
            if (Assets::Get().Has(path)) samples.push_back({path, *yardstick});
        }
    }
    bench::AtMost("tables/content/hand-written", ReadingRatio(samples, 200), 1.5);
}

BENCH(tables_lookup) {
    constexpr int kRows = 1000;
    const Engine engine;
    std::unordered_map<int, ItemTable> map;
    std::vector<int> ids;
    Random random(1);
    for (int i = 0; i < kRows; ++i) {
        // Indexes are 1, 8, 15 and so on to 6,994, so they have gaps as an array's wouldn't. The
        // same row goes into the map and the store.
        const ItemTable item{.index = 1 + i * 7, .name = i};
        map[item.index] = item;
        KindOf<ItemTable>().table->Store({item.index, 0, MakeRow<ItemTable>(item)});
    }
    // Drawn beforehand, so that the random numbers aren't timed and both sides look up the same
    // ids in the same order.
    for (int i = 0; i < 100 * kRows; ++i) ids.push_back(1 + random.Range(0, kRows) * 7);

    int64_t ourSum = 0;
    int64_t bareSum = 0;
    const auto ours = [&] {
        int64_t sum = 0;
        for (const int id : ids) {
            if (const auto item = TableStore::GetNullableData<ItemTable>(id)) sum += item->name;
        }
        // Each run overwrites the result, so the sums can be compared whatever the number of
        // rounds. Using it later also keeps the compiler from dropping the loop.
        ourSum = sum;
    };
    const auto bare = [&] {
        int64_t sum = 0;
        for (const int id : ids) {
            if (const auto found = map.find(id); found != map.end()) sum += found->second.name;
        }
        bareSum = sum;
    };
    const double ratio = bench::BestRatio(50, [&] { return bench::Time(ours); }, [&] { return bench::Time(bare); });
    ASSERT(ourSum == bareSum);
    bench::AtMost("tables/look-up/hash-map", ratio, 1.5);
    GameTableManager::Instance()->Terminate();
}

} // namespace
} // namespace game
