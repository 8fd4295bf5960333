#pragma once

// Reading without a row type, for a quick look at a file. Tables don't go through this, and its dialect differs.

#include "engine/core/Files.h"
#include "game/frame/Game.h"

#include <map>
#include <optional>
#include <variant>
#include <vector>

namespace game::CSVReader {

/// The first of these that the text can be read as.
using UntypedCell = std::variant<int, bool, float, double, std::string>;
/// By the header's cells.
using UntypedRow = std::map<std::string, UntypedCell>;

/// A built-in file by its name without extension. Rows whose first cell is empty are left out.
std::vector<UntypedRow> Read(std::string_view file);

/// The lines of any file. Empty, and logged, when it can't be read.
std::optional<std::vector<std::string>> ReadCSV(const Path& file);

/// Like `CsvReadHelper::GetColumn`, but "|" is plain text, and a quote that begins the line takes two more to close.
std::vector<std::string_view> GetColumn(std::string_view line);

// 0 for a text that is no such number.
float ToFloat(std::string_view text);
uint8_t ToByte(std::string_view text);

} // namespace game::CSVReader
