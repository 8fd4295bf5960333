#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <vector>

namespace engine {

/// Whether a widget tells its listeners of a value that code sets.
enum class Notify { Yes, No };

/// Whom a widget tells: `button.onClick.Add(*this, [this] { Close(); });`
/// A listener ends with its owner. What is added or cleared while they are told counts from the next time on.
template <class... Values> class Listeners {
public:
    using Listener = std::function<void(Values...)>;

    void Add(Referable& owner, Listener listener) { mEntries.push_back({owner, std::move(listener)}); }
    /// The listener replaces all others.
    void Set(Referable& owner, Listener listener) {
        Clear();
        Add(owner, std::move(listener));
    }
    void Remove(const Referable& owner) {
        std::erase_if(mEntries, [&owner](const Entry& entry) { return entry.owner == &owner; });
    }
    void Clear() { mEntries.clear(); }

    void Tell(Values... values) {
        const std::vector<Entry> entries = mEntries;
        std::erase_if(mEntries, [](const Entry& entry) { return !entry.owner; });
        for (const Entry& entry : entries) {
            if (entry.owner && entry.listener) entry.listener(values...);
        }
    }

private:
    struct Entry {
        Ref<Referable> owner;
        Listener listener;
    };

    std::vector<Entry> mEntries;
};

} // namespace engine
