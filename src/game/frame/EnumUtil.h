#pragma once

#include "engine/core/Enum.h"
#include "game/frame/Game.h"

namespace game {

enum class LetterCase { Ignored, Exact };

namespace EnumUtil {

std::optional<int> TryParse(const EnumInfo& enumeration, std::string_view text, LetterCase letterCase);

/// A member's name, several with commas (their flags are joined), or any decimal number.
template <NamedEnum E> std::optional<E> TryParse(std::string_view text, LetterCase letterCase = LetterCase::Ignored) {
    const std::optional<int> number = TryParse(EnumOf<E>(), text, letterCase);
    return number ? std::optional(static_cast<E>(*number)) : std::nullopt;
}

template <NamedEnum E> bool Contains(int number) {
    return !EnumOf<E>().NameOf(number).empty();
}

/// None unless a member has this number.
template <NamedEnum E> std::optional<E> TryParse(int number) {
    return Contains<E>(number) ? std::optional(static_cast<E>(number)) : std::nullopt;
}

/// The value 0 unless a member has this number.
template <NamedEnum E> E Parse(int number) {
    return TryParse<E>(number).value_or(E{});
}

} // namespace EnumUtil

/// The value 0 for a text that `EnumUtil::TryParse` can't read.
template <NamedEnum E> E ToEnum(std::string_view text) {
    return EnumUtil::TryParse<E>(text).value_or(E{});
}

} // namespace game
