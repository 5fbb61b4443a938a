#include "demos/viewers/Tally.h"

#include "engine/objects/World.h"
#include "game/files/PersistentDataManager.h"
#include "ui/widgets/InputActionBinder.h"
#include "world/things/SceneRelays.h"

namespace vaylorn {

namespace {

constexpr const char* tallyFile = "tally";

}  // namespace

void Tally::Start() {
    if (!PersistentDataManager::Instance) World::Get().Instantiate(*FilesPrefab);
    const PersistentDataManager& files = *PersistentDataManager::Instance;
    if (files.Exists(tallyFile))
        StaticValueReset::Value = ParseInt(files.ReadAllBytes(tallyFile)).value_or(0);
    StrideView->Setup(StrideName, Strides, 0, [this](int32_t choice) { _stride = choice + 1; });
    Get<InputActionBinder>()->Bind(
        {}, [this] { Step(-1); }, [this] { Step(1); }, *_input, false);
}

void Tally::Update() {
    if (std::exchange(_shown, StaticValueReset::Value) == StaticValueReset::Value) return;
    const std::string count = std::to_string(StaticValueReset::Value);
    Caption->SetText(Name + " " + count);
    PersistentDataManager::Instance->WriteAllBytes(count, tallyFile);
}

void Tally::Step(int32_t step) const {
    const int32_t next = StaticValueReset::Value + step * _stride;
    if (Checks->CheckFirst(next) && Checks->CheckSecond(next)) StaticValueReset::Value = next;
}

}  // namespace vaylorn
