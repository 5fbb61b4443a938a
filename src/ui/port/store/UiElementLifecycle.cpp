#include "ui/port/store/UiElementLifecycle.h"

namespace vaylorn {

void UiElementLifecycle::Setup(const HeldQualityViewModel& entry, const std::string& description,
                               bool isSelected, std::function<void()> move, std::optional<int32_t> count) {
    Unbind();
    _isSelected = isSelected;
    _isFixed = entry.QualityCategory == ItemPicture::FixedCargo;
    _move = std::move(move);
    Show(entry, description, count.value_or(entry.Level));
    Listen(Clicks(), [this] {
        if (!_isFixed) _move();
    });
}

void UiElementLifecycle::OnDropped(const std::vector<Ref<GameObject>>& targets) {
    // Of several areas the one that lies below the others.
    Ref<DropArea> area;
    for (const Ref<GameObject>& target : targets) {
        if (const Ref<DropArea> found = target->Get<DropArea>()) area = found;
    }
    if (area && area->IsSelection != _isSelected) _move();
}

}  // namespace vaylorn
