#pragma once

#include "ui/UiUtility.h"
#include "ui/ship/outfitting/EquipmentSlotView.h"
#include "world/above/IDialogService.h"
#include "world/above/IInputDeviceManager.h"
#include "world/vessel/fittings/IVesselStatSource.h"

namespace vaylorn {

/// The ship's picture between two lines of slots, A and B, that are about equally long. An item that was
/// picked is offered to the slots that take it, until one of them is clicked or the player thinks better.
class EquipmentSlotGrid final : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture, _upperTemplate, _lowerTemplate)

    void Build(int32_t shipId);
    const std::vector<Ref<EquipmentSlotView>>& Slots() const { return _slots; }
    /// Five places, some of them gaps; more slots than that hang below their beginning.
    std::vector<Selectables> UpperLines() const { return LinesOf(*_upperTemplate); }
    std::vector<Selectables> LowerLines() const { return LinesOf(*_lowerTemplate); }

    void HighlightSlots(const Quality& item);
    void UnhighlightSlots();
    /// Nothing comes of it for an item that the captain can't use, or that has no slot.
    void BeginPlacing(const Ref<IEquippableItem>& item);
    void CancelPlacing();
    bool IsPlacing() const { return _isPlacing; }

private:
    void AddSlot(const Shared<EquipmentSlot>& slot, bool toUpperLine);
    /// Templates lie in their lines, and are not counted.
    static size_t LengthOf(const EquipmentSlotView& line);
    static void AddPlaceholders(const EquipmentSlotView& line);
    static std::vector<Selectables> LinesOf(const EquipmentSlotView& line);

    Ref<Image> _picture;
    Ref<EquipmentSlotView> _upperTemplate;
    Ref<EquipmentSlotView> _lowerTemplate;

    Service<IVesselStatSource> _ships{this};
    Service<ICharacterProvider> _characters{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IDialogService> _dialogs{this};
    std::vector<Ref<EquipmentSlotView>> _slots;
    bool _isPlacing = false;
};

}  // namespace vaylorn
