#include "engine/animation/AnimationGraph.h"

#include "engine/assets/AssetReader.h"

namespace vaylorn {

bool AnimationCondition::Holds(double parameter) const {
    switch (Kind) {
        case Test::Above:
            return parameter > Value;
        case Test::Below:
            return parameter < Value;
        case Test::Equal:
            return parameter == Value;
        default:
            return parameter != Value;
    }
}

std::optional<size_t> AnimationLayer::IndexOf(std::string_view state) const {
    const auto found =
        std::find_if(States.begin(), States.end(), [&](const auto& entry) { return entry.Key == state; });
    if (found == States.end()) return std::nullopt;
    return static_cast<size_t>(found - States.begin());
}

std::vector<AnimationGraph::Clip> AnimationGraph::Clips() const {
    std::vector<Clip> clips;
    for (const AnimationLayer& layer : Layers) {
        for (const auto& [name, state] : layer.States) {
            if (state.Length > 0) clips.push_back({name, state.Length});
        }
    }
    return clips;
}

std::optional<size_t> AnimationGraph::IndexOfParameter(std::string_view name) const {
    size_t index = 0;
    for (const auto& [parameter, value] : Parameters) {
        if (parameter == name) return index;
        ++index;
    }
    const auto trigger = std::find(Triggers.begin(), Triggers.end(), name);
    if (trigger == Triggers.end()) return std::nullopt;
    return index + static_cast<size_t>(trigger - Triggers.begin());
}

void AnimationGraph::Read(AssetReader& reader) {
    Asset::Read(reader);
    for (AnimationLayer& layer : Layers) {
        if (layer.States.IsEmpty()) reader.Fail("a layer has no states");
        for (AnimationTransition& transition : layer.FromAny) Resolve(transition, layer, reader);
        for (auto& [name, state] : layer.States) {
            const JsonReader::Step step(reader, name);
            state.Prepare();
            for (const std::string& parameter : {state.SpeedParameter, state.PositionParameter}) {
                if (!parameter.empty()) FindParameter(parameter, reader);
            }
            for (AnimationTransition& transition : state.Transitions) Resolve(transition, layer, reader);
        }
    }
}

void AnimationGraph::Resolve(AnimationTransition& transition, const AnimationLayer& layer,
                             const AssetReader& reader) const {
    const std::optional<size_t> target = layer.IndexOf(transition.To);
    if (!target) reader.Fail("a transition leads to \"" + transition.To + "\", which is no state");
    transition.Target = *target;
    transition.Conditions.clear();
    for (const std::string& text : transition.When) {
        transition.Conditions.push_back(ParseCondition(text, reader));
    }
}

AnimationCondition AnimationGraph::ParseCondition(const std::string& text, const AssetReader& reader) const {
    using Test = AnimationCondition::Test;
    const std::vector<std::string> parts = Split(text, " ");
    if (parts.size() == 1 && text.starts_with('!')) {
        return {FindParameter(text.substr(1), reader), Test::Equal, 0};
    }
    if (parts.size() == 1) return {FindParameter(text, reader), Test::Unequal, 0};
    static const std::map<std::string_view, Test> tests = {
        {">", Test::Above}, {"<", Test::Below}, {"=", Test::Equal}, {"!=", Test::Unequal}};
    const auto test = tests.find(parts[1]);
    const std::optional<double> value = parts.size() == 3 ? ParseDouble(parts[2]) : std::nullopt;
    if (test == tests.end() || !value) reader.Fail("\"" + text + "\" is no condition");
    return {FindParameter(parts[0], reader), test->second, *value};
}

size_t AnimationGraph::FindParameter(const std::string& name, const AssetReader& reader) const {
    const std::optional<size_t> index = IndexOfParameter(name);
    if (!index) reader.Fail("there is no parameter \"" + name + "\"");
    return *index;
}

}  // namespace vaylorn
