#pragma once

#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "game/tables/Language.h"
#include "game/tables/TableFiles.h"

/// Looks at the content as its authors do: file by file and cell by cell, in all languages at once.
namespace inspect {

using namespace game;

/// One table file.
struct Sheet {
    const TableFile* file = nullptr;
    const Language* language = nullptr; ///< Null for a file that all languages share.
    std::string path;                   ///< Below content/.
    bool exists = false;
    AnyTable rows;
    AnyRow settings; ///< Of a configuration: the record that its rows set.

    /// "block", "text_en", "builtin/sound"
    std::string Name() const;
    /// Of its rows or, for a configuration, of the record that they set.
    const TypeInfo& Type() const { return file->record ? *file->record : *file->kind.type; }
};

struct Cell {
    const Field* field = nullptr;
    /// One for each entry of a list.
    std::vector<std::string> values;
};

/// A row of a sheet, for as long as its `Sheets` live.
struct Row {
    const Sheet* sheet = nullptr;
    const AnyTable::Entry* entry = nullptr;

    int Id() const { return entry->key; }
    template <class T> const T& As() const { return *static_cast<const T*>(entry->row.Get()); }
    /// A row of a configuration has one: the setting that it names.
    std::vector<Cell> Cells() const;
    /// Empty if the row has no such field.
    std::string ValueOf(std::string_view fieldName) const;
    /// Reports a `Problem` at this row's line.
    void Complain(std::string_view column, std::string message) const;

    bool operator==(const Row&) const = default;
};

std::vector<Row> RowsOf(const Sheet& sheet);

/// All tables that the game loads, read afresh and apart from the game's own. Their mistakes are reported.
class Sheets {
public:
    Sheets();
    Sheets(const Sheets&) = delete;
    Sheets& operator=(const Sheets&) = delete;

    /// For a look at them; their mistakes are left to the check.
    static std::unique_ptr<const Sheets> ReadQuietly();

    const std::vector<Sheet>& All() const { return mSheets; }
    /// The rows of all files of this row type; of texts, those in `language`.
    std::vector<Row> RowsOfType(std::string_view rowType, const Language& language = kLanguages.front()) const;
    std::optional<Row> Find(std::string_view rowType, int id, const Language& language = kLanguages.front()) const;
    std::optional<Row> FindText(int id, const Language& language = kLanguages.front()) const;
    /// One of the records in ConfigurationRows.h.
    template <class T> const T& Settings() const { return *static_cast<const T*>(SettingsOf(T::StaticType())); }

private:
    const void* SettingsOf(const TypeInfo& record) const;

    std::vector<Sheet> mSheets;
};

/// The system texts, then the game's.
std::vector<Row> TextsOf(const Sheets& sheets, const Language& language);

} // namespace inspect
