#pragma once

// Reads one file ("tables/item.csv") into rows of one kind: `CSVReader::Read(KindOf<ItemTable>(), file)`.
// The game goes through `GameTableManager`; this is for it, and for tools that look at single files.

#include "engine/core/Routine.h"
#include "game/tables/RowKind.h"
#include "game/tables/csv/CsvMistakes.h"
#include "game/tables/csv/TableSource.h"

namespace game::CSVReader {

/// Is not called for a file that is missing.
using FinishCallBack = std::function<void(std::string_view file, AnyTable table)>;

/// From the packages. Empty for a missing file.
std::optional<AnyTable> Read(RowKind kind, std::string_view file, Mistakes mistakes = nullptr);
/// The same, 52 rows a step.
Routine ReadSync(RowKind kind, std::string file, FinishCallBack finishCallBack, Mistakes mistakes = nullptr);

/// From the built-in resources; the extension of `file` doesn't count. Empty also for a file without a line break.
std::optional<AnyTable> ReadFromResource(RowKind kind, std::string_view file, Mistakes mistakes = nullptr);
/// The same, `maxCount` + 2 rows a step. The callback gets the name without its extension.
Routine ReadFromResourceSync(RowKind kind, std::string file, FinishCallBack finishCallBack, int maxCount,
                             Mistakes mistakes = nullptr);

/// Every row of a package file, also those with equal ids.
RowList<void> ReadList(RowKind kind, std::string_view file);

/// For bytes that are at hand; `file` is only for messages.
std::optional<AnyTable> Parse(RowKind kind, TableSource source, std::string_view file, std::string bytes,
                              Mistakes mistakes = nullptr);

} // namespace game::CSVReader
