#pragma once

#include "game/tables/Table.h"
#include "game/tables/csv/CsvMistakes.h"

namespace game {

/// Sets the fields of `record` that the `ConfigurationData` rows name, whatever the letter case; a later row wins.
/// `file` is only for messages.
void ConverterRowColumn(const AnyTable& rows, const TypeInfo& type, void* record, std::string_view file,
                        Mistakes mistakes);

} // namespace game
