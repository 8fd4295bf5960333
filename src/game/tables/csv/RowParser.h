#pragma once

#include "engine/text/Decode.h"
#include "game/tables/RowKind.h"
#include "game/tables/csv/CsvMistakes.h"
#include "game/tables/csv/CsvText.h"

namespace game {

/// Turns the bytes of one file into rows, one at a time.
class RowParser {
public:
    /// `file` ("tables/item.csv") is only for messages.
    RowParser(RowKind kind, TableSource source, std::string_view file, std::string bytes, Mistakes mistakes);
    RowParser(const RowParser&) = delete;
    RowParser& operator=(const RowParser&) = delete;

    /// False for a built-in file without a line break, which counts as missing.
    bool IsTable() const { return mIsTable; }
    /// At least as many as there are rows.
    size_t CountLines() const;
    /// Passes over lines with a wrong number of cells. Empty at the end of the file.
    std::optional<AnyTable::Entry> NextRow();
    /// False at the end of the file.
    bool StoreNextRow(AnyTable& table);

private:
    struct Column {
        size_t position;
        const Field* field;
        CsvReadHelper::CellWriter write;
        /// A built-in file must spell the name exactly, or the value only serves as the key.
        bool reachesRow;
    };

    void ReadHeader();
    bool CellCountFits() const;
    AnyTable::Entry MakeEntry(bool isPlain);

    RowKind mKind;
    TableSource mSource;
    std::string mFile;
    CsvMistakes mMistakes;
    DecodedText mText;
    LineCutter mLines;
    LetterFinder mQuotes;
    LetterFinder mBackslashes;
    bool mIsTable = true;
    bool mHasKeyColumn = false;

    std::vector<std::string_view> mHeader;
    std::vector<Column> mColumns; ///< Only those that have a writer.
    AnyRow mDiscarded;            ///< Takes the values that reach no row.
    std::vector<std::string_view> mCells;
    std::string mCleanedCell;
};

} // namespace game
