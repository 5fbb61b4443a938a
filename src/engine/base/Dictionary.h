#pragma once

#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"

namespace vaylorn {

/// A hash map that keeps the order in which its keys came. Taking a key out costs a pass over the rest.
template <class K, class V>
class Dictionary {
public:
    struct Entry {
        K Key;
        V Value;
    };

    Dictionary() = default;
    Dictionary(std::initializer_list<std::pair<K, V>> entries) {
        for (const auto& [key, value] : entries) Add(key, value);
    }

    size_t Count() const { return _entries.size(); }
    bool IsEmpty() const { return _entries.empty(); }
    bool Contains(const K& key) const { return _places.contains(key); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    V* Find(const K& key) {
        const auto place = _places.find(key);
        return place == _places.end() ? nullptr : &_entries[place->second].Value;
    }
    const V* Find(const K& key) const { return const_cast<Dictionary*>(this)->Find(key); }
    /// Throws `KeyNotFound`.
    const V& At(const K& key) const {
        const V* value = Find(key);
        if (!value) throw KeyNotFound("the key is not in the dictionary");
        return *value;
    }
    /// The value of the key, made when it is not there.
    V& operator[](const K& key) {
        const auto [place, isNew] = _places.try_emplace(key, _entries.size());
        if (isNew) _entries.push_back({key, V()});
        return _entries[place->second].Value;
    }
    /// Throws `DuplicateKey`.
    void Add(const K& key, V value) {
        if (!_places.try_emplace(key, _entries.size()).second) {
            throw DuplicateKey("the key is in the dictionary already");
        }
        _entries.push_back({key, std::move(value)});
    }
    void Set(const K& key, V value) { (*this)[key] = std::move(value); }
    bool Remove(const K& key) {
        const auto place = _places.find(key);
        if (place == _places.end()) return false;
        const size_t index = place->second;
        _places.erase(place);
        _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(index));
        for (size_t i = index; i < _entries.size(); ++i) _places[_entries[i].Key] = i;
        return true;
    }
    void Clear() {
        _entries.clear();
        _places.clear();
    }

private:
    std::vector<Entry> _entries;
    std::unordered_map<K, size_t> _places;
};

}  // namespace vaylorn
