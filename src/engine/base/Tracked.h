#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/base/TypeName.h"

namespace vaylorn {

class Tracked;

/// What remains of a tracked object while anybody still refers to it.
struct Life {
    Tracked* Object = nullptr;  ///< null once the memory is freed
    uint32_t Holders = 0;
    bool IsAlive = true;
};

/// Base of everything that a `Ref` can point at: scene objects, components, assets, presenters, listeners.
/// Main thread only. A copy is another object and starts a life of its own.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) noexcept {}
    Tracked& operator=(const Tracked&) noexcept { return *this; }
    virtual ~Tracked();

    bool IsAlive() const { return !_isDestroyed; }
    /// For the log: which one it is, or at least its class.
    virtual std::string Describe() const;

protected:
    /// From here on every `Ref` to this object tests false; the memory stays until the destructor runs.
    void MarkDestroyed();

private:
    template <class T>
    friend class Ref;
    friend Life* LifeOf(const Tracked& object);

    mutable Life* _life = nullptr;
    bool _isDestroyed = false;
};

/// The object's life record, made on first use.
Life* LifeOf(const Tracked& object);
void ReleaseLife(Life* life);
[[noreturn]] void ThrowUntracked(std::string_view (*typeName)());
[[noreturn]] void ThrowEmptyRef(const void* ref, std::string_view (*typeName)(), bool wasSet);

/// Whoever holds objects by their fields tells whose field lies at an address, "Title of Menu/Panel
/// (ListView)", so that an error can name the reference that was used; an empty text when it is none of
/// theirs.
using FieldNamer = std::string (*)(const void* address);
void SetFieldNamer(FieldNamer namer);

/// A reference that tests false from the moment its target is destroyed, and keeps its identity, hash and
/// equality afterwards. `T` may also be an interface that a tracked class implements.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& object) : Ref(&object) {}
    Ref(T* object) {
        if (object) Bind(object, LifeOfTarget(*object));
    }
    Ref(const Ref& other) { Bind(other._target, other._life); }
    Ref(Ref&& other) noexcept
        : _target(std::exchange(other._target, nullptr)), _life(std::exchange(other._life, nullptr)) {}
    template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other) {
        // The address of a base may have to be read from the object, so a freed one keeps only its identity.
        Bind(other.IsUsable() ? static_cast<T*>(other._target) : nullptr, other._life);
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(_target, other._target);
        std::swap(_life, other._life);
        return *this;
    }
    ~Ref() {
        if (_life) ReleaseLife(_life);
    }

    explicit operator bool() const { return _life && _life->IsAlive; }
    T* operator->() const { return &Get(); }
    T& operator*() const { return Get(); }

    /// The target; also a destroyed one as long as its memory is there, so that running code can finish.
    T& Get() const {
        if (!IsUsable()) ThrowEmptyRef(this, TypeName<T>, _life != nullptr);
        return *_target;
    }
    /// The target while it is alive, else null.
    T* TryGet() const { return *this ? _target : nullptr; }

    /// The same object as another type; empty when it is not of that type.
    template <class U>
    Ref<U> As() const {
        return Ref<U>(IsUsable() ? dynamic_cast<U*>(_target) : nullptr);
    }

    const void* Identity() const { return _life; }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Identity() == other.Identity();
    }
    bool operator==(const T* other) const { return *this == Ref<const T>(other); }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class U>
    friend class Ref;

    static Life* LifeOfTarget(const T& object) {
        if constexpr (std::derived_from<T, Tracked>) {
            return LifeOf(object);
        } else {
            const auto* tracked = dynamic_cast<const Tracked*>(&object);
            if (!tracked) ThrowUntracked(TypeName<T>);
            return LifeOf(*tracked);
        }
    }
    bool IsUsable() const { return _life && _life->Object && _target; }
    void Bind(T* target, Life* life) {
        _target = target;
        _life = life;
        if (life) ++life->Holders;
    }

    T* _target = nullptr;
    Life* _life = nullptr;
};

}  // namespace vaylorn

template <class T>
struct std::hash<vaylorn::Ref<T>> {
    size_t operator()(const vaylorn::Ref<T>& ref) const { return std::hash<const void*>()(ref.Identity()); }
};
