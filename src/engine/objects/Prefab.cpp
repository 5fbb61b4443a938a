#include "engine/objects/Prefab.h"

#include "engine/objects/ObjectFile.h"
#include "engine/objects/Orientation.h"

namespace vaylorn {

const GameObject& Prefab::Root() const {
    if (_root.empty()) throw DataError("the prefab \"" + Path() + "\" is a part of itself");
    return *_root.front();
}

void Prefab::Read(AssetReader& reader) {
    std::vector<std::unique_ptr<GameObject>> root;
    ObjectFile(reader, nullptr).Build(JsonNode::array({reader.Document}), root);
    _root = std::move(root);
}

bool Prefab::BindTo(ReferenceSlot& slot) {
    return slot.Set(*this) || BindToObject(const_cast<GameObject&>(Root()), slot);
}

int32_t Layers::IndexOf(std::string_view name) {
    if (name == "Default") return Default;
    if (name == "IgnoreRaycast") return IgnoreRaycast;
    if (name == "Interface") return Interface;
    const Ref<Layers> layers = Assets::Find<Layers>("layers");
    if (!layers) return -1;
    const auto found = std::find_if(layers->Names.begin(), layers->Names.end(),
                                    [&](const auto& entry) { return entry.second == name; });
    return found == layers->Names.end() ? -1 : found->first;
}

void RegisterObjectTypes() {
    Assets::Register<Prefab>();
    Assets::Register<SceneList>();
    Assets::Register<Layers>();
    RegisterComponent<Orientation>();
    RegisterComponent<Transform>();
}

}  // namespace vaylorn
