/*
 * Browses the game's tables in three linked lists: the sheets, the rows of the chosen sheet, and
 * the cells of the chosen row. OnFirstFrame reads the sheets and gathers the references between
 * rows once; after that, clicks lead through ShowSheet and ShowRow, which refill the lists. The
 * sheet pointers in mOrder and the rows held by click handlers point into mSheets, so it has to
 * stay in place for as long as the page is used. ShowRow also writes the Bookmark, from which the
 * next page starts.
 */
#include "engine/audio/Audio.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "gallery/pages/tables/LineList.h"
#include "game/frame/Singleton.h"
#include "game/packages/ResourcesManager.h"
#include "inspect/References.h"

#include <fmt/ranges.h>

namespace gallery {

using namespace inspect;

namespace {

/// Outlasts the page, so that the reload key comes back to the row that was edited.
struct Bookmark : Singleton<Bookmark> {
    std::string path = "tables/block.csv";
    int id = 0;
};

} // namespace

/// All tables, the rows of one, and the cells of one row with what they name and who names it.
class TablesPage : public Component {
    COMPONENT(TablesPage, Component);

private:
    using Line = LineList::Line;

    void OnFirstFrame() override {
        mSheets = Sheets::ReadQuietly();
        mReferences = AllReferences(*mSheets);
        for (const Sheet& sheet : mSheets->All()) mOrder.push_back(&sheet);
        // False sorts before true, so sheets that exist come before those that don't, and within
        // each group language sheets come last. Source and name settle the rest.
        std::ranges::sort(mOrder, {}, [](const Sheet* sheet) {
            return std::tuple(!sheet->exists, sheet->language != nullptr, sheet->file->Source(), sheet->Name());
        });

        const Bookmark& bookmark = *Bookmark::Instance();
        const Sheet& sheet = **std::ranges::find(mOrder, bookmark.path, &Sheet::path);
        // If the sheet has no row with the remembered id, ShowSheet falls back to its first row.
        if (const AnyTable::Entry* entry = sheet.rows.FindEntry(bookmark.id)) ShowRow({&sheet, entry});
        else ShowSheet(sheet);
    }

    // Music started by PlayClipOf would otherwise play on after the page is left.
    void OnDeactivated() override { Audio::Get().Music().Stop(); }

    // An empty sheet doesn't touch the bookmark, so a reload returns to the last row shown.
    void ShowSheet(const Sheet& sheet) {
        if (sheet.rows.Count() > 0) return ShowRow(RowsOf(sheet).front());
        ListSheets(sheet);
        mRows->Show({});
        mCells->Show({});
        mWholeText->SetText("");
        mHeading->SetText(fmt::format("{} has no rows yet", sheet.path));
    }

    void ShowRow(const Row& chosen) {
        ListSheets(*chosen.sheet);
        std::vector<Line> lines;
        for (const Row& row : RowsOf(*chosen.sheet)) {
            lines.push_back({std::to_string(row.Id()), Summary(row), "", [this, row] { ShowRow(row); }});
        }
        // The distance from the first entry is the index of the line to light: the fourth entry
        // gives 3. This needs RowsOf to keep the order of Entries.
        mRows->Show(std::move(lines), chosen.entry - chosen.sheet->rows.Entries().data());
        mHeading->SetText(fmt::format("{}, line {}", chosen.sheet->path, chosen.entry->line));
        ListCells(chosen);
        // The lists cut a long text to one line, so a language row is written out in full here.
        mWholeText->SetText(chosen.sheet->language ? chosen.ValueOf("text") : "");
        // Path and id are kept rather than the Row, whose pointers are of no use once these sheets
        // are gone.
        Bookmark::Instance()->path = chosen.sheet->path;
        Bookmark::Instance()->id = chosen.Id();
    }

    void ListSheets(const Sheet& chosen) {
        std::vector<Line> lines;
        for (const Sheet* sheet : mOrder) {
            // The dash tells a sheet that doesn't exist from one that has 0 rows.
            const std::string count = sheet->exists ? std::to_string(sheet->rows.Count()) : "-";
            lines.push_back({sheet->Name(), count, "", [this, sheet] { ShowSheet(*sheet); }});
        }
        // Compares addresses, so the chosen sheet must be one of those in mSheets, not a copy.
        mTables->Show(std::move(lines), std::ranges::find(mOrder, &chosen) - mOrder.begin());
    }

    void ListCells(const Row& row) {
        std::vector<Line> lines;
        // Held back until the end, so that references stand above plain values and the rows that
        // use this one.
        std::vector<Line> plain;
        for (const Cell& cell : row.Cells()) {
            const std::string name(cell.field->name);
            const size_t linksBefore = lines.size();
            for (size_t position = 0; position < cell.values.size(); ++position) {
                if (const auto reference = ReferenceIn(row, cell, position)) lines.push_back(LineFor(*reference));
            }
            // A cell without references is written out whole. With firstEntryOnly it is written
            // out even beside its link, so that its other values can be seen too.
            if (lines.size() == linksBefore || MeaningOf(*cell.field).firstEntryOnly)
                plain.push_back({name, Written(cell)});
        }
        for (const Reference& reference : mReferences) {
            const Row& user = reference.from;
            // A reference that names no row gives an empty optional, which equals no row and is
            // passed over here, as is a row that names itself.
            if (user == row || RowNamedBy(*mSheets, reference) != row) continue;
            plain.push_back({"used by", fmt::format("{} {}, {}", user.sheet->Name(), user.Id(), reference.field->name),
                             "", [this, user] { ShowRow(user); }});
        }
        std::ranges::move(plain, std::back_inserter(lines));
        mCells->Show(std::move(lines));
    }

    Line LineFor(const Reference& reference) {
        Line line{std::string(reference.field->name), reference.name};
        // The order of the cases matters: a row to go to wins, then comes the check that the named
        // thing exists, and only what passes it is offered as a picture or a sound.
        if (const std::optional<Row> row = RowNamedBy(*mSheets, reference)) {
            line.remark += "  " + Summary(*row);
            line.click = [this, row] {
                PlayClipOf(*row);
                ShowRow(*row);
            };
        } else if (!Verify(*mSheets, reference)) {
            line.remark += "  (not there yet)";
        } else if (reference.meaning.refers == Refers::Sprite) {
            line.sprite = reference.name;
        } else if (reference.meaning.refers == Refers::SoundClip) {
            line.click = [this, row = reference.from] { PlayClipOf(row); };
        }
        return line;
    }

    void PlayClipOf(const Row& row) const {
        for (const Reference& reference : mReferences) {
            if (reference.from != row || reference.meaning.refers != Refers::SoundClip) continue;
            const Asset<AudioClip> clip = ResourcesManager::LoadResource<AudioClip>(reference.name);
            // Music goes to the player that OnDeactivated stops; other clips are played as single
            // sounds. A clip that doesn't load is passed over.
            if (clip && clip->GetKind() == AudioClip::Kind::Music) Audio::Get().Music().Play(clip->Name());
            else if (clip) Audio::Get().Play(clip);
        }
    }

    static std::string Written(const Cell& cell) { return fmt::to_string(fmt::join(cell.values, ", ")); }

    /// What a person knows a row by: its setting, its name in English, or else its first values.
    std::string Summary(const Row& row) const {
        std::vector<std::string> values;
        for (const Cell& cell : row.Cells()) {
            // In a record the first cell is the whole answer, so the loop ends on its first pass.
            if (row.sheet->file->record) return fmt::format("{} = {}", cell.field->name, Written(cell));
            // Skipping empty cells also makes sure that values.front() below has something to
            // return.
            if (cell.field->name == "index" || Written(cell).empty()) continue;
            if (cell.field->type->kind == ValueKind::Text) return Written(cell);
            if (MeaningOf(*cell.field).refers == Refers::Text) {
                const std::optional<Row> text = mSheets->FindText(ParseNumber<int>(cell.values.front()).value_or(0));
                if (text) return text->ValueOf("text");
            }
            // The loop goes on after three values, because a later cell may still hold a text,
            // which wins over them. Without one, cells of 5, 7, 2 and 9 give "5   7   2".
            if (values.size() < 3) values.push_back(Written(cell));
        }
        return fmt::to_string(fmt::join(values, "   "));
    }

    Link<LineList> mTables;
    Link<LineList> mRows;
    Link<LineList> mCells;
    Link<Label> mHeading;
    Link<Label> mWholeText;

    std::unique_ptr<const Sheets> mSheets;
    std::vector<const Sheet*> mOrder;
    std::vector<Reference> mReferences;
};

DESCRIBE(TablesPage) {
    FIELD(mTables);
    FIELD(mRows);
    FIELD(mCells);
    FIELD(mHeading);
    FIELD(mWholeText);
}

} // namespace gallery
