#pragma once

#include "engine/core/Routine.h"
#include "game/tables/Table.h"

#include <optional>
#include <string>

namespace engine {
struct TypeInfo;
}

namespace game {

struct RowKind;
struct TableFile;
enum class TableGroup;

/// The loaded table of each row type. Reading needs no instance, never fails and allocates nothing.
class TableStore {
public:
    /// Null when there is no such row: `if (const auto item = TableStore::GetNullableData<ItemTable>(id))`.
    template <class T> static RowRef<T> GetNullableData(int index) { return TableSlot<T>::table.Find(index); }
    /// A blank row when there is no such row.
    template <class T> static RowRef<T> GetData(int index) {
        RowRef<T> row = GetNullableData<T>(index);
        return row ? row : BlankRow<T>();
    }
    /// Empty while it isn't loaded. A reload empties and refills this very object.
    template <class T> static const Table<T>& Rows() { return TableSlot<T>::table; }
    /// Null while it isn't loaded.
    template <class T> static const Table<T>* FindTable() { return IsContainsTable<T>() ? &Rows<T>() : nullptr; }
    template <class T> static bool IsContainsTable() { return TableSlot<T>::loaded; }
    template <class T> static int GetTableCount() { return Rows<T>().Count(); }
    /// Never for 0, which stands for "none".
    template <class T> static bool ContainsKey(int index) { return index != 0 && Rows<T>().FindRow(index); }
    template <class T> static bool IsContainsData(int index) { return ContainsKey<T>(index); }
    template <class T> static RowRef<T> FindNullableData(int index) { return GetNullableData<T>(index); }
    template <class T> static RowRef<T> FindData(int index) { return GetData<T>(index); }

    /// Whose text files the next load reads: "kr", "jp", "en", "cn", "tw", "es" or "pt".
    void SetCountryCode(std::string_view countryCode) { mCountryCode = countryCode; }

    /// Whether mistakes in the files are reported as `Problem`s and missing texts logged. Players want it `Silent`.
    enum class Manner { Reporting, Silent };
    void SetManner(Manner manner) { mManner = manner; }
    bool ReportsMistakes() const { return mManner == Manner::Reporting; }

    /// Drops the tables that came from packages. What was derived from them stays until they are loaded again.
    void ClearPatchData();
    /// Drops all tables.
    void Terminate();

protected:
    TableStore() = default;
    ~TableStore() { Terminate(); }

    /// Where the kind's table has rows already, this only adds new ids.
    static void SetTableMap(RowKind kind, AnyTable table);
    /// Reads the group's files at their pace, and stores each once it is whole.
    Routine AddTablesSync(TableGroup group);
    void AddTables(TableGroup group) { AddTablesSync(group).Finish(); }
    /// Removes the rows of the group's tables, which stay loaded.
    void ClearTextTable(TableGroup group);

    /// The rows of a group's only file, for a loader that keeps them itself. Empty when the file is missing.
    std::optional<AnyTable> ReadOnlyFileOf(TableGroup group) const;
    /// Null when its file is missing.
    template <class Record> RowRef<Record> ReadConfiguration() const {
        Record record;
        return ReadConfiguration(Record::StaticType(), &record) ? MakeRow<Record>(std::move(record)) : nullptr;
    }

private:
    bool ReadConfiguration(const TypeInfo& type, void* record) const;
    std::optional<AnyTable> ReadWhole(const TableFile& file, std::string_view countryCode) const;
    Routine AddTableSync(const TableFile* file, std::string countryCode);

    std::string mCountryCode = "en";
    Manner mManner = Manner::Reporting;
};

} // namespace game
