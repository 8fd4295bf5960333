/*
 * Compares the text tables of each language with English, then looks for ids that nothing answers.
 * CheckTexts leads: it pairs each sheet with the English one of the same file, so it needs the
 * sheets of a file together with English first. After that it asks for doubled ids, for the ids
 * that code and templates name, and for letters that a language's own fonts lack. PlacesIn and
 * HasStrayBrace judge one text and report nothing themselves; the checks pass their findings on
 * through Report, or through Complain on the row or attribute at fault.
 */
#include "engine/core/Assets.h"
#include "engine/core/Xml.h"
#include "engine/text/FontChain.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/TextRows.h"
#include "inspect/ContentCheck.h"

#include <fmt/ranges.h>

#include <set>

namespace inspect {
namespace {

/// "{0} {1}" for a text with these two, in whatever order and form.
std::string PlacesIn(std::string_view text) {
    // The set sorts the places and drops repeats, so "{1} of {0}, {1}" and "{0}: {1}" both give
    // "{0} {1}" and count as equal.
    std::set<std::string> places;
    for (size_t at = text.find('{'); at != std::string_view::npos; at = text.find('{', at + 1)) {
        const size_t end = text.find_first_not_of("0123456789", at + 1);
        // No digit follows the brace, as in "{{", or the text ends within the digits.
        if (end == at + 1 || end == std::string_view::npos) continue;
        // The form is cut off: "{1:n0}" ends its digits at the colon, so "{1" is kept and closed
        // again as "{1}". A translation may thus format a number otherwise than English does.
        if (text.find('}', end) != std::string_view::npos) places.insert(std::string(text.substr(at, end - at)) + '}');
    }
    return places.empty() ? "none" : fmt::to_string(fmt::join(places, " "));
}

/// True for a brace that is neither doubled nor part of a place like {0} or {1:n0}; the player would see it.
bool HasStrayBrace(std::string_view text) {
    // Braces are taken in pairs, each with the next one in the text. A last brace without a
    // partner is stray.
    for (size_t at = text.find_first_of("{}"); at != text.npos; at = text.find_first_of("{}", at + 1)) {
        const size_t next = text.find_first_of("{}", at + 1);
        if (next == text.npos) return true;
        const std::string_view inside = text.substr(at + 1, next - at - 1);
        const bool isDoubled = inside.empty() && text[at] == text[next];
        // Of "1:n0" or "1,5" just the part before the sign must be a number.
        const bool isPlace =
            text[at] == '{' && text[next] == '}' && ParseNumber<int>(inside.substr(0, inside.find_first_of(",:")));
        if (!isDoubled && !isPlace) return true;
        // The partner is used up, so the search goes on behind it. Otherwise the closing brace of
        // "{0}" would be taken for the start of a new pair.
        at = next;
    }
    return false;
}

/// English is the measure: the others are translated from it.
void CompareWithEnglish(const Sheet& sheet, const Sheet& english) {
    // A missing text has no row to complain at, so it is reported for the sheet as a whole, with
    // the English line to copy from.
    for (const Row& original : RowsOf(english)) {
        if (sheet.rows.FindEntry(original.Id())) continue;
        Report({sheet.path, 0,
                fmt::format("text {} is missing; {} has it in line {}.", original.Id(), english.path,
                            original.entry->line)});
    }
    for (const Row& row : RowsOf(sheet)) {
        const AnyTable::Entry* original = english.rows.FindEntry(row.Id());
        if (!original) {
            row.Complain("index", fmt::format("{} has no text {}.", english.path, row.Id()));
            continue;
        }
        const std::string& text = row.As<TextRow>().text;
        // The English entry is put back into a Row with its sheet, because As reads through a Row.
        const std::string wanted = PlacesIn(Row{&english, original}.As<TextRow>().text);
        // One complaint for each text: the first that fits ends the chain, and the places are
        // compared last.
        if (Trim(text).empty()) row.Complain("text", "this text is empty.");
        else if (HasStrayBrace(text)) row.Complain("text", "a brace here is no part of a place to fill, like {0}.");
        else if (text.find('\'') != text.npos) row.Complain("text", "a straight apostrophe stands off: write ’.");
        else if (PlacesIn(text) != wanted) {
            row.Complain("text", fmt::format("its places to fill are {}, but in English {}.", PlacesIn(text), wanted));
        }
    }
}

/// The fallback fonts don't count: a letter from one of them looks foreign among the others. Only ’ suits any.
void CheckLetters(const Sheets& sheets, const Language& language) {
    const std::optional<Row> row = sheets.Find("ResourceFontTable", language.fontRow);
    if (!row)
        return Report({"tables/font.csv", 0,
                       fmt::format("row {} for \"{}\" is missing.", language.fontRow, language.countryCode)});

    const auto& fonts = row->As<ResourceFontTable>();
    // The set spares the second round if label and text share a font.
    for (const std::string& name : std::set{fonts.font_label, fonts.font}) {
        const Asset<Font> font = LocailManager::LoadFont(name);
        if (!font) continue;
        // A chain of its own for each font, so that neither of the two can fill the other's gaps.
        FontChain chain;
        chain.PutFirst(font);
        for (const Row& text : TextsOf(sheets, language)) {
            const std::string missing = chain.MissingLetters(text.As<TextRow>().text);
            // A text that lacks ’ alone passes.
            if (!missing.empty() && missing != "’")
                text.Complain("text", fmt::format("the font {} lacks these letters: {}", name, missing));
        }
    }
}

// Walks down the whole tree of a template. A StringKey of 0, below 0 or without a number is passed
// over as naming no text.
void CheckStringKeys(const Sheets& sheets, const XmlElement& element) {
    for (const XmlAttribute& attribute : element.attributes) {
        const int id = attribute.name == "StringKey" ? ParseNumber<int>(attribute.value).value_or(0) : 0;
        if (id <= 0) continue;
        if (!sheets.FindText(id)) attribute.Complain("there is no text {}.", id);
    }
    for (const XmlElement& child : element.children) CheckStringKeys(sheets, child);
}

void CheckTemplateTexts(const Sheets& sheets) {
    for (const std::string_view folder : {"templates", "builtin/templates"}) {
        for (const std::string& file : Assets::Get().List(folder, ".prefab")) {
            const Result<std::string> text = Assets::Get().Read(file);
            // The plain search comes first, so that files without the word needn't be parsed. A
            // file that can't be read or parsed is skipped here.
            if (!text || text->find("StringKey") == std::string::npos) continue;
            if (const std::optional<XmlElement> root = ReadXml(*text, file)) CheckStringKeys(sheets, *root);
        }
    }
}

} // namespace

void CheckTexts(const Sheets& sheets) {
    // The sheets of one file stand together, English first.
    const Sheet* english = nullptr;
    for (const Sheet& sheet : sheets.All()) {
        if (sheet.language == &kLanguages.front()) english = &sheet;
        // English is compared with itself too. That finds nothing missing, but it does show its
        // own empty texts, stray braces and straight apostrophes.
        if (sheet.language && sheet.exists && english->exists) CompareWithEnglish(sheet, *english);
    }
    for (const Row& text : TextsOf(sheets, kLanguages.front())) {
        // FindText gives the one row that answers for an id. If that is another row than this one,
        // two rows share the id, and this one is never shown.
        const std::optional<Row> shown = sheets.FindText(text.Id());
        if (shown && shown != text)
            text.Complain("index", fmt::format("{} has this id too, and wins.", shown->sheet->path));
    }
    // The members are read from the enum itself, so a new TextId is checked without a change here.
    for (const auto& [name, id] : EnumOf<TextId>().Members()) {
        if (sheets.FindText(id)) continue;
        Report(
            {"src/game/tables/TextIds.h", 0, fmt::format("code asks for text {} ({}), which no file has.", id, name)});
    }
    CheckTemplateTexts(sheets);
    for (const Language& language : kLanguages) CheckLetters(sheets, language);
}

} // namespace inspect
