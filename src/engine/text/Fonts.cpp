/*
 * Keeps a list of font names for each role and builds font chains from them, with the fallback
 * names behind. The defaults are read when a chain is first asked for, and again at the first
 * request after a role is set. Each set also drops the kept fonts and raises the revision.
 */
#include "engine/text/Fonts.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"
#include "engine/text/WordLines.h"

namespace engine {

void Fonts::SetRole(FontRole role, std::vector<std::string> fontNames) {
    mRoles[role] = std::move(fontNames);
    mKept.clear();
    mHasDefaults = false; // A new package may bring others.
    ++mRevision;
}

FontChain Fonts::ChainOf(FontRole role) {
    // Marked as read before the reading, so a file that fails is reported once and not at every
    // chain.
    if (!std::exchange(mHasDefaults, true)) ReadDefaults();
    std::vector<std::string> names = mRoles[role];
    names.insert(names.end(), mFallback.begin(), mFallback.end());
    return FontChain(names);
}

void Fonts::ReadDefaults() {
    const std::string file = "fonts/roles.txt";
    const Result<std::string> text = Assets::Get().Read(file);
    if (!text) return Report({file, 0, text.Reason()});

    for (const WordLine& line : ReadWordLines(*text)) {
        const std::string& key = line.words[0];
        const std::vector names(line.words.begin() + 1, line.words.end());
        if (const std::optional<FontRole> role = ParseEnum<FontRole>(key)) {
            // A role that has names already keeps them, so one set before the first chain wins
            // over the file.
            mRoles.try_emplace(*role, names);
        } else if (key == "Fallback") {
            mFallback = names;
        } else {
            const std::string hint = DidYouMean(key, EnumOf<FontRole>().Names());
            Report({file, line.number, fmt::format("there is no role \"{}\".{}", key, hint)});
        }
    }
}

} // namespace engine
