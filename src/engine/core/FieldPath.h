#pragma once

#include "engine/core/TypeInfo.h"

namespace engine {

/// A value somewhere inside a described object. It is good until the list that holds it changes its length.
struct FieldValue {
    const ValueType* type = nullptr;
    void* value = nullptr;
};

/// The field with which a path begins: "mItems" of "mItems[2].mIcon".
std::string_view FirstFieldOf(std::string_view path);

/// Follows a path such as "mItems[2].mIcon" through records and lists. A list grows to hold the entry.
Result<FieldValue> FollowPath(const TypeInfo& type, void* owner, std::string_view path);

} // namespace engine
