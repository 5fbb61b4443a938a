#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Errors.h"

namespace vaylorn {

/// A list that is filled again and again: it never gives storage back, and clearing only forgets the count.
template <class T>
class CompactList {
public:
    static constexpr int32_t SmallestStorage = 64;

    int32_t Count() const { return _count; }
    int32_t Capacity() const { return static_cast<int32_t>(_items.size()); }
    const T* begin() const { return _items.data(); }
    const T* end() const { return begin() + _count; }

    /// Anywhere in the storage, also behind `Count`; throws `IndexOutOfRange` outside of it.
    T& operator[](int32_t index) { return _items[Checked(index)]; }
    const T& operator[](int32_t index) const { return _items[Checked(index)]; }
    // An empty list gives the type's default.
    T First() const { return _count > 0 ? (*this)[0] : T(); }
    T Last() const { return _count > 0 ? (*this)[_count - 1] : T(); }

    void Grow() { _items.resize(static_cast<size_t>(std::max(2 * Capacity(), SmallestStorage))); }
    void Clear() { _count = 0; }

    void Add(T item) { Insert(std::move(item), _count); }
    void AddFront(T item) { Insert(std::move(item), 0); }
    void Insert(T item, int32_t index) {
        if (_count == Capacity()) Grow();
        for (int32_t i = _count; i > index; --i) (*this)[i] = std::move((*this)[i - 1]);
        (*this)[index] = std::move(item);
        ++_count;
    }

    // These give what was taken out; the type's default when there was nothing.

    T RemoveFront() { return RemoveAt(0); }
    T RemoveAt(int32_t index) {
        if (_count == 0) return T();
        T taken = std::move((*this)[index]);
        for (int32_t i = index + 1; i < _count; ++i) (*this)[i - 1] = std::move((*this)[i]);
        (*this)[--_count] = T();
        return taken;
    }
    /// The first that equals it.
    T Remove(const T& item) {
        const T* const found = std::find(begin(), end(), item);
        return found == end() ? T() : RemoveAt(static_cast<int32_t>(found - begin()));
    }

private:
    size_t Checked(int32_t index) const {
        if (index >= 0 && index < Capacity()) return static_cast<size_t>(index);
        throw IndexOutOfRange("a list of " + std::to_string(_count) + " has no place " +
                              std::to_string(index));
    }

    std::vector<T> _items;
    int32_t _count = 0;
};

}  // namespace vaylorn
