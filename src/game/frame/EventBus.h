#pragma once

// Tells whoever listens that something has happened. A bus is one family of events, each a class of its own:
//
//     template <class Payload = NoPayload> struct DoorEvent : Event<DoorEvent, Payload> {};
//     struct Knocked : DoorEvent<KnockData> {};
//     EventBus<DoorEvent> bus;
//
//     bus.Add<Knocked, &Dog::Bark>(dog);   // void Dog::Bark(const KnockData&), or without the parameter
//     bus.Invoke<Knocked>({.times = 3});
//
// A listener is a target and a method. The target is a component, a manager, or any class derived from `Referable`;
// once it is destroyed or back in its pool it hears no more, so forgetting to remove it does no harm.

#include "engine/core/Ref.h"
#include "game/frame/ListenerList.h"

#include <unordered_map>

namespace game {

struct NoPayload {};

template <template <class> class Family, class Data> struct Event {
    using Payload = Data;
};

namespace detail {

/// Each has an address of its own. Functions won't do for that: linkers fold those whose code is equal.
template <class Event> inline char gEventIdentity;
template <auto Method> inline char gMethodIdentity;

/// The part of `EventBus` that needs no types. All of it is compiled once: half the game includes this.
class UntypedBus {
public:
    UntypedBus();
    ~UntypedBus();

    struct Listener {
        Ref<Referable> target;
        const void* method;
        void (*call)(Referable& target, const void* payload);
    };

    void Add(const void* event, const Listener& listener);
    void Remove(const void* event, const Referable& target, const void* method);
    void Invoke(const void* event, const void* payload) const;
    void RemoveAll(const void* event);
    void RemoveAll();

private:
    std::unordered_map<const void*, ListenerList<Listener>> mListeners;
};

} // namespace detail

template <template <class> class Family> class EventBus {
public:
    /// Added twice, it is called twice.
    template <class E, auto Method, std::derived_from<Referable> Target> void Add(Target& target) {
        mBus.Add(Identity<E>(), {target, &detail::gMethodIdentity<Method>, Call<typename E::Payload, Method, Target>});
    }
    /// However often it was added.
    template <class E, auto Method> void Remove(const Referable& target) {
        mBus.Remove(Identity<E>(), target, &detail::gMethodIdentity<Method>);
    }
    template <class E> void RemoveAllOf() { mBus.RemoveAll(Identity<E>()); }
    void RemoveAll() { mBus.RemoveAll(); }

    /// Calls the listeners at once, oldest first. Adding and removing meanwhile count from the next raise on.
    template <class E> void Invoke(const typename E::Payload& payload = {}) const {
        mBus.Invoke(Identity<E>(), &payload);
    }

private:
    template <class E> static const void* Identity() {
        static_assert(std::derived_from<E, Event<Family, typename E::Payload>>, "this event belongs to another bus");
        return &detail::gEventIdentity<E>;
    }

    template <class Payload, auto Method, class Target> static void Call(Referable& referable, const void* payload) {
        auto& target = static_cast<Target&>(referable);
        if constexpr (std::is_invocable_v<decltype(Method), Target&>) (target.*Method)();
        else (target.*Method)(*static_cast<const Payload*>(payload));
    }

    detail::UntypedBus mBus;
};

} // namespace game
