#include "engine/ui/controls/ControlEvent.h"

namespace vaylorn {

void FileCall::Run() const {
    if (!Target) return;
    const CallArgument argument{Number, Text, {}};
    for (size_t i = 0; i < Target->Components().size(); ++i) {
        Component& component = *Target->Components()[i];
        bool isKnown = false;
        Guarded([&] { return component.Describe(); },
                [&] { isKnown = component.IsAlive() && component.Call(Method, argument); });
        if (isKnown) return;
    }
    Log::Write({LogKind::Error, "no component has a method \"" + Method + "\"", Target->Path()});
}

}  // namespace vaylorn
