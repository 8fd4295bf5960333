/*
 * Finds what the cells of the tables refer to, and tells whether it exists. ReferenceIn turns one
 * value into a Reference, with files already written as paths without extension, and AllReferences
 * gathers these from the sheets that have no language. Verify first looks for a row through
 * RowNamedBy, and otherwise checks the file, clip or sprite. It relies on names in the form that
 * ReferenceIn gives them.
 */
#include "inspect/References.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Problem.h"
#include "engine/render/Sprite.h"
#include "game/packages/PackageList.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/lookups/EffectTables.h"

#include <algorithm>

namespace inspect {
namespace {

// Works on a copy, since replace_extension changes the path in place. Only the last extension
// goes: "ui/a.b.png" becomes "ui/a.b".
std::string WithoutExtension(const Path& path) {
    return Path(path).replace_extension().string();
}

// A soundType of "Character" gives "characters", and "UI" gives "sounds/ui".
std::string ClipFolderOf(const Row& sound) {
    const std::string type = ToLowerAscii(sound.ValueOf("soundType"));
    return type == "character" ? "characters" : "sounds/" + type;
}

std::string_view RowTypeOf(const Reference& reference) {
    if (reference.meaning.refers != Refers::Sound) return reference.meaning.place;
    // Sounds are split over two tables by their number. A name that is no number parses to an
    // empty optional, which compares as less, and so falls to SoundData.
    return ParseNumber<int>(reference.name) >= EffectTables::kFirstBuiltInSound ? "ResourceSoundData" : "SoundData";
}

/// `path` is a content path. `ending` is that of the files that count.
Result<> VerifyFile(const std::string& path, std::string_view ending) {
    std::vector<std::string> stems;
    const std::string wanted = WithoutExtension(Path(path).filename());
    for (const std::string& file : Assets::Get().List(Path(path).parent_path().string(), ending)) {
        // Both sides lose their extension, so a path matches whether or not it was written with
        // one.
        if (WithoutExtension(file) == WithoutExtension(path)) return {};
        stems.push_back(Path(file).stem());
    }
    // The ending is added only where the path lacks it. An empty ending adds nothing, as every
    // string ends with it.
    return Fail("there is no file {}{}.{}", path, path.ends_with(ending) ? "" : ending,
                DidYouMean(wanted, {stems.begin(), stems.end()}));
}

/// Levels are made from their drawings.
Result<> VerifyLevel(const std::string& name) {
    // The reason from VerifyFile would name the .json, so it is dropped for one that names the
    // drawing.
    if (VerifyFile("levels/" + name, ".json")) return {};
    return Fail("there is no drawing content/levels/{}.level.", name);
}

Result<> VerifyClip(const std::string& path) {
    if (ResourcesManager::LoadResource<AudioClip>(path)) return {};
    const std::vector<std::string> clips = AudioClip::Names(Assets::Get());
    // Cuts off the first folder: "sounds/ui/click" becomes "ui/click". Without a slash, npos + 1
    // wraps to 0 and the whole path stays.
    const std::string name = path.substr(path.find('/') + 1);
    return Fail("there is no sound clip \"{}\".{}", name, DidYouMean(name, {clips.begin(), clips.end()}));
}

} // namespace

// `position` must be less than the number of the cell's values. The result is empty where the
// value refers to nothing.
std::optional<Reference> ReferenceIn(const Row& row, const Cell& cell, size_t position) {
    Meaning meaning = MeaningOf(*cell.field);
    const std::string value(Trim(cell.values[position]));
    // A help page may name a film in the place of its slides.
    if (meaning.refers == Refers::Template && value.ends_with(".mp4")) {
        meaning.refers = Refers::File;
        meaning.place = "videoclips";
    }
    // Numbers below 1, such as "0" or "-1", stand for no reference. A word doesn't parse, counts
    // as 1 and is kept.
    const bool namesNothing = value.empty() || ParseNumber<int64_t>(value).value_or(1) < 1;
    if (namesNothing || (meaning.firstEntryOnly && position > 0)) return std::nullopt;

    // Takes `meaning` by reference, and so sees the change made for films above.
    const auto named = [&](std::string name) { return Reference{row, cell.field, meaning, std::move(name)}; };
    // A film "help/intro.mp4" turns into "videoclips/help/intro" here.
    const auto below = [&](const Path& folder) { return WithoutExtension(folder / value); };
    switch (meaning.refers) {
    case Refers::Text:
    case Refers::Sound:
    case Refers::Row:
    case Refers::Level:
    case Refers::Sprite: return named(value);
    case Refers::File: return named(below(meaning.place));
    case Refers::SoundClip: return named(below(ClipFolderOf(row)));
    case Refers::Template: {
        Reference reference = named(below(meaning.place));
        const std::string bundle = row.ValueOf("bundle");
        // An empty bundle and "1" both leave the template outside the built-in folder, where
        // Verify then looks for it.
        reference.isBuiltIn = !bundle.empty() && bundle != "1";
        return reference;
    }
    // With no default, a compiler can warn when a new kind is missing from this switch.
    case Refers::Nothing:
    case Refers::Price:
    case Refers::Amount: break;
    }
    return std::nullopt;
}

// Gives one entry for each value that refers to something, so a name used in two rows comes twice.
std::vector<Reference> AllReferences(const Sheets& sheets) {
    std::vector<Reference> references;
    for (const Sheet& sheet : sheets.All()) {
        if (sheet.language) continue;
        for (const Row& row : RowsOf(sheet)) {
            for (const Cell& cell : row.Cells()) {
                for (size_t position = 0; position < cell.values.size(); ++position) {
                    if (auto reference = ReferenceIn(row, cell, position)) references.push_back(std::move(*reference));
                }
            }
        }
    }
    return references;
}

// Empty both when the row is missing and when the reference isn't to a row at all;
// `meaning.refers` tells which.
std::optional<Row> RowNamedBy(const Sheets& sheets, const Reference& reference) {
    const Meaning& meaning = reference.meaning;
    const int id = ParseNumber<int>(reference.name).value_or(0);
    if (meaning.refers == Refers::Text) return sheets.FindText(id);
    if (meaning.refers != Refers::Row && meaning.refers != Refers::Sound) return std::nullopt;
    if (meaning.refers == Refers::Sound || meaning.column == "index") return sheets.Find(RowTypeOf(reference), id);
    for (const Row& row : sheets.RowsOfType(meaning.place)) {
        // Other columns are compared as text, so "07" doesn't match "7". The first match wins.
        if (row.ValueOf(meaning.column) == reference.name) return row;
    }
    return std::nullopt;
}

Result<> Verify(const Sheets& sheets, const Reference& reference) {
    const std::string& name = reference.name;
    // Must come before the switch: its cases for Text, Sound and Row fail outright, as they are
    // reached only when no row was found.
    if (RowNamedBy(sheets, reference)) return {};
    switch (reference.meaning.refers) {
    case Refers::Text: return Fail("there is no text {}.", name);
    case Refers::Sound: return Fail("{} has no sound {}.", FileOfType(RowTypeOf(reference)), name);
    case Refers::Row:
        return Fail("{} has no row whose {} is {}.", FileOfType(RowTypeOf(reference)), reference.meaning.column, name);
    case Refers::Level: return VerifyLevel(name);
    case Refers::File: return VerifyFile(ToContentPath(name), "");
    case Refers::SoundClip: return VerifyClip(name);
    case Refers::Template:
        return VerifyFile(std::string(reference.isBuiltIn ? kBuiltInFolder : "") + ToContentPath(name), ".prefab");
    case Refers::Sprite:
        if (const auto sprite = Assets::Get().TryLoad<Sprite>(name); !sprite) return sprite.Why();
        break;
    case Refers::Nothing:
    case Refers::Price:
    case Refers::Amount: break;
    }
    return {};
}

std::string FileOfType(std::string_view rowType) {
    const auto files = AllTableFiles();
    const auto found = std::ranges::find(files, rowType, [](const TableFile& file) { return file.kind.type->name; });
    // The row type must be that of a known table file, for the next line reads through `found`.
    ASSERT(found != files.end());
    return ContentPathOf(found->Source(), found->PathFor("*"));
}

} // namespace inspect
