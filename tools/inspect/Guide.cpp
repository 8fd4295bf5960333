/*
 * Writes the page about the tables as Markdown. TablesGuide puts the fixed introduction first,
 * then a section for each table file, then those for the server's files. A section goes through
 * the fields of a row type and writes a line for each: name, type, meaning, and the default as a
 * freshly made row holds it. So the page follows the row types and their descriptions, and just
 * the introduction is written by hand.
 */
#include "inspect/Guide.h"

#include "inspect/References.h"
#include "server/Catalogue.h"

#include <fmt/ranges.h>

namespace inspect {
namespace {

// Goes into the page word for word, line breaks included.
constexpr std::string_view kIntroduction = R"(# The tables

`./test` writes this page from the descriptions in `src/game/tables/rows`: change those, not this.

Edit a file below `content/`, then press F5 in the gallery or run `./test content`: each mistake is named with file,
line and column. The gallery's page *Tables* shows what an id names, and who uses a row.

## How to write a file
- UTF-8. The first line names the columns exactly as below; the first is `index`, unique and never 0.
- A column that is left out has its default. A column `note` is for people, and the game doesn't read it.
- Numbers use ".". A list is `"{1,2,3}"`, a list of vectors `"{(1,2),(3,4)}"`. An id of 0 names nothing.
- A cell with a comma stands in straight quotes. Inside a text write “ and ”, `\n` for a new line, and no `|`.
- A `*` in a file's name is the language: en, kr, jp, cn, tw, es, pt. English comes first, and has the notes.
  How each language speaks, and what it calls things: [texts.md](texts.md).
  A new text takes the next free id of its feature's block: `src/game/tables/TextIds.h` lists them at its end. Names of
  things have 21000000 + id for blocks, 22000000 + id for items, 23000000 + id for their descriptions, and 24000000 + id
  for avatars.
- Paths of templates and clips are package paths; `src/game/packages/PackageList.h` tells their folders.
- A row of `item.csv`, `package.csv` or `shop.csv` that was ever sold stays as it is: [server.md](server.md#patches).
- What is "not used" changes nothing. What is "set aside" works only for a part that waits in a `spare/` folder.
)";

std::string TypeOf(const ValueType& type) {
    // Calls itself for the element, so a list of an enumeration spells out the names that a cell
    // may hold.
    if (type.kind == ValueKind::List) return "list of " + TypeOf(*type.element);
    if (type.kind == ValueKind::Enum) return fmt::to_string(fmt::join(type.enumeration().Names(), ", "));
    return std::string(type.name);
}

// Puts the file's name behind the reference at the start of a meaning: "x: y" becomes "x
// (`file.csv`): y". Meanings that name no row stay as they are.
std::string WordsFor(const Field& field) {
    const Meaning meaning = MeaningOf(field);
    if (meaning.refers != Refers::Row) return std::string(field.meaning);
    // Without a colon the whole meaning is the reference, and nothing follows the file's name.
    const std::string_view reference = field.meaning.substr(0, field.meaning.find(':'));
    return fmt::format("{} (`{}`){}", reference, Path(FileOfType(meaning.place)).filename().string(),
                       field.meaning.substr(reference.size()));
}

/// "`block.csv` explodeRange" for each column that names rows of this type.
std::vector<std::string> ColumnsThatName(const TypeInfo& type) {
    std::vector<std::string> columns;
    for (const TableFile& file : AllTableFiles()) {
        std::vector<std::string_view> names;
        // A settings file has a record, whose fields are its keywords; other files have the type
        // of their rows. SectionOf makes the same choice.
        for (const Field& field : (file.record ? file.record : file.kind.type)->fields) {
            const Meaning meaning = MeaningOf(field);
            if (meaning.refers == Refers::Row && meaning.place == type.name) names.push_back(field.name);
        }
        // Files without such a column are left out, so an empty result means that no table names
        // this type.
        if (!names.empty()) columns.push_back(fmt::format("`{}` ({})", file.name, fmt::join(names, ", ")));
    }
    return columns;
}

// The blank row must be of the given type, because each field reads its default out of it. The
// text begins with two line breaks: a Markdown table needs an empty line between it and the
// paragraph above.
std::string FieldsOf(const TypeInfo& type, const AnyRow& blank, std::string_view head = "column") {
    std::string text = fmt::format("\n\n| {} | type | meaning | default |\n|---|---|---|---|\n", head);
    for (const Field& field : type.fields) {
        text += fmt::format("| `{}` | {} | {} | {} |\n", field.name, TypeOf(*field.type), WordsFor(field),
                            field.type->print(field.In(blank.Get())));
    }
    return text;
}

std::string SectionOf(const TableFile& file) {
    const TypeInfo& type = file.record ? *file.record : *file.kind.type;
    // The star takes the place of the language, so a file with several languages gets a single
    // heading.
    std::string text = fmt::format("\n## {}\n`{}`.", ContentPathOf(file.Source(), file.PathFor("*")), type.name);
    if (file.record) text += " Its columns are `index`, `keyword` and `value`: one row for each setting.";
    if (const auto users = ColumnsThatName(type); !users.empty())
        text += fmt::format(" Named by {}.", fmt::join(users, ", "));
    // In a settings file the fields are rows instead of columns, and so the head of the first
    // column changes.
    return text + (file.record ? FieldsOf(type, file.makeRecord(), "keyword") : FieldsOf(type, file.kind.make()));
}

// For files that SectionOf can't serve because they have no TableFile: the row type is given by
// the caller, and the name is written as it stands.
template <class Row> std::string SectionOfServer(std::string_view file) {
    const RowKind kind = KindOf<Row>();
    return fmt::format("\n## server/{}\n`{}`.{}", file, kind.type->name, FieldsOf(*kind.type, kind.make()));
}

} // namespace

std::string TablesGuide() {
    std::string text(kIntroduction);
    for (const TableFile& file : AllTableFiles()) text += SectionOf(file);
    // A new kind of server file needs its own call here, as these aren't found by themselves.
    return text + SectionOfServer<server::ScheduledEvent>("events.csv") +
           SectionOfServer<server::Coupon>("coupons.csv") + SectionOfServer<server::Notice>("notices.csv");
}

} // namespace inspect
