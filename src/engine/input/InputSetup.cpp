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

std::vector<InputElement> ElementsOf(const std::vector<std::string>& keys) {
    std::vector<InputElement> elements;
    for (const std::string& key : keys) {
        if (const std::optional<Binding> binding = Binding::Parse(key)) elements.push_back(binding->Element);
    }
    return elements;
}

template <class T>
bool HaveOneInCommon(const std::vector<T>& first, const std::vector<T>& second) {
    return std::ranges::any_of(first, [&](const T& one) { return std::ranges::count(second, one) > 0; });
}

}  // namespace

bool InputAction::IsWorkedBy(DeviceKind device) const {
    return std::ranges::any_of(ElementsOf(Keys), [&](const InputElement& element) {
        return AreUsedTogether(element.Device(), device);
    });
}

bool InputAction::IsUsedWith(const InputAction& other) const {
    return UsedIn.empty() || other.UsedIn.empty() || HaveOneInCommon(UsedIn, other.UsedIn);
}

bool InputAction::IsRivalOf(const InputAction& other) const {
    return IsUsedWith(other) && !HaveOneInCommon(ElementsOf(Keys), ElementsOf(other.Keys));
}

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
