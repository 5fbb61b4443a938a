#include "engine/input/InputSetup.h"

#include <algorithm>

#include "engine/assets/AssetReader.h"
#include "engine/input/Controls.h"

namespace vaylorn {

namespace {

void CheckKeys(JsonReader& reader, const std::string& place, const std::vector<std::string>& keys,
               bool isAxis) {
    const JsonReader::Step step(reader, place);
    for (const std::string& key : keys) {
        const std::optional<Binding> binding = Binding::Parse(key);
        if (!binding) reader.Fail("there is no key, button or stick \"" + key + "\"");
        if (binding->IsNegative && !isAxis && !binding->Element.IsAxis()) {
            reader.Fail("\"" + key + "\" pushes the other way, but the action is no axis");
        }
    }
}

}  // namespace

void InputSetup::Read(AssetReader& reader) {
    Asset::Read(reader);
    std::unordered_map<int32_t, std::string> names;
    for (const InputAction& action : Actions) {
        const auto [other, isNew] = names.try_emplace(action.Id, action.Name);
        if (!isNew) {
            reader.Fail("\"" + action.Name + "\" and \"" + other->second + "\" have the same number");
        }
        CheckKeys(reader, "Actions[" + action.Name + "]", action.Keys, action.IsAxis);
    }
}

}  // namespace vaylorn
