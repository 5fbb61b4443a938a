#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/objects/Routine.h"
#include "engine/reactive/Subscription.h"
#include "engine/wiring/Service.h"

namespace vaylorn {

class Collider;
class GameObject;
class Transform;
struct Collision;
struct ComponentType;

/// One ability of a game object. The engine calls those callbacks that a class overrides: `Awake` and
/// `OnEnable` inside the call that makes the object, after its services and fields have been set; `Start`
/// before its first `Update`. An inactive object wakes when it is first activated.
class Component : public Tracked, public Described, public Wired {
public:
    FIELDS(Described)

    GameObject& Object() const;
    Transform& GetTransform() const;
    /// "Title/Panel/List (ListView)", for people.
    std::string Describe() const override;

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    /// Enabled, on an object that is active in its hierarchy.
    bool IsActiveAndEnabled() const;

    template <class T>
    Ref<T> Get() const;
    template <class T>
    Ref<T> GetInChildren(bool includeInactive = false) const;
    template <class T>
    Ref<T> GetInParents() const;

    /// Runs until its first wait at once. Ends with the object's deactivation or destruction.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();
    /// Calls again and again, on game time; not while the object is inactive.
    Subscription Repeat(double first, double period, std::function<void()> action);

    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {}
    virtual void FixedUpdate() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    /// After an animation wrote fields, for components that keep something made from them.
    virtual void OnFieldsAnimated() {}

    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerStay(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}
    virtual void OnCollisionEnter(const Collision&) {}
    virtual void OnCollisionStay(const Collision&) {}
    virtual void OnCollisionExit(const Collision&) {}

private:
    friend class GameObject;
    friend class ObjectFile;
    friend class World;
    friend class CallbackList;
    friend class PhysicsWorld;

    void WakeUp();
    /// Brings `OnEnable` and `OnDisable` in line with whether the component is active and enabled.
    void RefreshOn();

    GameObject* _object = nullptr;
    const ComponentType* _type = nullptr;
    std::vector<RoutineHandle> _routines;
    /// Counts each time it was switched on; entries in callback lists with another count are old.
    uint32_t _onCount = 0;
    bool _isEnabled = true;
    bool _isAwake = false;
    bool _isOn = false;
    bool _isStarted = false;
};

/// How the engine makes a component of one class, and which callbacks the class has.
struct ComponentType {
    std::string_view Name;
    std::function<std::unique_ptr<Component>()> Make;
    /// Lower ones run first; a class sets `static constexpr int UpdateOrder`.
    int Order = 0;
    /// The kind of transform that the component works with, null for any; a class sets `using
    /// NeededTransform`.
    const ComponentType* Transform = nullptr;
    bool HasStart = false;
    bool HasFixedUpdate = false;
    bool HasUpdate = false;
    bool HasLateUpdate = false;
    bool HasCollisionStay = false;

    template <class T>
    static const ComponentType& Of();
    /// By the name that files use; null when no such class was registered.
    static const ComponentType* Find(std::string_view name);
    /// The type must last until the program ends, as those from `Of` do.
    static void Register(const ComponentType& type);
};

}  // namespace vaylorn
