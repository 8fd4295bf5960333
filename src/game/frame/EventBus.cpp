/*
 * Keeps a list of listeners for each event, found by the address that stands for the event, and
 * calls them through function pointers without knowing their types.
 */
#include "game/frame/EventBus.h"

namespace game::detail {

UntypedBus::UntypedBus() = default;
UntypedBus::~UntypedBus() = default;

void UntypedBus::Add(const void* event, const Listener& listener) {
    ListenerList<Listener>& listeners = mListeners[event];
    // This is where listeners with a dead target are dropped; `Invoke` merely skips them.
    listeners.RemoveIf([](const Listener& each) { return !each.target; });
    listeners.Append(listener);
}

void UntypedBus::Remove(const void* event, const Referable& target, const void* method) {
    const auto found = mListeners.find(event);
    if (found == mListeners.end()) return;
    found->second.RemoveIf([&](const Listener& each) { return each.method == method && each.target == &target; });
}

void UntypedBus::Invoke(const void* event, const void* payload) const {
    const auto found = mListeners.find(event);
    if (found == mListeners.end()) return;
    // The loop walks this snapshot and not the list, since a listener may add or remove others
    // while it is called.
    const auto snapshot = found->second.GetElementArray();
    for (const Listener& listener : *snapshot) {
        // Asked anew for each listener, because an earlier one may have destroyed this target.
        if (Referable* target = listener.target.Get()) listener.call(*target, payload);
    }
}

void UntypedBus::RemoveAll(const void* event) {
    mListeners.erase(event);
}

void UntypedBus::RemoveAll() {
    mListeners.clear();
}

} // namespace game::detail
