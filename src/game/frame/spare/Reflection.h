#pragma once

#include "engine/core/Result.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/EnumUtil.h"

namespace game {

/// Each described type that derives from `base`, directly or not, in the order of their names.
inline std::vector<const TypeInfo*> GetAllDerivedTypes(const TypeInfo& base) {
    std::vector<const TypeInfo*> derived;
    for (const std::string_view name : TypeNames()) {
        const TypeInfo* type = FindType(name);
        if (type != &base && type->DerivesFrom(base)) derived.push_back(type);
    }
    return derived;
}

/// The limits within which an editor would let a field's range be set.
struct MinMaxRangeAttribute {
    float minLimit = 0;
    float maxLimit = 0;
};

namespace EnumUtil {

/// As `TryParse`, for a caller that passes the reason on.
template <NamedEnum E> Result<E> Parse(std::string_view text, LetterCase letterCase = LetterCase::Ignored) {
    if (const std::optional<E> value = TryParse<E>(text, letterCase)) return *value;
    return Fail("\"{}\" names no member of the enumeration.", text);
}

} // namespace EnumUtil

} // namespace game
