#pragma once

#include "game/frame/Collections.h"

#include <memory>

namespace game {

/// Listeners in order, which may come and go while they are being called.
template <class Listener> class ListenerList {
public:
    using Snapshot = std::shared_ptr<const std::vector<Listener>>;

    /// Even if it is there already.
    void Append(const Listener& listener) { Change().push_back(listener); }
    void AddListener(const Listener& listener) {
        if (!Contains(listener)) Append(listener);
    }
    void AddListenerToFront(const Listener& listener) {
        if (!Contains(listener)) Change().insert(mListeners.begin(), listener);
    }
    void RemoveListener(const Listener& listener) { std::erase(Change(), listener); }
    void RemoveIf(auto condition) { std::erase_if(Change(), condition); }
    void Destroy() { Change().clear(); }

    bool Contains(const Listener& listener) const { return game::Contains(mListeners, listener); }
    int Length() const { return static_cast<int>(mListeners.size()); }
    /// Keep it in a variable while you walk it. It never changes, and is made anew only after the list has.
    Snapshot GetElementArray() const {
        if (!mSnapshot) mSnapshot = std::make_shared<const std::vector<Listener>>(mListeners);
        return mSnapshot;
    }

private:
    std::vector<Listener>& Change() {
        mSnapshot.reset();
        return mListeners;
    }

    std::vector<Listener> mListeners;
    mutable Snapshot mSnapshot;
};

} // namespace game
