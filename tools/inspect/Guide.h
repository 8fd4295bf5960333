#pragma once

#include <string>

namespace inspect {

/// docs/tables.md: every table with its columns, from the descriptions of the rows.
std::string TablesGuide();

} // namespace inspect
