#pragma once

#include "game/tables/Meaning.h"
#include "inspect/Sheets.h"

namespace inspect {

/// One thing that a cell names.
struct Reference {
    Row from;
    const Field* field = nullptr;
    Meaning meaning;
    std::string name; ///< "7" for a level or a row, "tiles/prefabs/crate" for a template.
    bool isBuiltIn = false;
};

/// What the entry of the cell at `position` names, if anything.
std::optional<Reference> ReferenceIn(const Row& row, const Cell& cell, size_t position);
std::vector<Reference> AllReferences(const Sheets& sheets);

/// For a text, a sound or a row that exists.
std::optional<Row> RowNamedBy(const Sheets& sheets, const Reference& reference);
/// Fails, in words for a designer, if what it names doesn't exist.
Result<> Verify(const Sheets& sheets, const Reference& reference);

/// Where the row type is written down: "tables/item.csv".
std::string FileOfType(std::string_view rowType);

} // namespace inspect
