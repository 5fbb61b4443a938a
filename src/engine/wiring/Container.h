#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "engine/wiring/Wired.h"

namespace vaylorn {

/// A service is missing or the services need one another in a circle; the text names who asked for what.
struct WiringError : GameError {
    using GameError::GameError;
};

/// Makes each bound service once, when it is first asked for, and hands the services that it needs to its
/// constructor by their types. Services in a circle, and scene components, have theirs as members: see
/// `Service`.
class Container {
    struct Record;
    /// Names a type that need not be complete: whoever asks for a service may know it by name only.
    using TypeKey = const char*;
    template <class T>
    static inline const char typeKey = 0;

public:
    template <class T>
    class Binding;

    Container() = default;
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;
    /// Ends the services in the reverse order of their making.
    ~Container();

    /// A service of class T, known by that class and by the interfaces that `As` adds.
    template <class T>
    Binding<T> Bind();
    /// An object that exists already and outlives the container.
    template <class T>
    Binding<T> BindInstance(T& instance);

    /// Throws `WiringError` when nobody provides it.
    template <class T>
    T& Resolve() {
        return *static_cast<T*>(Resolve(&typeKey<T>, TypeName<T>()));
    }
    template <class T>
    T* Find() {
        return _services.contains(&typeKey<T>) ? &Resolve<T>() : nullptr;
    }
    /// A new object of the caller's, with its services.
    template <class T>
    std::unique_ptr<T> Make();

private:
    struct Record {
        std::string_view Name;
        std::function<void*()> Make;
        std::function<void(void*)> Finish;
        void (*Delete)(void*) = nullptr;
        void* Instance = nullptr;
        bool IsBeingMade = false;
    };
    struct Provider {
        Record* Service;
        void* (*Cast)(void*);
    };
    /// Stands in for one constructor parameter and becomes the service of its type.
    template <class Owner>
    struct Argument {
        Container& Source;
        template <class Service>
        requires(std::is_class_v<Service> && !std::is_same_v<std::remove_cv_t<Service>, Owner>)
        operator Service&() const {
            return Source.Resolve<std::remove_cv_t<Service>>();
        }
    };

    void Add(TypeKey type, std::string_view name, Provider provider);
    void* Resolve(TypeKey type, std::string_view name);
    void* InstanceOf(Record& service);
    template <class T, size_t... Index>
    T* Construct(std::index_sequence<Index...>);
    template <class T, size_t Count = 24>
    T* Construct();
    template <class T>
    void Wire(T& object) {
        if constexpr (std::is_base_of_v<Wired, T>) object.TakeServices(*this);
    }

    std::vector<std::unique_ptr<Record>> _records;
    std::unordered_map<TypeKey, Provider> _services;
    std::vector<Record*> _made;
    /// Who is being made for whom, for errors.
    std::vector<std::string_view> _asking;
};

template <class T>
class Container::Binding {
public:
    Binding(Container& container, Record& service) : _container(container), _service(service) {}

    template <class... Interfaces>
    Binding As() {
        (_container.Add(
             &typeKey<Interfaces>, TypeName<Interfaces>(),
             {&_service,
              [](void* object) -> void* { return static_cast<Interfaces*>(static_cast<T*>(object)); }}),
         ...);
        return *this;
    }
    /// Makes the service by hand, for constructors that take more than services.
    Binding From(std::function<std::unique_ptr<T>(Container&)> make) {
        _service.Make = [&container = _container, make = std::move(make)] {
            return make(container).release();
        };
        return *this;
    }
    /// Runs once, after the service has been made and has its own services.
    Binding Then(std::function<void(T&)> finish) {
        _service.Finish = [&container = _container, finish = std::move(finish)](void* object) {
            container.Wire(*static_cast<T*>(object));
            finish(*static_cast<T*>(object));
        };
        return *this;
    }

private:
    Container& _container;
    Record& _service;
};

template <class T>
Container::Binding<T> Container::Bind() {
    Record& service = *_records.emplace_back(std::make_unique<Record>());
    service.Name = TypeName<T>();
    service.Delete = [](void* object) { delete static_cast<T*>(object); };
    if constexpr (!std::is_abstract_v<T>) {
        service.Make = [this] { return Construct<T>(); };
    }
    service.Finish = [this](void* object) { Wire(*static_cast<T*>(object)); };
    return Binding<T>(*this, service).template As<T>();
}

template <class T>
Container::Binding<T> Container::BindInstance(T& instance) {
    Record& service = *_records.emplace_back(std::make_unique<Record>());
    service.Name = TypeName<T>();
    service.Instance = &instance;
    return Binding<T>(*this, service).template As<T>();
}

template <class T>
std::unique_ptr<T> Container::Make() {
    _asking.push_back(TypeName<T>());
    std::unique_ptr<T> object(Construct<T>());
    Wire(*object);
    _asking.pop_back();
    return object;
}

template <class T, size_t... Index>
T* Container::Construct(std::index_sequence<Index...>) {
    // Braces, because they ask for the services from left to right.
    return new T{(static_cast<void>(Index), Argument<T>{*this})...};
}

template <class T, size_t Count>
T* Container::Construct() {
    const auto fits = []<size_t... Index>(std::index_sequence<Index...>) {
        return std::is_constructible_v<T,
                                       decltype((static_cast<void>(Index), std::declval<Argument<T>>()))...>;
    };
    if constexpr (fits(std::make_index_sequence<Count>())) {
        return Construct<T>(std::make_index_sequence<Count>());
    } else {
        static_assert(Count > 0, "no constructor takes services only; bind the class with From");
        return Construct<T, Count - 1>();
    }
}

}  // namespace vaylorn
