/*
 * Turns the text between the brackets of an enum declaration into names and numbers, and looks up
 * one by the other.
 */
#include "engine/core/Enum.h"

#include "engine/core/Assert.h"
#include "engine/core/Text.h"

#include <algorithm>

namespace engine {

EnumInfo::EnumInfo(std::string_view name, std::string_view declaration) : mName(name) {
    // Counts as the language does: "None = -1, Left, Right" gives -1, 0 and 1, since a given value
    // restarts the count.
    int next = 0;
    for (const std::string_view member : Split(declaration, ',')) {
        if (Trim(member).empty()) continue;
        const size_t equals = member.find('=');
        if (equals != std::string_view::npos) {
            const std::optional<int> decimal = ParseNumber<int>(member.substr(equals + 1));
            ASSERT(decimal);
            next = *decimal;
        }
        // Without an equals sign, substr takes the whole piece. The names are views, so the
        // declaration must outlive this object.
        mMembers.push_back({Trim(member.substr(0, equals)), next++});
    }
}

std::vector<std::string_view> EnumInfo::Names() const {
    std::vector<std::string_view> names(mMembers.size());
    std::ranges::transform(mMembers, names.begin(), &Member::name);
    return names;
}

std::optional<int> EnumInfo::ValueOf(std::string_view name) const {
    const auto found = std::ranges::find(mMembers, name, &Member::name);
    return found == mMembers.end() ? std::nullopt : std::optional(found->value);
}

std::string_view EnumInfo::NameOf(int value) const {
    // If two members share a number, the one declared first is found.
    const auto found = std::ranges::find(mMembers, value, &Member::value);
    return found == mMembers.end() ? std::string_view() : found->name;
}

} // namespace engine
