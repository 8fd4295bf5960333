/*
 * Compares the tables that the game knows with the files in its two table folders, in both
 * directions: a known table without a file is reported, and so is a file that belongs to no table.
 * On the way, each sheet's ids are checked where two tables share one range between them.
 */
#include "engine/core/Assets.h"
#include "game/tables/lookups/EffectTables.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/lookups/WindowTables.h"
#include "inspect/ContentCheck.h"
#include "inspect/References.h"

#include <algorithm>

namespace inspect {
namespace {

/// Two tables that share one kind of id: the id alone decides in which of them the game looks.
struct Split {
    std::string_view lower;
    std::string_view upper;
    // The first id that belongs to upper; smaller ones belong to lower.
    int firstUpper;
};

// The last id of the game's own texts still belongs to the lower table, hence the + 1; the other
// two constants name the first upper id themselves. Note that for windows the Resource table is
// the lower one.
constexpr std::array kSplits{
    Split{"TextTable", "ResourceTextTable", TextTables::kLastGameTextId + 1},
    Split{"SoundData", "ResourceSoundData", EffectTables::kFirstBuiltInSound},
    Split{"ResourceUIPrefabTable", "UIPrefabTable", WindowTables::kFirstPackageWindow},
};

void CheckIds(const Sheet& sheet) {
    for (const Split& split : kSplits) {
        if (sheet.Type().name != split.lower && sheet.Type().name != split.upper) continue;
        for (const Row& row : RowsOf(sheet)) {
            // If firstUpper were 100, a row 99 would be at home in the lower table, and a row 100
            // there would be sent to the upper.
            const bool isUpper = row.Id() >= split.firstUpper;
            const std::string_view home = isUpper ? split.upper : split.lower;
            if (home == sheet.Type().name) continue;
            row.Complain("index", fmt::format("the game looks for ids {} {} only in {}.", isUpper ? "from" : "below",
                                              split.firstUpper, FileOfType(home)));
        }
    }
}

} // namespace

void CheckFiles(const Sheets& sheets) {
    // Has to be complete before the folders are searched, or files of later sheets would look
    // unknown. It only views the paths, which the sheets have to keep alive.
    std::vector<std::string_view> known;
    for (const Sheet& sheet : sheets.All()) {
        known.push_back(sheet.path);
        if (!sheet.exists) Report({sheet.path, 0, "this file is missing."});
        CheckIds(sheet);
    }
    for (const std::string_view folder : {"tables", "builtin/tables"}) {
        for (const std::string& file : Assets::Get().List(folder, ".csv")) {
            if (std::ranges::find(known, file) != known.end()) continue;
            Report({file, 0, "the game reads no such table." + DidYouMean(file, known)});
        }
    }
}

} // namespace inspect
