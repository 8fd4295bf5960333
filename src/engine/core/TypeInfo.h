#pragma once

#include "engine/core/Result.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class EnumInfo;
class Referable;
struct TypeInfo;

enum class ValueKind {
    Bool,
    Integer,
    Real,
    Text,
    Enum,
    Floats, ///< A vector, a rectangle or a colour.
    Asset,
    List,
    Map,
    Optional,
    Record,
    Link,
    Call,
    Other, ///< Known by its text form, if it has one.
};

/// What a reader or writer can do with a value without knowing its C++ type. What doesn't apply to a kind is null.
struct ValueType {
    ValueKind kind = ValueKind::Other;
    std::string_view name;
    size_t size = 0; ///< In bytes.
    void (*copy)(void* to, const void* from) = nullptr;
    /// Text, List, Map, Optional: makes it empty.
    void (*clear)(void* value) = nullptr;

    // The form in which templates write it. A failed parse leaves the value as it was.
    Result<> (*parse)(void* value, std::string_view text) = nullptr;
    std::string (*print)(const void* value) = nullptr;

    // Bool, Integer, Enum. Setting answers false for a number that doesn't fit.
    int64_t (*getInteger)(const void* value) = nullptr;
    bool (*setInteger)(void* value, int64_t number) = nullptr;
    const EnumInfo& (*enumeration)() = nullptr;

    // Real
    double (*getReal)(const void* value) = nullptr;
    void (*setReal)(void* value, double number) = nullptr;
    /// Above 0: the value is just so many floats in a row, and can be blended.
    int floatCount = 0;

    // List, Map, Optional: what it holds. List, Map: how many.
    const ValueType* element = nullptr;
    size_t (*count)(const void* container) = nullptr;

    // List. Resizing answers false where the length is fixed and smaller.
    bool (*resize)(void* list, size_t count) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;

    // Map. Keys go by their text form. `entry` finds or adds one, and answers null for a text that is no key.
    using Visitor = std::function<void(std::string_view key, const void* value)>;
    void (*forEach)(const void* map, const Visitor& visit) = nullptr;
    void* (*entry)(void* map, std::string_view key) = nullptr;

    // Optional. `held` answers null for an absent value; `fill` makes a fresh one.
    const void* (*held)(const void* optional) = nullptr;
    void* (*fill)(void* optional) = nullptr;

    // Record
    const TypeInfo& (*record)() = nullptr;

    // Link. Binding answers false for a target of another class.
    bool (*bind)(void* link, Referable* target) = nullptr;
    Referable* (*target)(const void* link) = nullptr;
};

struct Field {
    std::string_view name;
    const ValueType* type = nullptr;
    ptrdiff_t offset = 0;
    /// What its value stands for, in words of the describer's choice.
    std::string_view meaning;
    /// Whether content may leave a link unbound.
    bool optional = false;

    void* In(void* owner) const { return static_cast<char*>(owner) + offset; }
    const void* In(const void* owner) const { return static_cast<const char*>(owner) + offset; }

    Field& Means(std::string_view what) {
        meaning = what;
        return *this;
    }
    Field& Optional() {
        optional = true;
        return *this;
    }
};

/// What an operation is called with. Numbers convert into each other; what is missing is 0 or empty.
using Argument = std::variant<std::monostate, int, float, std::string>;

/// A member function that content can call by name.
struct Operation {
    enum class Takes { Nothing, Int, Float, Text };

    std::string_view name;
    Takes takes = Takes::Nothing;
    std::function<void(Referable& target, const Argument& argument)> call;
};

/// The one description of a class or record, inherited members included. See Describe.h for how to write one.
struct TypeInfo {
    std::string_view name;
    const TypeInfo* base = nullptr;
    std::vector<Field> fields;
    std::vector<Operation> operations;
    /// Set for components that can be made without arguments.
    std::unique_ptr<Referable> (*make)() = nullptr;
    /// False unless it is a plain record in which each member has its `FIELD` or is `NOT_STORED`.
    bool isWhole = true;

    /// True for itself, too.
    bool DerivesFrom(const TypeInfo& other) const { return this == &other || (base && base->DerivesFrom(other)); }
    const Field* FindField(std::string_view fieldName) const;
    const Operation* FindOperation(std::string_view operationName) const;
    std::vector<std::string_view> FieldNames() const;
};

/// For what is stored, sent or read from a table, where a forgotten `FIELD` would lose data in silence: stops the
/// program, with the record's name, unless this record and all that it can hold are whole.
const TypeInfo& RequireWhole(const TypeInfo& type);

/// Any described type of the program, by its name without namespace.
const TypeInfo* FindType(std::string_view name);
std::vector<std::string_view> TypeNames();

template <class T> class Description;
template <class T> struct ValueTraits;

namespace detail {
template <class Base = void> using BaseOrVoid = Base;
}

} // namespace engine

/// Stands last in a plain record: `DESCRIBED(Price);` or, with what it inherits, `DESCRIBED(SalePrice, Price);`
#define DESCRIBED(Name, ...)                                                                                           \
                                                                                                                       \
public:                                                                                                                \
    using Self = Name;                                                                                                 \
    using Base = ::engine::detail::BaseOrVoid<__VA_ARGS__>;                                                            \
    static const ::engine::TypeInfo& StaticType();                                                                     \
    static void Describe(::engine::Description<Name>& type)
