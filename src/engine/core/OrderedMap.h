#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace engine {

/// A small map that is walked in the order in which its keys came.
template <class Key, class Value> class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) : mEntries(entries) {}

    const Value* Find(Key key) const {
        const auto found = std::ranges::find(mEntries, key, &Entry::first);
        return found == mEntries.end() ? nullptr : &found->second;
    }
    Value* Find(Key key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    Value& operator[](Key key) {
        Value* found = Find(key);
        return found ? *found : mEntries.emplace_back(key, Value{}).second;
    }
    template <class Test> void EraseIf(Test test) { std::erase_if(mEntries, test); }

    bool operator==(const OrderedMap&) const = default;
    bool contains(Key key) const { return Find(key) != nullptr; }
    bool empty() const { return mEntries.empty(); }
    size_t size() const { return mEntries.size(); }
    auto begin() const { return mEntries.begin(); }
    auto end() const { return mEntries.end(); }
    auto begin() { return mEntries.begin(); }
    auto end() { return mEntries.end(); }

private:
    std::vector<Entry> mEntries;
};

} // namespace engine
