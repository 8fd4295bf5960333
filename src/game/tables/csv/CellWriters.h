#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

#include <span>

namespace game::CsvReadHelper {

/// Converts a cleaned cell and writes it to `value`. A cell that doesn't convert gives 0 for numbers and list
/// entries and leaves all else as it is; the failure then tells the designer what is wrong.
using CellWriter = Result<> (*)(const ValueType& type, void* value, std::string_view cell);

/// What one column of a file fills. Both are null for a column that no field takes.
struct FieldTypeActionData {
    const Field* field = nullptr;
    CellWriter action = nullptr;
};

/// Null, and an error in the log, for a type that cells can't hold.
CellWriter AddTypeAction(const ValueType& fieldType);

/// One entry for each header cell. Letter case and blanks around a name don't count here.
std::vector<FieldTypeActionData> GetFieldTypeList(const TypeInfo& targetType,
                                                  std::span<const std::string_view> headerList);

const Field* FindFieldIgnoringCase(const TypeInfo& type, std::string_view name);

/// Writes one text to one field of a record, as a cell would.
Result<> AddJsonNode(const Field& field, void* record, std::string_view value);

} // namespace game::CsvReadHelper
