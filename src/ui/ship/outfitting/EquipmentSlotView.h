#pragma once

#include "chart/libraries/FixedTexts.h"
#include "narrative/above/ICharacterProvider.h"
#include "ui/widgets/DraggableItemView.h"

namespace vaylorn {

/// One slot of the ship, with the sign of its kind or with what is fitted in it.
class EquipmentSlotView final : public DraggableItemView {
public:
    FIELDS(DraggableItemView, _kindIcon, _kindSprites, _highlight, _display, _unusable)
    EquipmentSlotView() : DraggableItemView(ScreenId::Outfitting) {}

    /// With `forceKindTooltip` the tooltip names the kind also when there is an item.
    void Setup(const Shared<EquipmentSlot>& slot, bool forceKindTooltip);
    const Shared<EquipmentSlot>& Slot() const { return _slot; }
    int32_t Kind() const { return _slot->SlotKindId; }
    void SetKindIcon(int32_t kind);
    /// Empty for what is no kind of slot.
    std::string KindLabel(int32_t kind) const { return _labels->Get(kind); }

    void SetHighlighted(bool isOn) { _highlight->SetActive(isOn); }
    bool IsHighlighted() const { return _highlight->IsActiveSelf(); }
    /// While an item is being placed, the selection goes from here only to slots that take it.
    void SetPending(const Ref<IEquippableItem>& item);
    void ClearPending();

    /// It was clicked while an item was being placed.
    Stream<Ref<IEquippableItem>> Placements() const { return _placements.AsStream(); }
    /// Its item was clicked, or dragged out of it.
    Stream<Unit> Removals() const { return _removals.AsStream(); }

protected:
    bool CanBeDragged() const override { return _slot && _slot->Item && Button->IsInteractable(); }
    void OnDropped(const std::vector<Ref<GameObject>>& targets) override;

private:
    void OnClick();

    Ref<Image> _kindIcon;
    std::map<int32_t, Ref<Sprite>> _kindSprites;
    Ref<GameObject> _highlight;
    Ref<GameObject> _display;
    /// Marks an item that the captain can't use.
    Ref<GameObject> _unusable;

    Service<ICharacterProvider> _characters{this};
    Service<ICategoryLabels> _labels{this};
    Shared<EquipmentSlot> _slot;
    Ref<IEquippableItem> _pending;
    std::optional<Navigation> _savedNavigation;
    Subject<Ref<IEquippableItem>> _placements;
    Subject<> _removals;
};

}  // namespace vaylorn
