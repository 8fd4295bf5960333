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

template <class T> RowKind KindOf() {
    return {&RequireWhole(T::StaticType()), []() -> AnyRow { return MakeRow<T>(); }, &TableSlot<T>::table,
            &TableSlot<T>::loaded};
}

} // namespace game
