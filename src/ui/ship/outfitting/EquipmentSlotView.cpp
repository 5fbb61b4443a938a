#include "ui/ship/outfitting/EquipmentSlotView.h"

namespace vaylorn {

void EquipmentSlotView::Setup(const Shared<EquipmentSlot>& slot, bool forceKindTooltip) {
    Unbind();
    _slot = slot;
    Listen(Clicks(), [this] { OnClick(); });
    SetKindIcon(Kind());
    _kindIcon->SetEnabled(!slot->Item);
    _display->SetActive(bool(slot->Item));
    _unusable->SetActive(slot->Item && !slot->Item->CanBeUsedBy(*_characters->Current()));
    if (slot->Item) {
        const HeldQualityViewModel item = _characters->GetQualityViewModel(slot->Item->ItemQuality());
        Show(item, Texts().Describe(item), std::nullopt);
    }
    if (!slot->Item || forceKindTooltip) Tooltips().BindTitle(Object(), KindLabel(Kind()));
}

void EquipmentSlotView::SetKindIcon(int32_t kind) {
    const auto sprite = _kindSprites.find(kind);
    if (sprite != _kindSprites.end()) _kindIcon->SetSprite(sprite->second);
}

void EquipmentSlotView::SetPending(const Ref<IEquippableItem>& item) {
    ClearPending();
    _pending = item;
    _savedNavigation = Button->Navigation();
    Navigation narrowed = *_savedNavigation;
    for (Ref<Selectable>* const target : {&narrowed.Left, &narrowed.Right, &narrowed.Up, &narrowed.Down}) {
        const Ref<EquipmentSlotView> other = *target ? (*target)->Object().Get<EquipmentSlotView>() : nullptr;
        if (!other || !other->Slot()->Accepts(*item->ItemQuality())) *target = nullptr;
    }
    Button->SetNavigation(narrowed);
}

void EquipmentSlotView::ClearPending() {
    _pending = nullptr;
    if (const auto saved = std::exchange(_savedNavigation, std::nullopt)) Button->SetNavigation(*saved);
}

void EquipmentSlotView::OnClick() {
    FocusScreen();
    if (const Ref<IEquippableItem> item = _pending) return _placements.Send(item);
    if (_slot->Item) _removals.Send();
}

void EquipmentSlotView::OnDropped(const std::vector<Ref<GameObject>>& targets) {
    if (std::ranges::count(targets, Ref<GameObject>(Object())) == 0) _removals.Send();
}

}  // namespace vaylorn
