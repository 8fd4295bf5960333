#pragma once

// JSON to and from described records. Members go by their fields' exact names; one that is absent or null leaves
// its field as it was, but null empties an optional. A map is an object.
// An enum is written by name and read by name or number; a vector is {"x": 1, "y": 2};
// whatever else has a text form, a colour or an asset, is a string.

#include "engine/core/Problem.h"
#include "engine/core/ValueTypes.h"

namespace engine {

/// Files of a later version may have members that we don't know; in our own content they are typing mistakes.
enum class UnknownMembers { Ignore, Refuse };

/// Reads UTF-8, with or without a byte-order mark, and stops at the first mistake: the record is then half filled.
/// `file` is only for the problem.
[[nodiscard]] std::optional<Problem> ReadJson(const TypeInfo& type, void* record, std::string_view text,
                                              std::string_view file, UnknownMembers unknown);

/// The same for any value, such as a list.
[[nodiscard]] std::optional<Problem> ReadJson(const ValueType& type, void* value, std::string_view text,
                                              std::string_view file, UnknownMembers unknown);

/// Indented, members in the order of the description. Links and calls are left out.
std::string WriteJson(const TypeInfo& type, const void* record);
std::string WriteJson(const ValueType& type, const void* value);

/// The description of a record, or of a list or a map.
template <class T> const auto& JsonTypeOf() {
    if constexpr (requires { T::StaticType(); }) return T::StaticType();
    else return kValueType<T>;
}

/// The reason of a failure names file, line and member.
template <class T>
Result<T> FromJson(std::string_view text, std::string_view file, UnknownMembers unknown = UnknownMembers::Ignore) {
    T record{};
    if (const auto problem = ReadJson(JsonTypeOf<T>(), &record, text, file, unknown))
        return Failure{problem->ToString()};
    return record;
}

template <class T> std::string ToJson(const T& record) {
    return WriteJson(JsonTypeOf<T>(), &record);
}

} // namespace engine
