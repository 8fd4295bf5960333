#pragma once

#include "engine/core/Files.h"
#include "game/tables/csv/CSVReader.h"

namespace game::CSVReader {

/// As `Read`, but from a file on the device. Empty if that can't be read.
inline std::optional<AnyTable> ReadFromFileSystem(RowKind kind, const Path& file, Mistakes mistakes = nullptr) {
    Result<std::string> bytes = ReadFile(file);
    if (!bytes) return std::nullopt;
    return Parse(kind, TableSource::Package, file.string(), std::move(*bytes), mistakes);
}

} // namespace game::CSVReader
