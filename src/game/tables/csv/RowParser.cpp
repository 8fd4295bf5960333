/*
 * Decodes a file, reads its header and turns the lines behind it into rows. The constructor does
 * the first two and settles which columns have a writer; after that, each call of `StoreNextRow`
 * has `NextRow` look for the next line with a fitting number of cells, fills a new row from it and
 * stores that in the table. Header and cells are views into the decoded text, which the parser
 * owns. The line cutter and the letter finders walk through this text side by side, forward only.
 */
#include "game/tables/csv/RowParser.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <utility>

namespace game {
namespace {

// Text that is no number, a number too large for an int and any other kind of field give 0, which
// stands for no id.
int KeyIn(const Field& field, const void* row) {
    const void* value = field.In(row);
    if (field.type->kind == ValueKind::Text)
        return ParseNumber<int>(*static_cast<const std::string*>(value)).value_or(0);
    if (field.type->kind != ValueKind::Integer) return 0;
    const int64_t number = field.type->getInteger(value);
    return std::in_range<int>(number) ? static_cast<int>(number) : 0;
}

} // namespace

// The cutter and the finders keep views into `mText`, so it must stay declared ahead of them.
RowParser::RowParser(RowKind kind, TableSource source, std::string_view file, std::string bytes, Mistakes mistakes)
    : mKind(kind),
      mSource(source),
      mFile(file),
      mMistakes(ContentPathOf(source, file), mistakes),
      mText(DecodeText(std::move(bytes))),
      mLines(mText.utf8, source),
      mQuotes(mText.utf8, '"'),
      mBackslashes(mText.utf8, '\\'),
      mDiscarded(kind.make()) {
    if (mText.firstFault) {
        mMistakes.Add(LineAt(mText.utf8, *mText.firstFault), "", "this is not UTF-8. Save the file as \"CSV UTF-8\".");
    }
    if (mText.utf8.empty()) mMistakes.Add(0, "", "the file is empty. It needs at least its header.");
    else ReadHeader();
    // Must come after the header is read: the cutter is at its end only if no line break followed.
    // A package file always counts as a table, though an empty one gives no rows.
    mIsTable = source == TableSource::Package || (!mText.utf8.empty() && !mLines.AtEnd());
    if (!mIsTable && !mText.utf8.empty()) mMistakes.Add(1, "", "the header needs a line break behind it.");
}

void RowParser::ReadHeader() {
    CsvReadHelper::GetColumn(mLines.Next(), mHeader);
    const auto fields = CsvReadHelper::GetFieldTypeList(*mKind.type, mHeader);
    if (mMistakes.Wanted()) mMistakes.CheckHeader(*mKind.type, mHeader, fields);
    mHasKeyColumn = fields[0].action != nullptr;
    for (size_t i = 0; i < fields.size(); ++i) {
        const auto [field, write] = fields[i];
        // A built-in file that writes "Index" for "index" still gets its key from that column, but
        // the field in the row stays untouched.
        if (write) mColumns.push_back({i, field, write, mSource == TableSource::Package || field->name == mHeader[i]});
    }
}

size_t RowParser::CountLines() const {
    size_t lines = 1;
    for (size_t at = mText.utf8.find('\n'); at != std::string::npos; at = mText.utf8.find('\n', at + 1)) ++lines;
    return lines;
}

// Surplus cells are ignored in a built-in file. Either way there is a cell for each header
// position, which `MakeEntry` relies on.
bool RowParser::CellCountFits() const {
    return mSource == TableSource::Package ? mCells.size() == mHeader.size() : mCells.size() >= mHeader.size();
}

std::optional<AnyTable::Entry> RowParser::NextRow() {
    while (mIsTable && !mLines.AtEnd()) {
        const std::string_view line = mLines.Next();
        const bool hasQuotes = mQuotes.IsIn(line);
        if (hasQuotes) CsvReadHelper::GetColumn(line, mCells);
        else CsvReadHelper::GetPlainColumn(line, mCells);
        // Comes before the count is tested, or lines that are passed over would go unreported.
        if (mMistakes.Wanted()) mMistakes.CheckLine(mLines.LineNumber(), line, mCells, mHeader);
        if (CellCountFits()) return MakeEntry(!hasQuotes && !mBackslashes.IsIn(line));
    }
    return std::nullopt;
}

AnyTable::Entry RowParser::MakeEntry(bool isPlain) {
    AnyTable::Entry entry{0, mLines.LineNumber(), mKind.make()};
    for (const Column& column : mColumns) {
        // Nobody else holds these rows yet.
        void* row = const_cast<void*>((column.reachesRow ? entry.row : mDiscarded).Get());
        std::string_view cell = mCells[column.position];
        // The cleaned cell may lie in the shared buffer, so it must be written before the next one
        // is cleaned.
        if (!isPlain) cell = CsvReadHelper::CleanCell(cell, mCleanedCell);
        const Result<> written = column.write(*column.field->type, column.field->In(row), cell);
        if (!written) mMistakes.Add(entry.line, column.field->name, written.Reason());
        if (column.position != 0) continue;
        // The key is read back from where the writer put it, be that the row or the discarded one.
        entry.key = KeyIn(*column.field, row);
        // A number that didn't convert is 0 as well and has its message already.
        if (written && entry.key == 0) mMistakes.Add(entry.line, column.field->name, "a row needs an id other than 0.");
    }
    return entry;
}

bool RowParser::StoreNextRow(AnyTable& table) {
    std::optional<AnyTable::Entry> entry = NextRow();
    if (!entry) return false;
    // An id of 0 ends a built-in file here; the rows behind it are not read. Without a key column
    // each key is 0, so that must not stop it.
    if (entry->key == 0 && mHasKeyColumn && mSource == TableSource::BuiltIn) {
        LogInfo("Invalid TableIndex(0)!!! : {}", mFile.substr(0, mFile.rfind('.')));
        return false;
    }
    // Looked up before storing, or the row would find itself.
    if (const AnyTable::Entry* earlier =
            mMistakes.Wanted() && entry->key != 0 ? table.FindEntry(entry->key) : nullptr) {
        mMistakes.Add(entry->line, mHeader[0],
                      fmt::format("line {} has the id {} too. Each row needs its own.", earlier->line, entry->key));
    }
    table.Store(std::move(*entry));
    return true;
}

} // namespace game
