#pragma once

#include <iterator>
#include <memory>
#include <vector>

namespace engine {

/// The children or components of an object that are not destroyed. A loop over them may destroy and add,
/// but not give one another parent: the next would be skipped.
template <class T> class Survivors {
    using List = std::vector<std::unique_ptr<T>>;

public:
    class Iterator {
    public:
        using value_type = T;
        using difference_type = ptrdiff_t;

        explicit Iterator(const List& list) : mList(&list) { SkipDestroyed(); }

        T& operator*() const { return *(*mList)[mIndex]; }
        Iterator& operator++() {
            ++mIndex;
            SkipDestroyed();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return mIndex >= mList->size(); }

    private:
        void SkipDestroyed() {
            while (mIndex < mList->size() && (*mList)[mIndex]->IsDestroyed()) ++mIndex;
        }

        const List* mList;
        size_t mIndex = 0;
    };

    explicit Survivors(const List& list) : mList(&list) {}

    Iterator begin() const { return Iterator(*mList); }
    std::default_sentinel_t end() const { return {}; }

    int Count() const { return static_cast<int>(std::ranges::distance(begin(), end())); }
    /// Null beyond the ends.
    T* At(int index) const {
        for (T& survivor : *this) {
            if (index-- == 0) return &survivor;
        }
        return nullptr;
    }

private:
    const List* mList;
};

} // namespace engine
