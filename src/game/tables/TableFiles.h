#pragma once

#include "game/tables/RowKind.h"
#include "game/tables/csv/TableSource.h"

#include <span>

namespace game {

/// The files that one step of the loading sequences reads together.
enum class TableGroup {
    Account,
    SystemTexts,
    BuiltIn, ///< The last group of built-in files.
    Sounds,
    Avatars,
    Stages,
    Town,
    Blocks,
    BlockMatches,
    BlockBlasts,
    Windows,
    Fonts,
    Texts,
    Events,
    Configuration,
    Skills,
    Quests,
    Items,
    Shop,
    Effects,
    Attendance,
    Stories,
    Widgets,
    Tutorials,
    Films, ///< Loaded when the first episode is asked for.
    Guilds,
};

enum class TablePace {
    Whole,
    WholeThenWait, ///< The next file is read in the next step.
    Spread,        ///< For large files: some rows in each step.
};

struct TableFile {
    TableGroup group;
    /// "item.csv". A file that exists once for each language has "{}" for the country code.
    std::string_view name;
    RowKind kind;
    TablePace pace = TablePace::Whole;
    /// For a configuration file: the record whose fields its rows set.
    const TypeInfo* record = nullptr;
    AnyRow (*makeRecord)() = nullptr;

    TableSource Source() const { return group <= TableGroup::BuiltIn ? TableSource::BuiltIn : TableSource::Package; }
    bool IsForEachLanguage() const { return name.find("{}") != std::string_view::npos; }
    /// "tables/text_en.csv"
    std::string PathFor(std::string_view countryCode) const;
};

/// Every table of the game, in the order of loading.
std::span<const TableFile> AllTableFiles();

} // namespace game
