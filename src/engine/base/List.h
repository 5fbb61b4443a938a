#pragma once

#include <algorithm>
#include <initializer_list>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"

namespace vaylorn {

/// A list that may be absent and that copies share: assigning hands on the same list, `Copy` makes another.
/// Reading or changing an absent one throws `NullReference`. Code that may change the list while it walks
/// through it walks through a `Copy`.
template <class T>
class List {
public:
    using value_type = T;

    List() = default;
    List(std::nullptr_t) {}
    List(std::initializer_list<T> items) : _items(std::make_shared<std::vector<T>>(items)) {}
    explicit List(std::vector<T> items) : _items(std::make_shared<std::vector<T>>(std::move(items))) {}
    /// A list that is there and holds nothing.
    static List Empty() { return List(std::vector<T>()); }

    explicit operator bool() const { return _items != nullptr; }
    bool operator==(std::nullptr_t) const { return !_items; }
    bool IsSameList(const List& other) const { return _items == other._items; }

    size_t Count() const { return Items().size(); }
    bool IsEmpty() const { return Items().empty(); }
    decltype(auto) operator[](size_t index) const {
        auto& items = Items();
        if (index >= items.size()) {
            throw IndexOutOfRange("index " + std::to_string(index) + " in a list of " +
                                  std::to_string(items.size()));
        }
        return items[index];
    }
    auto begin() const { return Items().begin(); }
    auto end() const { return Items().end(); }

    void Add(T item) const { Items().push_back(std::move(item)); }
    void Insert(size_t index, T item) const {
        if (index > Count()) throw IndexOutOfRange("insertion at " + std::to_string(index));
        Items().insert(Items().begin() + static_cast<std::ptrdiff_t>(index), std::move(item));
    }
    void RemoveAt(size_t index) const {
        (*this)[index];
        Items().erase(Items().begin() + static_cast<std::ptrdiff_t>(index));
    }
    /// Takes out the first equal item; false when there is none.
    bool Remove(const T& item) const {
        const auto found = std::find(begin(), end(), item);
        if (found == end()) return false;
        Items().erase(found);
        return true;
    }
    template <class Test>
    size_t RemoveWhere(Test test) const {
        return std::erase_if(Items(), test);
    }
    void Clear() const { Items().clear(); }
    bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }

    List Copy() const { return List(Items()); }
    std::vector<T>& Items() const {
        if (!_items) throw NullReference("use of an absent list");
        return *_items;
    }

private:
    std::shared_ptr<std::vector<T>> _items;
};

}  // namespace vaylorn
