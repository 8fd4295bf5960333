#pragma once

#include "engine/core/Assert.h"

#include <concepts>
#include <cstddef>
#include <cstdint>

namespace engine {

class Referable;

namespace detail {

/// One place in the table behind all handles. Place 0 stays empty: it is what a null handle names.
struct Slot {
    Referable* target = nullptr;
    uint32_t occupant = 0; ///< Counts the things that have had this place.
    uint32_t life = 0;     ///< Counts their lives.
    uint32_t nextFree = 0;
};

extern Slot* gSlots;

} // namespace detail

/// Something that a `Ref` or a `Link` can name. Main thread only.
class Referable {
public:
    Referable();
    virtual ~Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

protected:
    /// All `Ref`s made so far turn false; `Link`s and new `Ref`s hold.
    void BeginNewLife() { ++detail::gSlots[mSlot].life; }
    /// All handles turn false, also those that are yet to be made.
    void Withdraw() {
        BeginNewLife();
        detail::gSlots[mSlot].target = nullptr;
    }
    /// Undoes `Withdraw` for `Link`s and new `Ref`s.
    void Reappear() { detail::gSlots[mSlot].target = this; }

private:
    template <class, uint32_t detail::Slot::*> friend class Handle;

    uint32_t mSlot;
};

/// What `Ref` and `Link` have in common: a place and a count, trivially copyable, never dangling.
template <class T, uint32_t detail::Slot::* Count> class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T& target) : mSlot(static_cast<const Referable&>(target).mSlot), mCount(detail::gSlots[mSlot].*Count) {}
    Handle(T* target) : Handle(target ? Handle(*target) : Handle()) {}
    template <class U, uint32_t detail::Slot::* OtherCount>
        requires(!std::same_as<Handle, Handle<U, OtherCount>> && std::convertible_to<U*, T*>)
    Handle(Handle<U, OtherCount> other) : Handle(other.Get()) {}

    /// Null once the target is gone. The pointer is good until the end of the tick; never keep it.
    T* Get() const { return static_cast<T*>(Target()); }
    explicit operator bool() const { return Target() != nullptr; }
    T& operator*() const {
        ASSERT(Target());
        return *Get();
    }
    T* operator->() const { return &**this; }

    /// Whether both were made for the same target, be it gone or not.
    bool operator==(const Handle&) const = default;
    bool operator==(const T* target) const { return Get() == target; }
    size_t Hash() const { return (size_t{mCount} << 32) | mSlot; }

private:
    Referable* Target() const {
        const detail::Slot& slot = detail::gSlots[mSlot];
        return slot.*Count == mCount ? slot.target : nullptr;
    }

    uint32_t mSlot = 0;
    uint32_t mCount = 0;
};

/// Names somebody else: false once that is destroyed *or has gone back to its pool*.
/// Whatever waits, listens or calls back holds one of these, never a pointer.
template <class T> using Ref = Handle<T, &detail::Slot::life>;

/// Names a part of oneself, as a template wired it: false once that is destroyed, but it outlasts the pool.
template <class T> using Link = Handle<T, &detail::Slot::occupant>;

} // namespace engine
