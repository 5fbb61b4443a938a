#include "demos/viewers/Tally.h"

#include "presentation/input/InputActionBinder.h"
#include "presentation/relays/SceneRelays.h"

namespace vaylorn {

void Tally::Start() {
    Get<InputActionBinder>()->Bind(
        {}, [this] { Step(-1); }, [this] { Step(1); }, *_input, false);
}

void Tally::Update() { Caption->SetText(Name + " " + std::to_string(StaticValueReset::Value)); }

void Tally::Step(int32_t step) const {
    const int32_t next = StaticValueReset::Value + step;
    if (Checks->CheckFirst(next) && Checks->CheckSecond(next)) StaticValueReset::Value = next;
}

}  // namespace vaylorn
