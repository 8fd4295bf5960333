#pragma once

#include "engine/core/TypeInfo.h"
#include "game/tables/Table.h"

namespace game {

/// A row type as a value: all that reading, storing and showing its rows takes.
struct RowKind {
    const TypeInfo* type = nullptr;
    AnyRow (*make)() = nullptr;
    /// Its table in the store.
    AnyTable* table = nullptr;
    bool* loaded = nullptr;

    bool operator==(const RowKind& other) const { return type == other.type; }
};

/// Stops the program, with the record's name, unless the description has so many fields.
const TypeInfo& RequireFieldCount(const TypeInfo& type, size_t members);

template <class T> struct MemberCounter {
    template <size_t> struct Anything {
        template <class Member> operator Member() const;
    };

    template <size_t... Index> static constexpr size_t Initialisers(std::index_sequence<Index...>) {
        if constexpr (!requires { T{Anything<0>{}, Anything<Index * 0>{}...}; }) return sizeof...(Index);
        else return Initialisers(std::make_index_sequence<sizeof...(Index) + 1>{});
    }

    /// Inherited members included. A base takes one initialiser.
    static constexpr size_t Count() {
        constexpr size_t own = Initialisers(std::index_sequence<>{});
        if constexpr (std::is_void_v<typename T::Base>) return own;
        else return own - 1 + MemberCounter<typename T::Base>::Count();
    }
};

/// The description of a plain record, of which no member may lack its `FIELD`.
template <class T> const TypeInfo& WholeTypeOf() {
    return RequireFieldCount(T::StaticType(), MemberCounter<T>::Count());
}

template <class T> RowKind KindOf() {
    return {&WholeTypeOf<T>(), []() -> AnyRow { return MakeRow<T>(); }, &TableSlot<T>::table, &TableSlot<T>::loaded};
}

} // namespace game
