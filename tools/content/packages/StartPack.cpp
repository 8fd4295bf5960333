#include "content/packages/StartPack.h"

#include "content/Make.h"
#include "content/fonts/FontsStep.h"
#include "content/packages/Zip.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/PackageList.h"
#include "game/tables/Language.h"

#include <set>

namespace content {
namespace {

using namespace engine;

/// Of content/, beside the packages.
constexpr std::array<std::string_view, 5> kWritten{"builtin", "materials", "shaders", "templates/common",
                                                   "templates/scenes"};

constexpr std::string_view kFontTable = "tables/font.csv";

/// What is typed, and shown in every language: also the box for letters that are still to come, the ⓒ of a licence, and
/// what many have in their names.
constexpr std::array<std::string_view, 3> kForAll{"20-ff", "2010-2027", "□ⓒ★☆♡♥♪"};
/// These come whole, so that Łukasz, Андрій and Γιώργος have their names at once, and friends can read them.
constexpr std::array<std::string_view, 2> kFontsOfNames{"quicksand", "inter"};
/// Has the languages' own names, from which a player chooses. Each font gets these letters, too.
constexpr std::string_view kLanguageNames = "tables/team_language.csv";

/// As `CutFont` wants them.
std::set<std::string> LettersOf(std::string_view text) {
    std::set<std::string> letters;
    for (size_t offset = 0; offset < text.size();)
        letters.insert(fmt::format("{0:x}-{0:x}", static_cast<uint32_t>(ReadCodePoint(text, offset))));
    return letters;
}

/// Those that must show before all fonts are there.
std::vector<Path> TextsIn(const game::Language& language, const Path& sources, game::Letters mostLetters) {
    const auto table = [&](std::string_view name) {
        return sources / fmt::format("{}_{}.csv", name, language.countryCode);
    };
    if (language.letters > mostLetters) return {table("builtin/tables/text_system")};
    std::vector<Path> texts{table("builtin/tables/text_system"), table("tables/text"), table("tables/text_server")};
    if (language.letters == game::Letters::Few) return texts;

    // What most players' own names are written in.
    texts.push_back(sources / fmt::format("fonts/names_{}.txt", language.countryCode));
    // The game shows our web pages too, and the English ones where a language has none of its own.
    const Path site = sources / "site";
    for (const Path& page : FilesBelow(site, ".html")) {
        if (page.parent_path() != site) continue;
        const Path own = site / language.countryCode / page.filename();
        texts.push_back(std::filesystem::exists(own) ? own : page);
    }
    return texts;
}

/// Of each font, the letters of the texts that it must show.
Result<std::map<std::string, std::set<std::string>>> LettersOfFonts(const Path& sources, game::Letters mostLetters) {
    const Result<std::string> table = ReadFile(sources / kFontTable);
    if (!table) return table.Why();
    std::map<std::string, std::set<std::string>> lettersOf;
    for (const game::Language& language : game::kLanguages) {
        std::set<std::string> letters;
        for (const Path& file : TextsIn(language, sources, mostLetters)) {
            const Result<std::string> text = ReadFile(file);
            if (!text) return text.Why();
            letters.merge(LettersOf(*text));
        }
        for (const std::string_view row : Split(*table, '\n')) {
            if (!row.starts_with(fmt::format("{},", language.fontRow))) continue;
            for (const std::string_view font : Split(Trim(row), ','))
                lettersOf[std::string(font)].insert(letters.begin(), letters.end());
        }
    }
    return lettersOf;
}

Result<> PackFonts(const Path& sources, const Path& made, game::Letters letters, const TemporaryFolder& work,
                   const Path& zip) {
    Result<std::map<std::string, std::set<std::string>>> lettersOf = LettersOfFonts(sources, letters);
    if (!lettersOf) return lettersOf.Why();
    const Result<std::string> names = ReadFile(sources / kLanguageNames);
    if (!names) return names.Why();
    Entries entries{{"fonts/roles.txt", sources / "fonts/roles.txt"}};
    for (const Path& font : FilesBelow(made / "fonts", ".otf")) {
        std::set<std::string>& kept = (*lettersOf)[font.stem()];
        kept.insert(kForAll.begin(), kForAll.end());
        kept.merge(LettersOf(*names));
        if (std::ranges::count(kFontsOfNames, font.stem()) > 0) kept.insert("20-ffff");
        const Result<std::string> whole = ReadFile(font);
        const Result<std::string> cut =
            whole ? CutFont(*whole, "0", std::vector(kept.begin(), kept.end())) : whole.Why();
        if (!cut) return cut.Why();
        const Path& file = entries["fonts/" + font.filename().string()] = work / font.filename();
        if (Result<> written = WriteFile(file, *cut); !written) return written;
    }
    return Zip(entries, zip);
}

/// Under the paths at which a page's game looks for them.
Entries FirstFiles(const Path& sources, const Path& made) {
    Entries files;
    const auto add = [&files](std::string_view root, const Path& folder, const Path& file) {
        files[fmt::format("/data/{}/{}", root, file.lexically_relative(folder).generic_string())] = file;
    };
    for (const std::string_view folder : kWritten) {
        for (const Path& file : FilesBelow(sources / folder)) {
            if (file.extension() != ".md") add("written", sources, file);
        }
    }
    for (const std::string_view atlas : game::kBuiltInAtlases) {
        for (const Path& file : FilesBelow(made / "art")) {
            if (file.filename().string().starts_with(fmt::format("{}.", atlas))) add("made", made, file);
        }
    }
    for (const std::string_view sound : game::kBuiltInSounds) {
        if (sound != game::kBuiltInMusic) add("made", made, made / sound);
    }
    for (const std::string_view list : {"assetbundles", "videoclips"})
        add("made", made, made / list / game::BundleManifest::kFileName);
    return files;
}

} // namespace

Result<> WriteStartPack(const Path& sources, const Path& made, const Path& file, game::Letters letters) {
    const TemporaryFolder work;
    Entries files = FirstFiles(sources, made);
    const Path& fonts = files["/data/made/assetbundles/fonts"] = work / "fonts.zip";
    if (Result<> packed = PackFonts(sources, made, letters, work, fonts); !packed) return packed;
    const Path& tables = files["/data/made/assetbundles/tables"] = work / "tables.zip";
    if (Result<> packed = Zip({{std::string(kFontTable), sources / kFontTable}}, tables); !packed) return packed;

    std::string list;
    std::string bytes;
    for (const auto& [path, source] : files) {
        const Result<std::string> content = ReadFile(source);
        if (!content) return content.Why();
        list += fmt::format("{} {}\n", content->size(), path);
        bytes += *content;
    }
    return WriteFile(file, list + "\n" + bytes);
}

} // namespace content
