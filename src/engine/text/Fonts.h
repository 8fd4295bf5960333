#pragma once

#include "engine/core/Service.h"
#include "engine/text/FontChain.h"
#include "engine/text/TextFormat.h"

#include <functional>
#include <map>
#include <set>

namespace engine {

/// Which fonts each role is written in. It begins as "fonts/roles.txt" says.
class Fonts : public Service<Fonts> {
public:
    /// All texts follow, inactive ones too. The fallback fonts stay behind these.
    void SetRole(FontRole role, std::vector<std::string> fontNames);
    FontChain ChainOf(FontRole role);
    /// This number changes whenever the fonts of a role change.
    uint32_t Revision() const { return mRevision; }
    /// Until the roles change: opening a font anew takes half a frame, and all its letters have to be drawn again.
    void Keep(const Asset<Font>& font) { mKept.insert(font); }

    /// Called in the midst of laying out a text, for each letter that none of its fonts has, but others may.
    std::function<void()> onMissingLetter;

private:
    void ReadDefaults();

    bool mHasDefaults = false;
    std::map<FontRole, std::vector<std::string>> mRoles;
    std::vector<std::string> mFallback;
    uint32_t mRevision = 1;
    std::set<Asset<Font>> mKept;
};

} // namespace engine
