#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"

namespace vaylorn {

/// A content entity or record that several owners share; null only when never set.
/// Two handles are equal when their objects say so (`Equals`), or else when they are one object.
template <class T>
class Shared {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    Shared(std::shared_ptr<T> object) : _object(std::move(object)) {}
    template <class U>
    requires std::convertible_to<U*, T*> Shared(const Shared<U>& other) : _object(other.Pointer()) {}

    explicit operator bool() const { return _object != nullptr; }
    T* operator->() const { return &Get(); }
    T& operator*() const { return Get(); }
    T& Get() const {
        if (!_object) throw NullReference("use of an absent " + std::string(TypeName<T>()));
        return *_object;
    }
    T* TryGet() const { return _object.get(); }
    const std::shared_ptr<T>& Pointer() const { return _object; }

    /// The same object as another type; null when it is not of that type.
    template <class U>
    Shared<U> As() const {
        return Shared<U>(std::dynamic_pointer_cast<U>(_object));
    }

    template <class U>
    bool operator==(const Shared<U>& other) const {
        static_assert(sizeof(T) > 0 && sizeof(U) > 0, "comparing needs the complete types");
        if (!_object || !other) return !_object && !other;
        if constexpr (requires { _object->Equals(*other); }) {
            return _object->Equals(*other);
        } else {
            return static_cast<const void*>(_object.get()) == static_cast<const void*>(other.TryGet());
        }
    }
    bool operator==(std::nullptr_t) const { return !_object; }

private:
    std::shared_ptr<T> _object;
};

template <class T, class... Arguments>
Shared<T> MakeShared(Arguments&&... arguments) {
    return Shared<T>(std::make_shared<T>(std::forward<Arguments>(arguments)...));
}

}  // namespace vaylorn

template <class T>
struct std::hash<vaylorn::Shared<T>> {
    size_t operator()(const vaylorn::Shared<T>& shared) const {
        if (!shared) return 0;
        if constexpr (requires { shared->HashCode(); }) {
            return shared->HashCode();
        } else {
            return std::hash<const void*>()(shared.TryGet());
        }
    }
};
