#include "engine/objects/ObjectFile.h"

#include "engine/objects/FieldPath.h"
#include "engine/objects/Prefab.h"

namespace vaylorn {

/// Also knows the objects of the file that is being read.
class ObjectFile::FieldReader final : public AssetReader {
public:
    FieldReader(const ObjectFile& file, AssetReader& outer)
        : AssetReader(outer.Document, outer.Place()), _file(file) {}

protected:
    void BindReference(const JsonNode& node, ReferenceSlot& slot) override {
        if (!node.is_string() || !node.get_ref<const std::string&>().starts_with('#')) {
            return AssetReader::BindReference(node, slot);
        }
        const std::string& path = node.get_ref<const std::string&>();
        GameObject* const object = _file.FindObject(std::string_view(path).substr(1));
        if (!object && BindNamedComponent(std::string_view(path).substr(1), slot)) return;
        if (!object) {
            const bool isScene = _file._scene && !_file._roots->empty();
            Fail("the file has no object \"" + path + "\"" +
                 (isScene ? "; its paths begin with \"#" + _file._roots->front()->Name + "\"" : ""));
        }
        if (!BindToObject(*object, slot)) {
            Fail("the object \"" + path + "\" has no " + std::string(slot.TypeName()));
        }
    }

private:
    bool BindNamedComponent(std::string_view path, ReferenceSlot& slot) const {
        const size_t dot = path.rfind('.');
        const GameObject* const object = dot == path.npos ? nullptr : _file.FindObject(path.substr(0, dot));
        const Ref<Component> component = object ? object->FindComponent(path.substr(dot + 1)) : nullptr;
        return component && slot.Set(*component);
    }

    const ObjectFile& _file;
};

bool BindToObject(GameObject& object, ReferenceSlot& slot) {
    if (slot.Set(object)) return true;
    return std::any_of(object.Components().begin(), object.Components().end(),
                       [&](const auto& component) { return component->IsAlive() && slot.Set(*component); });
}

const JsonNode& ObjectFile::ObjectsOf(const AssetReader& scene) {
    const JsonNode& document = scene.Document;
    if (!document.is_object() || !document.contains("objects"))
        scene.Fail("a scene has a list of \"objects\"");
    return document.at("objects");
}

void ObjectFile::Build(const JsonNode& nodes, std::vector<std::unique_ptr<GameObject>>& roots) {
    _roots = &roots;
    for (const JsonNode& node : nodes) BuildObject(node, roots, nullptr, "");
    FieldReader reader(*this, _reader);
    for (const Fields& fields : _fields) {
        const JsonReader::Step step(reader, fields.Place);
        reader.ReadObject(fields.Values, *fields.Target);
    }
}

void ObjectFile::BuildObject(const JsonNode& node, std::vector<std::unique_ptr<GameObject>>& siblings,
                             Transform* parent, const std::string& above) {
    if (!node.is_object()) _reader.Fail(above + ": an object was expected");
    const auto prefab = node.find("prefab");
    std::string name = node.value("name", "");
    World& world = World::Get();
    GameObject* object = nullptr;
    if (prefab != node.end()) {
        const auto given = prefab->get<std::string>();
        const std::string path = given.starts_with('/') ? given.substr(1) : "prefabs/" + given;
        const JsonReader::Step step(_reader, above + name);
        _reader.Load(path);
        const Ref<Prefab> source = Assets::Load<Prefab>(path);
        std::unordered_map<const Tracked*, Tracked*> copies;
        object = &world.CopyTree(source->Root(), siblings, parent, parent ? nullptr : _scene, copies);
        if (!name.empty()) object->Name = name;
    } else {
        object = &world.CreateIn(siblings, name, parent, parent ? nullptr : _scene);
    }
    const std::string place = above + object->Name;
    for (const auto& [key, value] : node.items()) {
        try {
            ReadMember(key, value, *object, place);
        } catch (const JsonNode::exception& error) {
            _reader.Fail(place + "." + key + ": " + error.what());
        }
    }
}

void ObjectFile::ReadMember(const std::string& key, const JsonNode& value, GameObject& object,
                            const std::string& place) {
    if (key == "name" || key == "prefab") return;
    if (key == "active") {
        object._isActiveSelf = value.get<bool>();
    } else if (key == "tag") {
        object.Tag = value.get<std::string>();
    } else if (key == "layer") {
        object.Layer = Layers::IndexOf(value.get<std::string>());
        if (object.Layer < 0) _reader.Fail(place + ": there is no layer " + value.dump());
    } else if (key == "set") {
        ApplySettings(value, object, place);
    } else if (key == "children") {
        AddChildren(value, object, place);
    } else if (!key.empty() && key[0] >= 'A' && key[0] <= 'Z') {
        PlanFields(object, key, value, place);
    } else {
        _reader.Fail(place + ": objects have no member \"" + key + "\"");
    }
}

void ObjectFile::AddChildren(const JsonNode& children, GameObject& parent, const std::string& place) {
    for (const JsonNode& child : children) {
        BuildObject(child, parent._transform->_children, parent._transform, place + "/");
    }
}

void ObjectFile::ApplySettings(const JsonNode& settings, GameObject& root, const std::string& place) {
    for (const auto& [path, value] : settings.items()) {
        const FieldPath field(path);
        const std::string way(field.Way);
        const std::vector<std::string> names(field.Names.begin(), field.Names.end());
        const Ref<Transform> target = root._transform->FindChild(way);
        if (!target) _reader.Fail(place + ": the prefab has no object \"" + way + "\"");
        JsonNode fields = value;
        for (size_t i = names.size(); i-- > 1;) fields = JsonNode{{names[i], std::move(fields)}};
        if (names[0] == "active") {
            target->Object()._isActiveSelf = value.get<bool>();
        } else if (names[0] == "children") {
            AddChildren(value, target->Object(), place + "/" + way);
        } else if (target->Object().FindComponent(names[0])) {
            PlanFields(target->Object(), names[0], fields, place + (way.empty() ? "" : "/" + way));
        } else {
            _reader.Fail(place + ": the prefab has no \"" + path + "\"");
        }
    }
}

void ObjectFile::PlanFields(GameObject& object, const std::string& key, const JsonNode& values,
                            const std::string& place) {
    Component* component = object.FindComponent(key).TryGet();
    if (!component) {
        const std::string name = key.substr(0, key.find(':'));
        const ComponentType* const type = ComponentType::Find(name);
        if (!type) {
            // A file of data that doesn't say so is taken for an object.
            const std::string fault = place.empty() ? "there is no \"type\", and" : place + ": there is";
            _reader.Fail(fault + " no component \"" + name + "\"");
        }
        component = &object.AddAsleep(*type);
    }
    JsonNode fields = values;
    if (const auto enabled = fields.find("enabled"); enabled != fields.end()) {
        component->_isEnabled = enabled->get<bool>();
        fields.erase("enabled");
    }
    _fields.push_back({component, std::move(fields), place + " (" + key + ")"});
}

GameObject* ObjectFile::FindObject(std::string_view path) const {
    // A prefab has one root, and paths in its file start below it.
    if (!_scene) {
        const Ref<Transform> found = _roots->front()->_transform->FindChild(path);
        return found ? &found->Object() : nullptr;
    }
    const size_t end = std::min(path.find('/'), path.size());
    for (const auto& root : *_roots) {
        if (root->Name != path.substr(0, end)) continue;
        if (end == path.size()) return root.get();
        const Ref<Transform> found = root->_transform->FindChild(path.substr(end + 1));
        return found ? &found->Object() : nullptr;
    }
    return nullptr;
}

}  // namespace vaylorn
