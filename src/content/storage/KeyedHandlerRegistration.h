#pragma once

#include "content/records/ContentLists.h"
#include "content/results/OutcomeValue.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

namespace vaylorn {

/// Hands on what a source tells about each content list. The source gives out a channel for the name of a
/// list, `GetChannel<T>(name)`, to which handlers are attached; the target has a `Receive<T>(first, second)`
/// for each. The handlers know the target only: the registration itself need not outlive `Register`.
template <class Target, class Source>
class KeyedHandlerRegistration {
public:
    KeyedHandlerRegistration(Target& target, Source& source) : _target(target), _source(source) {}

    OutcomeValue Register() {
        ForEachContentList([this]<class T>() { RegisterHandler<T>(TypeName<T>()); });
        Log::Info("Listening to the content lists");
        return OutcomeValue::Empty();
    }

    template <class T>
    OutcomeValue RegisterHandler(std::string_view key) {
        _source.template GetChannel<T>(key).Attach(
            [&target = _target](const auto& first, const auto& second) {
                target.template Receive<T>(first, second);
            });
        return OutcomeValue::Empty();
    }

private:
    Target& _target;
    Source& _source;
};

}  // namespace vaylorn
