#include "engine/objects/GameObject.h"

#include "engine/base/Scratch.h"
#include "engine/objects/WorldImpl.h"

namespace vaylorn {

GameObject::GameObject(std::string name, const ComponentType& transform) : Name(std::move(name)) {
    AddAsleep(transform);
}

GameObject::~GameObject() = default;

Ref<Scene> GameObject::GetScene() const { return _transform->Root().Object()._scene; }

std::string GameObject::Path() const {
    if (const Ref<Transform> parent = _transform->Parent()) return parent->Object().Path() + "/" + Name;
    return _scene && !_scene->Name.empty() ? _scene->Name + "/" + Name : Name;
}

void GameObject::SetActive(bool isActive) {
    _isActiveSelf = isActive;
    RefreshActive();
}

Component& GameObject::Add(const ComponentType& type) {
    if (type.Transform && type.Transform != _transform->_type) Add(*type.Transform);
    Component& component = AddAsleep(type);
    if (_isTemplate) return component;
    World::Get().InjectInto(component);
    if (_isActive) {
        component.WakeUp();
        component.RefreshOn();
    }
    return component;
}

Component& GameObject::AddAsleep(const ComponentType& type) {
    // An object has one transform; who asks for its kind again gets the same.
    if (_transform && _transform->_type == &type) return *_transform;
    if (type.Transform) AddAsleep(*type.Transform);
    std::unique_ptr<Component> made = type.Make();
    Component& component = *made;
    component._object = this;
    component._type = &type;
    if (auto* const transform = dynamic_cast<Transform*>(made.get())) {
        // Another kind takes over the place of the old one.
        if (Transform* const old = std::exchange(_transform, transform)) {
            transform->Position = old->Position;
            transform->Angle = old->Angle;
            transform->Scale = old->Scale;
            transform->_parent = old->_parent;
            transform->_children = std::move(old->_children);
            for (const auto& child : transform->_children) child->_transform->_parent = transform;
            old->MarkDestroyed();
            World::Impl& world = *World::Get()._impl;
            world.DeadComponents.push_back(std::exchange(_components.front(), std::move(made)));
        } else {
            _components.push_back(std::move(made));
        }
    } else {
        _components.push_back(std::move(made));
    }
    // It ends with its object, also when that is on its way out.
    if (!IsAlive()) component.MarkDestroyed();
    return component;
}

Ref<Component> GameObject::FindComponent(std::string_view name) const {
    const size_t colon = name.find(':');
    int32_t left = colon == std::string_view::npos ? 1 : ParseInt(name.substr(colon + 1)).value_or(1);
    for (const auto& component : _components) {
        const bool isOfClass = component->IsAlive() && component->_type->Name == name.substr(0, colon);
        if (isOfClass && --left == 0) return *component;
    }
    return nullptr;
}

void GameObject::RefreshActive() {
    GameObject* const self = this;
    RefreshActive({&self, 1});
}

void GameObject::RefreshActive(std::span<GameObject* const> roots) {
    // All of a tree wakes before any of it is told that it is enabled, so neighbours find each other ready.
    Scratch<Ref<GameObject>> changed;
    const auto spread = [&](GameObject& object, const auto& self) -> void {
        const Transform* const parent = object._transform->_parent;
        const bool isActive = object.IsAlive() && object._isActiveSelf && !object._isTemplate &&
                              (parent ? parent->Object()._isActive : object._scene != nullptr);
        if (isActive == object._isActive) return;
        object._isActive = isActive;
        changed.emplace_back(object);
        for (const auto& child : object._transform->LivingChildren()) self(*child, self);
    };
    for (GameObject* const root : roots) spread(*root, spread);

    const auto forEach = [&](auto action) {
        for (const Ref<GameObject>& object : changed) {
            for (size_t i = 0; object && i < object->_components.size(); ++i) action(*object->_components[i]);
        }
    };
    forEach([](Component& component) {
        if (component._object->_isActive) component.WakeUp();
    });
    forEach([](Component& component) {
        if (!component._isAwake) return;
        component.RefreshOn();
        if (!component._object->_isActive) component.StopRoutines();
    });
}

}  // namespace vaylorn
