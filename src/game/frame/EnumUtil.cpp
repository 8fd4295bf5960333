/*
 * Reads an enum value from text. A number is taken as it stands, whether or not a member has it;
 * otherwise each name between commas is looked up and the values are joined bit by bit.
 */
#include "game/frame/EnumUtil.h"

#include "engine/core/Text.h"

namespace game {
namespace {

std::optional<int> FindMember(const EnumInfo& enumeration, std::string_view name, LetterCase letterCase) {
    // The exact match goes first, so it wins over a member that differs only in case.
    if (const std::optional<int> exact = enumeration.ValueOf(name); exact || letterCase == LetterCase::Exact)
        return exact;
    for (const EnumInfo::Member& member : enumeration.Members()) {
        if (EqualIgnoringCase(member.name, name)) return member.value;
    }
    return std::nullopt;
}

} // namespace

std::optional<int> EnumUtil::TryParse(const EnumInfo& enumeration, std::string_view text, LetterCase letterCase) {
    if (const std::optional<int> number = ParseNumber<int>(text)) return number;

    std::optional<int> flags;
    for (const std::string_view name : Split(text, ',')) {
        const std::optional<int> value = FindMember(enumeration, Trim(name), letterCase);
        // One unknown name refuses the whole text.
        if (!value) return std::nullopt;
        flags = flags.value_or(0) | *value;
    }
    return flags;
}

} // namespace game
