#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/widgets/DraggableItemView.h"

namespace vaylorn {

/// The part of the transfer screen that things can be dropped on: what is in the hold, or what was taken out.
class DropArea final : public Component {
public:
    FIELDS(Component, IsSelection)

    bool IsSelection = false;
};

/// A thing on the transfer screen. A click, or dropping it on the other area, moves one of it there; fixed
/// cargo stays where it is.
class UiElementLifecycle final : public DraggableItemView {
public:
    FIELDS(DraggableItemView)
    UiElementLifecycle() : DraggableItemView(ScreenId::Transfer) {}

    /// `isSelected`: it was taken out. Without a count that of the entry is shown.
    void Setup(const HeldQualityViewModel& entry, const std::string& description, bool isSelected,
               std::function<void()> move, std::optional<int32_t> count = std::nullopt);

protected:
    bool CanBeDragged() const override { return !_isFixed; }
    void OnDropped(const std::vector<Ref<GameObject>>& targets) override;

private:
    bool _isSelected = false;
    bool _isFixed = false;
    std::function<void()> _move;
};

}  // namespace vaylorn
