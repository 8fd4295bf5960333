#pragma once

#include "engine/core/Problem.h"
#include "game/tables/csv/CellWriters.h"

namespace game {

/// Where a reader lists what is wrong with a file. With none, it silently takes the documented defaults.
using Mistakes = std::vector<Problem>*;

/// Tells designers what the reader would pass over in silence. One for each file.
class CsvMistakes {
public:
    CsvMistakes(std::string file, Mistakes list) : mFile(std::move(file)), mList(list) {}

    /// False without a list, and once the file has had more mistakes than anyone would read.
    bool Wanted() const { return mList && mCount <= kMostForOneFile; }
    void Add(int line, std::string_view column, std::string message);

    void CheckHeader(const TypeInfo& type, std::span<const std::string_view> header,
                     std::span<const CsvReadHelper::FieldTypeActionData> columns);
    /// How a line is written: quotes, bars, backslashes, the number of cells. `cells` point into `text`.
    void CheckLine(int line, std::string_view text, std::span<const std::string_view> cells,
                   std::span<const std::string_view> header);

private:
    static constexpr int kMostForOneFile = 100;

    std::string mFile;
    Mistakes mList;
    int mCount = 0;
};

} // namespace game
