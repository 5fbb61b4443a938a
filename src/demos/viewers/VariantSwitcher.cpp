#include "demos/viewers/VariantSwitcher.h"

#include "engine/objects/World.h"

namespace vaylorn {

void VariantSwitcher::Start() {
    _info = World::Get().FindObject(InfoObject)->Get<Label>();
    _title = World::Get().FindObject(TitleObject)->Get<Label>();
    Show(0);
    if (Slider) Slider->SetLimits(Slider->Minimum(), static_cast<float>(Count() - 1));
}

int32_t VariantSwitcher::Count() const {
    if (Entries.empty()) throw IndexOutOfRange(Describe() + " has nothing to show");
    return static_cast<int32_t>(Entries.size());
}

void VariantSwitcher::Show(int32_t index) {
    const VariantEntry& entry = Entries[static_cast<size_t>(std::clamp(index, 0, Count() - 1))];
    if (!_current && !entry.Prefab) return;
    Replace(entry);
    _current->GetTransform().Position = {};
    _current->GetTransform().Angle = 0;
}

void VariantSwitcher::Step(int32_t step) {
    const int32_t count = Count();
    _index = (_index + step + count) % count;
    Replace(Entries[static_cast<size_t>(_index)]);
}

void VariantSwitcher::OnSliderChanged() {
    if (Slider) Show(TruncateToInt(Slider->Value()));
}

void VariantSwitcher::Replace(const VariantEntry& entry) {
    World::Get().Destroy(_current);
    _current = World::Get().Instantiate(*entry.Prefab);
    if (_info) _info->SetText(entry.Info);
    if (_title) _title->SetText(entry.Title);
}

}  // namespace vaylorn
