#pragma once

// For source files only: it brings the JSON library.

#include "engine/assets/AssetReader.h"
#include "engine/objects/World.h"

namespace vaylorn {

/// Builds objects from a file, asleep. Lower-case members of a node are about the object itself, the others
/// are its components with their fields:
///
///     {"name": "Title", "RectTransform": {"Size": [400, 60]}, "Label": {"Text": "Vaylorn"},
///      "children": [{"prefab": "ui/Button", "name": "Back", "set": {"Text/Label.Text": "Back"}}]}
///
/// What is placed can be filled, too: "set": {"Panel/List/children": […]}.
///
/// A reference is the path of an asset, or "#Panel/List" for an object of the same file or its component. A
/// second component of one class has the key "Spring:2". Where any component would fit, "#Lamp.Light" says
/// which. A prefab that is not below "prefabs" is placed by its whole path: "/demos/prefabs/Stage".
class ObjectFile {
public:
    ObjectFile(AssetReader& reader, Scene* scene) : _reader(reader), _scene(scene) {}

    /// Of the file of a scene.
    static const JsonNode& ObjectsOf(const AssetReader& scene);
    /// All objects are there before the first field is read, so references can point forwards.
    void Build(const JsonNode& nodes, std::vector<std::unique_ptr<GameObject>>& roots);

private:
    class FieldReader;
    struct Fields {
        Component* Target;
        JsonNode Values;
        std::string Place;
    };

    void BuildObject(const JsonNode& node, std::vector<std::unique_ptr<GameObject>>& siblings,
                     Transform* parent, const std::string& above);
    void ReadMember(const std::string& key, const JsonNode& value, GameObject& object,
                    const std::string& place);
    void AddChildren(const JsonNode& children, GameObject& parent, const std::string& place);
    void ApplySettings(const JsonNode& settings, GameObject& root, const std::string& place);
    void PlanFields(GameObject& object, const std::string& key, const JsonNode& values,
                    const std::string& place);
    GameObject* FindObject(std::string_view path) const;

    AssetReader& _reader;
    Scene* _scene;
    std::vector<std::unique_ptr<GameObject>>* _roots = nullptr;
    std::vector<Fields> _fields;
};

/// The names that files can give components, in no order.
std::vector<std::string_view> ComponentNames();

/// Points the slot at the object or at its first component of the slot's type.
bool BindToObject(GameObject& object, ReferenceSlot& slot);

}  // namespace vaylorn
