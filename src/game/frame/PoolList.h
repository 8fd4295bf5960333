#pragma once

#include "game/frame/Collections.h"

namespace game {

/// Keeps apart which of its owner's objects are free and which in use. It never makes, switches or destroys one.
/// `T` is a handle or pointer, such as `Link<SceneObject>`; "none" is a null one.
template <class T> class PoolList {
public:
    void Add(T item) { AddIfNotContains(mAvailable, item); }

    /// The one that has been free longest, or none.
    T Use() {
        if (mAvailable.empty()) return {};
        const T item = mAvailable.front();
        mAvailable.erase(mAvailable.begin());
        AddIfNotContains(mUsed, item);
        return item;
    }

    /// Makes the item free, even one that the pool never handed out.
    void Collect(T item) {
        RemoveIfContains(mUsed, item);
        Add(item);
    }

    bool IsUsed(T item) const { return Contains(mUsed, item); }
    int GetAvailableCount() const { return static_cast<int>(mAvailable.size()); }
    int GetUsedCount() const { return static_cast<int>(mUsed.size()); }
    T GetAvailableObject(int index) const { return IsInOfRange(mAvailable, index) ? mAvailable[index] : T{}; }
    T GetUsedObject(int index) const { return IsInOfRange(mUsed, index) ? mUsed[index] : T{}; }

    void Clear() {
        mAvailable.clear();
        mUsed.clear();
    }

private:
    std::vector<T> mAvailable;
    std::vector<T> mUsed;
};

} // namespace game
