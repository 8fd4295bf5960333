#pragma once

// MessagePack to and from described records. A record is a map from its fields' exact names, inherited ones included;
// a list is an array; a map has its keys as decimal text; an absent optional is nil; an enum is its number.
// Reading skips unknown keys, and leaves a field as it was where its key is missing, also within an optional that is
// there. Lists and maps are replaced whole. Nil empties a text, a list, a map or an optional, and leaves all else as
// it was.
// A record of which a member lacks its `FIELD` stops the program, wherever it stands inside the one that is handed in.

#include "engine/core/TypeInfo.h"

namespace engine {

/// Stored files begin each record with "_type", its name. What is sent does without. Reading ignores it.
enum class TypeTags { Omit, Write };

/// Deeper nesting than this is refused.
inline constexpr int kMessagePackDepth = 32;

/// Appends to `bytes`. Integers take their shortest form.
void WriteMessagePack(const TypeInfo& type, const void* record, TypeTags tags, std::string& bytes);

/// Safe for any bytes: it never throws, and the memory it takes is bounded by their number. It stops at the first
/// mistake, and the record is then half filled. The reason names the field, never a value.
Result<> ReadMessagePack(const TypeInfo& type, void* record, std::string_view bytes);

// For a member whose type the record doesn't know, as the body in an envelope. Its value is MessagePack already; empty
// stands for nil.
/// `record` has fewer than 15 members.
std::string WithPackedMember(std::string record, std::string_view key, std::string_view value);
/// Empty too where the key is missing, or `record` is none.
std::string_view FindPackedMember(std::string_view record, std::string_view key);

template <class T> std::string ToMessagePack(const T& record, TypeTags tags = TypeTags::Omit) {
    static_assert(std::same_as<typename T::Self, T>, "a derived record needs a DESCRIBED of its own");
    std::string bytes;
    WriteMessagePack(T::StaticType(), &record, tags, bytes);
    return bytes;
}

template <class T> Result<T> FromMessagePack(std::string_view bytes) {
    static_assert(std::same_as<typename T::Self, T>, "a derived record needs a DESCRIBED of its own");
    T record{};
    if (Result<> read = ReadMessagePack(T::StaticType(), &record, bytes); !read) return read.Why();
    return record;
}

} // namespace engine
