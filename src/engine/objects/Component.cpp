#include "engine/objects/Component.h"

#include "engine/base/Log.h"
#include "engine/objects/Census.h"
#include "engine/objects/GameObject.h"
#include "engine/objects/ObjectFile.h"
#include "engine/objects/WorldImpl.h"
#include "engine/time/Timers.h"

namespace vaylorn {

namespace {

std::unordered_map<std::string_view, const ComponentType*>& KnownTypes() {
    static std::unordered_map<std::string_view, const ComponentType*> types;
    return types;
}

}  // namespace

GameObject& Component::Object() const {
    if (!_object) throw NullReference(std::string(ClassName()) + " belongs to no object");
    return *_object;
}

Transform& Component::GetTransform() const { return Object().GetTransform(); }

std::string Component::Describe() const {
    const std::string path = _object ? _object->Path() + " " : "";
    return path + "(" + std::string(_type ? _type->Name : ClassName()) + ")";
}

void Component::SetEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    if (_isAwake) RefreshOn();
}

bool Component::IsActiveAndEnabled() const {
    return IsAlive() && _isEnabled && _object && _object->IsActive();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    std::erase_if(_routines, [](const RoutineHandle& handle) { return !handle.IsRunning(); });
    if (!Object().IsActive() || !IsAlive()) {
        Log::Write({LogKind::Warning, "no routine can start on an inactive object", Describe()});
        return {};
    }
    const RoutineHandle handle = RunRoutine(std::move(routine), this, Describe());
    if (handle.IsRunning()) _routines.push_back(handle);
    return handle;
}

void Component::StopRoutines() {
    for (RoutineHandle& routine : std::exchange(_routines, {})) routine.Stop();
}

Subscription Component::Repeat(double first, double period, std::function<void()> action) {
    const Ref<Component> self(*this);
    return Every(first, period).Subscribe([self, action = std::move(action)] {
        if (self && self->Object().IsActive()) Guarded([&] { return self->Describe(); }, action);
    });
}

void Component::WakeUp() {
    if (_isAwake || !IsAlive()) return;
    _isAwake = true;
    Guarded([&] { return Describe(); }, [&] { Awake(); });
}

void Component::RefreshOn() {
    const bool isOn = IsActiveAndEnabled() && _isAwake;
    if (isOn == _isOn) return;
    _isOn = isOn;
    World::Impl& world = *World::Get()._impl;
    if (isOn) {
        ++_onCount;
        Census::Count(*_type);
        world.Enlist(*this);
        Guarded([&] { return Describe(); }, [&] { OnEnable(); });
    } else {
        world.HasStaleCallbacks = true;
        Guarded([&] { return Describe(); }, [&] { OnDisable(); });
    }
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = KnownTypes().find(name);
    return found == KnownTypes().end() ? nullptr : found->second;
}

std::vector<std::string_view> ComponentNames() {
    std::vector<std::string_view> names;
    for (const auto& [name, type] : KnownTypes()) names.push_back(name);
    return names;
}

void ComponentType::Register(const ComponentType& type) { KnownTypes().insert_or_assign(type.Name, &type); }

}  // namespace vaylorn
