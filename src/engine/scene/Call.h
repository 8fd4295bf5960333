#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// An operation of a component together with its argument: what `call="Open(2)"` in a template becomes.
struct Call {
    Link<Component> target;
    const Operation* operation = nullptr;
    Argument argument;

    explicit operator bool() const { return operation && target; }

    /// Does nothing when the target is gone.
    void operator()() const {
        if (*this) operation->call(*target, argument);
    }
};

template <class T> struct ValueTraits;

/// It has no text form of its own: only the template loader knows where to look for the target.
template <> struct ValueTraits<Call> {
    static constexpr ValueType Make() {
        const auto copy = [](void* to, const void* from) { *static_cast<Call*>(to) = *static_cast<const Call*>(from); };
        return {.kind = ValueKind::Call, .name = "call", .copy = copy};
    }
};

} // namespace engine
