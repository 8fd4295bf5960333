#pragma once

#include <list>
#include <unordered_map>
#include <utility>

namespace engine {

/// A map that is walked in the order in which its keys came. Look-ups take constant time, and a value keeps its
/// address until it is erased or the whole map is assigned to.
template <class Key, class Value> class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using Entry = std::pair<const Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const auto& [key, value] : entries) (*this)[key] = value;
    }
    OrderedMap(const OrderedMap& other) : mEntries(other.mEntries) {
        mPlaces.reserve(mEntries.size());
        for (auto place = mEntries.begin(); place != mEntries.end(); ++place) mPlaces.emplace(place->first, place);
    }
    OrderedMap(OrderedMap&&) noexcept = default;
    OrderedMap& operator=(OrderedMap other) noexcept {
        mEntries.swap(other.mEntries);
        mPlaces.swap(other.mPlaces);
        return *this;
    }

    const Value* Find(const Key& key) const {
        const auto found = mPlaces.find(key);
        return found == mPlaces.end() ? nullptr : &found->second->second;
    }
    Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    Value& operator[](const Key& key) {
        const auto [found, isNew] = mPlaces.try_emplace(key);
        if (isNew) found->second = mEntries.emplace(mEntries.end(), key, Value{});
        return found->second->second;
    }

    /// False if there was no such key.
    bool Erase(const Key& key) {
        const auto found = mPlaces.find(key);
        if (found == mPlaces.end()) return false;
        const auto place = found->second;
        mPlaces.erase(found);
        mEntries.erase(place);
        return true;
    }
    /// `test` is handed an `Entry`.
    template <class Test> void EraseIf(Test test) {
        for (auto next = mEntries.begin(); next != mEntries.end();) {
            const Entry& entry = *next++;
            if (test(entry)) Erase(entry.first);
        }
    }
    void clear() {
        mPlaces.clear();
        mEntries.clear();
    }

    /// The order counts.
    bool operator==(const OrderedMap& other) const { return mEntries == other.mEntries; }
    bool contains(const Key& key) const { return mPlaces.contains(key); }
    bool empty() const { return mEntries.empty(); }
    size_t size() const { return mEntries.size(); }
    auto begin() const { return mEntries.begin(); }
    auto end() const { return mEntries.end(); }
    auto begin() { return mEntries.begin(); }
    auto end() { return mEntries.end(); }

private:
    std::list<Entry> mEntries;
    std::unordered_map<Key, typename std::list<Entry>::iterator> mPlaces;
};

} // namespace engine
