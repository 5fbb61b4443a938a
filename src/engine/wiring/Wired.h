#pragma once

namespace vaylorn {

class Container;
class ServiceMember;

/// Base of whatever takes services after it was made: components, presenters, and services in a circle. Each
/// service is a member of its own, `Service<IGameState> _state{this};`, and is there before `Awake`.
class Wired {
public:
    Wired() = default;
    Wired(const Wired&) = delete;
    Wired& operator=(const Wired&) = delete;
    virtual ~Wired() = default;

    /// Fills the members in the order of their declaration, those of base classes first.
    void TakeServices(Container& services);

protected:
    /// Runs when all services are there; for what a service needs of them at once, as `Awake` does for
    /// components.
    virtual void OnWired() {}

private:
    friend class ServiceMember;
    ServiceMember* _first = nullptr;
    ServiceMember* _last = nullptr;
};

/// What `Wired` knows of its `Service` members.
class ServiceMember {
public:
    ServiceMember(const ServiceMember&) = delete;
    ServiceMember& operator=(const ServiceMember&) = delete;

protected:
    using Finder = void* (*)(Container& services);
    ServiceMember(Wired& owner, Finder find);

    void* _service = nullptr;

private:
    friend class Wired;
    Finder _find;
    ServiceMember* _next = nullptr;
};

}  // namespace vaylorn
