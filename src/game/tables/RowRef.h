#pragma once

#include "engine/core/Assert.h"
#include "game/frame/Game.h"

#include <new>
#include <type_traits>
#include <utility>
#include <vector>

namespace game {

/// Stands in memory right before each row, so that rows stay plain records and can be held without being known.
struct alignas(8) RowHeader {
    void (*destroy)(RowHeader*);
    int holders;
};

/// A row of a table, or none. It stays valid, with its old values, when the tables are reloaded. Main thread only.
template <class T> class RowRef {
public:
    RowRef() = default;
    RowRef(std::nullptr_t) {}
    RowRef(const RowRef& other) : RowRef(Sharing(other.mRow)) {}
    RowRef(RowRef&& other) noexcept : mRow(std::exchange(other.mRow, nullptr)) {}
    template <class Derived>
        requires(!std::is_same_v<Derived, T> && std::is_convertible_v<const Derived*, const T*>)
    RowRef(const RowRef<Derived>& other) : RowRef(Sharing(other.Get())) {}
    RowRef& operator=(RowRef other) noexcept {
        std::swap(mRow, other.mRow);
        return *this;
    }
    ~RowRef() {
        if (mRow && --Header().holders == 0) Header().destroy(&Header());
    }

    /// For tables only: `row` must stem from `MakeRow`.
    static RowRef Sharing(const void* row) {
        RowRef shared;
        shared.mRow = static_cast<const T*>(row);
        if (row) ++shared.Header().holders;
        return shared;
    }

    explicit operator bool() const { return mRow != nullptr; }
    const T* Get() const { return mRow; }
    const T* operator->() const {
        ASSERT(mRow);
        return mRow;
    }
    const auto& operator*() const { return *operator->(); }
    bool operator==(const RowRef&) const = default;

private:
    RowHeader& Header() const { return static_cast<RowHeader*>(const_cast<void*>(static_cast<const void*>(mRow)))[-1]; }

    const T* mRow = nullptr;
};

/// A row whose fields are reached through its `TypeInfo`.
using AnyRow = RowRef<void>;

template <class T> using RowList = std::vector<RowRef<T>>;

/// A row that belongs to no table yet: `MakeRow<ItemTable>()`, or a copy, `MakeRow<ItemTable>(changed)`.
template <class T, class... Source> RowRef<T> MakeRow(Source&&... source) {
    static_assert(alignof(T) <= alignof(RowHeader));
    constexpr auto destroy = [](RowHeader* header) {
        std::launder(reinterpret_cast<T*>(header + 1))->~T();
        ::operator delete(header);
    };
    auto* header = new (::operator new(sizeof(RowHeader) + sizeof(T))) RowHeader{destroy, 0};
    return RowRef<T>::Sharing(new (header + 1) T(std::forward<Source>(source)...));
}

/// The row whose numbers are all 0 and whose texts and lists are empty.
template <class T> const RowRef<T>& BlankRow() {
    static const RowRef<T> blank = MakeRow<T>();
    return blank;
}

} // namespace game
