/*
 * Builds, at compile time, a table of plain functions for each C++ type, through which code that
 * has only a void pointer can copy, read, print or walk a value. The compiler picks the
 * ValueTraits specialisation that fits; its Make starts from a helper such as Copyable, Written or
 * List and may add what else the kind can do. Containers point to the tables of their elements, so
 * tables nest as the types do. The pointer passed in must lead to a living object of just the
 * table's type, as the casts check nothing.
 */
#pragma once

// The `ValueType` of each C++ type that a described field may have. To add one, give the type
//     static constexpr std::string_view kTypeName;  static Result<T> Parse(std::string_view);  std::string ToString()
//     const;
// or specialise `ValueTraits`.

#include "engine/core/Assets.h"
#include "engine/core/Color.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Ref.h"
#include "engine/core/Text.h"
#include "engine/core/TypeInfo.h"

#include <array>
#include <bit>
#include <charconv>
#include <map>
#include <optional>
#include <span>
#include <utility>

namespace engine {

// Inline gives each type one table with one address in the whole program, so element can point to
// it. A type without fitting traits doesn't compile.
template <class T> inline constexpr ValueType kValueType = ValueTraits<T>::Make();

namespace detail {

template <class T> T& As(void* value) {
    return *static_cast<T*>(value);
}
template <class T> const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// The functions not set here stay null, which tells callers what a kind can't do. Copying assigns,
// so the target must already be a constructed T.
template <class T> constexpr ValueType Copyable(ValueKind kind, std::string_view name) {
    const auto copy = [](void* to, const void* from) { As<T>(to) = As<T>(from); };
    return {.kind = kind, .name = name, .size = sizeof(T), .copy = copy};
}

template <class T> void Clear(void* value) {
    As<T>(value) = T();
}

/// A type whose text form is given by `Read(text) -> Result<T>` and `Write(value) -> string`.
template <class T, auto Read, auto Write> constexpr ValueType Written(ValueKind kind, std::string_view name) {
    // Read and Write are template arguments, not captures: only lambdas without captures turn into
    // the plain function pointers of the table.
    ValueType type = Copyable<T>(kind, name);
    type.parse = [](void* value, std::string_view text) -> Result<> {
        Result<T> read = Read(text);
        if (!read) return read.Why();
        As<T>(value) = std::move(*read);
        return {};
    };
    // Through std::invoke, Write may be a function, a member such as T::ToString or an object such
    // as std::identity.
    type.print = [](const void* value) -> std::string { return std::invoke(Write, As<T>(value)); };
    return type;
}

Result<bool> ReadBool(std::string_view text);
Result<int> ReadEnum(const EnumInfo& enumeration, std::string_view text);
Result<Color> ReadColor(std::string_view text);
std::string WriteColor(Color color);
/// One number stands for all of them.
Result<> ReadFloats(std::span<float> numbers, std::string_view text);
std::string WriteFloats(std::span<const float> numbers);
/// Elements are parted by ";", or by "," where there is no ";" and an element is a single word or number.
Result<> ReadList(const ValueType& type, void* list, std::string_view text);
std::string WriteList(const ValueType& type, const void* list);

template <class T> Result<T> ReadNumber(std::string_view text) {
    if (const std::optional<T> number = ParseNumber<T>(text)) return *number;
    // The second parse only picks the message: for an unsigned byte "300" is out of range, while
    // "abc" is no whole number.
    if (std::integral<T> && ParseNumber<int64_t>(text)) return Fail("{} is out of range.", Trim(text));
    return Fail("\"{}\" is no {}number.", text, std::integral<T> ? "whole " : "");
}

// fmt writes a fraction with the fewest digits that read back as the same number, and a bool as
// the word that ReadBool understands.
template <class T> std::string WriteNumber(T number) {
    return fmt::format("{}", number);
}

// T must consist of floats and nothing else, as its bytes are taken over as they are; 12 bytes
// make three numbers. Where the sizes differ, bit_cast doesn't compile.
template <class T> constexpr ValueType Floats(std::string_view name) {
    using Numbers = std::array<float, sizeof(T) / sizeof(float)>;
    constexpr auto read = [](std::string_view text) -> Result<T> {
        Numbers numbers{};
        if (Result<> done = ReadFloats(numbers, text); !done) return done.Why();
        return std::bit_cast<T>(numbers);
    };
    constexpr auto write = [](const T& value) { return WriteFloats(std::bit_cast<Numbers>(value)); };
    ValueType type = Written<T, read, write>(ValueKind::Floats, name);
    type.floatCount = std::tuple_size_v<Numbers>;
    return type;
}

template <class T> constexpr ValueType List() {
    ValueType type = Copyable<T>(ValueKind::List, "list");
    type.element = &kValueType<typename T::value_type>;
    type.clear = Clear<T>;
    type.count = [](const void* list) { return As<T>(list).size(); };
    type.at = [](void* list, size_t index) -> void* { return &As<T>(list)[index]; };
    type.resize = [](void* list, size_t count) {
        // A std::array has no resize and keeps its length: with four elements, a count of 3 is
        // accepted and 5 is refused.
        if constexpr (requires { As<T>(list).resize(count); }) As<T>(list).resize(count);
        return count <= As<T>(list).size();
    };
    type.parse = [](void* list, std::string_view text) {
        // Filled apart from the target, since ReadList writes element by element. For an array of
        // four ints, "1,2" gives 1, 2, 0, 0, whatever stood there before.
        T read{};
        Result<> done = ReadList(kValueType<T>, &read, text);
        if (done) As<T>(list) = std::move(read);
        return done;
    };
    type.print = [](const void* list) { return WriteList(kValueType<T>, list); };
    return type;
}

template <class Key> void VisitEntry(const Key& key, const void* value, const ValueType::Visitor& visit) {
    if constexpr (std::integral<Key>) {
        // Room for the longest 64-bit number, which has 20 characters. The key's text is gone
        // after the call, here as in the other branch, so a visitor that keeps it must copy it.
        std::array<char, 24> digits;
        visit({digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), key).ptr}, value);
    } else {
        visit(kValueType<Key>.print(&key), value);
    }
}

// Sets neither parse nor print, so a map as a whole has no text form; only its keys need one.
template <class T> constexpr ValueType Map() {
    using Key = typename T::key_type;
    ValueType type = Copyable<T>(ValueKind::Map, "map");
    type.element = &kValueType<typename T::mapped_type>;
    type.clear = Clear<T>;
    type.count = [](const void* map) { return As<T>(map).size(); };
    type.forEach = [](const void* map, const ValueType::Visitor& visit) {
        for (const auto& [key, value] : As<T>(map)) VisitEntry(key, &value, visit);
    };
    type.entry = [](void* map, std::string_view text) -> void* {
        Key key{};
        // The key is read first, so a bad one adds nothing. A missing key gets a default value,
        // whose address is returned to be filled.
        return kValueType<Key>.parse(&key, text) ? &As<T>(map)[key] : nullptr;
    };
    return type;
}

} // namespace detail

// bool counts as integral too, but this full specialisation wins, so its text is a word and not a
// digit.
template <> struct ValueTraits<bool> {
    static constexpr ValueType Make() {
        using namespace detail;
        ValueType type = Written<bool, ReadBool, WriteNumber<bool>>(ValueKind::Bool, "bool");
        type.getInteger = [](const void* value) -> int64_t { return As<bool>(value); };
        type.setInteger = [](void* value, int64_t number) {
            As<bool>(value) = number != 0;
            return true;
        };
        return type;
    }
};

template <std::integral T> struct ValueTraits<T> {
    static constexpr ValueType Make() {
        using namespace detail;
        // Named by size alone: signed and unsigned numbers of four bytes are both called int.
        const std::string_view name = sizeof(T) == 1   ? "byte"
                                      : sizeof(T) == 2 ? "short"
                                      : sizeof(T) == 4 ? "int"
                                                       : "long";
        ValueType type = Written<T, ReadNumber<T>, WriteNumber<T>>(ValueKind::Integer, name);
        type.getInteger = [](const void* value) { return static_cast<int64_t>(As<T>(value)); };
        type.setInteger = [](void* value, int64_t number) {
            // For an unsigned byte, 300 and -1 are refused and the old value stays.
            if (std::in_range<T>(number)) As<T>(value) = static_cast<T>(number);
            return std::in_range<T>(number);
        };
        return type;
    }
};

template <std::floating_point T> struct ValueTraits<T> {
    static constexpr ValueType Make() {
        using namespace detail;
        constexpr bool single = std::same_as<T, float>;
        ValueType type = Written<T, ReadNumber<T>, WriteNumber<T>>(ValueKind::Real, single ? "float" : "double");
        type.getReal = [](const void* value) -> double { return As<T>(value); };
        type.setReal = [](void* value, double number) { As<T>(value) = static_cast<T>(number); };
        // A double isn't a float in memory, so it counts 0 and isn't blended as one.
        type.floatCount = single ? 1 : 0;
        return type;
    }
};

template <> struct ValueTraits<std::string> {
    // Can't fail, and keeps blanks at the ends, unlike the readers of numbers and enums.
    static Result<std::string> Read(std::string_view text) { return std::string(text); }
    static constexpr ValueType Make() {
        ValueType type = detail::Written<std::string, Read, std::identity{}>(ValueKind::Text, "text");
        type.clear = detail::Clear<std::string>;
        return type;
    }
};

template <NamedEnum T> struct ValueTraits<T> {
    static Result<T> Read(std::string_view text) {
        const Result<int> number = detail::ReadEnum(EnumOf<T>(), text);
        if (!number) return number.Why();
        return static_cast<T>(*number);
    }
    static std::string Write(T value) { return std::string(EnumName(value)); }
    static constexpr ValueType Make() {
        using namespace detail;
        ValueType type = Written<T, Read, Write>(ValueKind::Enum, "enum");
        type.enumeration = EnumOf<T>;
        type.getInteger = [](const void* value) { return static_cast<int64_t>(As<T>(value)); };
        type.setInteger = [](void* value, int64_t number) {
            // The number only has to fit an int; it isn't looked up among the names, as a text is.
            if (std::in_range<int>(number)) As<T>(value) = static_cast<T>(number);
            return std::in_range<int>(number);
        };
        return type;
    }
};

template <> struct ValueTraits<Vec2> {
    static constexpr ValueType Make() { return detail::Floats<Vec2>("vector2"); }
};

template <> struct ValueTraits<Vec3> {
    static constexpr ValueType Make() { return detail::Floats<Vec3>("vector3"); }
};

template <> struct ValueTraits<Vec4> {
    static constexpr ValueType Make() { return detail::Floats<Vec4>("vector4"); }
};

template <> struct ValueTraits<Rect> {
    static constexpr ValueType Make() { return detail::Floats<Rect>("rectangle"); }
};

template <> struct ValueTraits<Color> {
    static constexpr ValueType Make() {
        ValueType type = detail::Written<Color, detail::ReadColor, detail::WriteColor>(ValueKind::Floats, "colour");
        // Set by hand, because Written knows only the text form. Like the vectors, a colour can
        // then be blended channel by channel.
        type.floatCount = 4;
        return type;
    }
};

// For types that bring their own text form. One that is also DESCRIBED would match two
// specialisations, neither of them stricter, and not compile.
template <class T>
    requires requires(std::string_view text) { T::Parse(text); }
struct ValueTraits<T> {
    static constexpr ValueType Make() {
        return detail::Written<T, T::Parse, &T::ToString>(ValueKind::Other, T::kTypeName);
    }
};

template <class T> struct ValueTraits<Asset<T>> {
    static Result<Asset<T>> Read(std::string_view name) {
        // No name means no asset, which is also how Write prints an absent one, so the two agree.
        if (name.empty()) return Asset<T>();
        return Assets::Get().TryLoad<T>(name);
    }
    static std::string Write(const Asset<T>& asset) { return asset ? std::string(asset->Name()) : ""; }
    static constexpr ValueType Make() { return detail::Written<Asset<T>, Read, Write>(ValueKind::Asset, "asset"); }
};

template <class T> struct ValueTraits<std::vector<T>> {
    static constexpr ValueType Make() { return detail::List<std::vector<T>>(); }
};

template <class T, size_t Count> struct ValueTraits<std::array<T, Count>> {
    static constexpr ValueType Make() { return detail::List<std::array<T, Count>>(); }
};

template <class Key, class Value> struct ValueTraits<std::map<Key, Value>> {
    static constexpr ValueType Make() { return detail::Map<std::map<Key, Value>>(); }
};

template <class Key, class Value> struct ValueTraits<OrderedMap<Key, Value>> {
    static constexpr ValueType Make() { return detail::Map<OrderedMap<Key, Value>>(); }
};

template <class T> struct ValueTraits<std::optional<T>> {
    static constexpr ValueType Make() {
        using namespace detail;
        using Optional = std::optional<T>;
        // There is no text form for the whole: the value inside is reached through held or fill
        // and handled with element.
        ValueType type = Copyable<Optional>(ValueKind::Optional, "optional");
        type.element = &kValueType<T>;
        type.clear = Clear<Optional>;
        type.held = [](const void* value) -> const void* {
            return As<Optional>(value) ? &*As<Optional>(value) : nullptr;
        };
        // emplace discards what was there, so the new value starts from its defaults.
        type.fill = [](void* value) -> void* { return &As<Optional>(value).emplace(); };
        return type;
    }
};

// A class that merely inherits from a DESCRIBED one has the Self of its base, so it isn't taken
// for a record and its own members can't be overlooked.
template <class T>
    requires std::same_as<typename T::Self, T>
struct ValueTraits<T> {
    static constexpr ValueType Make() {
        ValueType type = detail::Copyable<T>(ValueKind::Record, "record");
        // The function is kept, not its result: the table stays a compile-time constant, and a
        // record can hold a list of itself.
        type.record = T::StaticType;
        return type;
    }
};

/// There is none for `Ref`: a field that a template fills must outlast the pool.
template <class T> struct ValueTraits<Link<T>> {
    static constexpr ValueType Make() {
        using namespace detail;
        ValueType type = Copyable<Link<T>>(ValueKind::Link, "link");
        type.target = [](const void* link) -> Referable* { return As<Link<T>>(link).Get(); };
        type.bind = [](void* link, Referable* target) {
            // A null target and one of the wrong class both give null here, hence the further
            // tests: null unbinds the link, a wrong class leaves it as it was.
            T* fitting = dynamic_cast<T*>(target);
            if (fitting || !target) As<Link<T>>(link) = fitting;
            return fitting || !target;
        };
        return type;
    }
};

} // namespace engine
