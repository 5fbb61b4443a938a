#include "ui/ship/outfitting/EquipmentSlotGrid.h"

#include "content/CategoryCodes.h"
#include "engine/objects/World.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/ship/outfitting/OutfittingTexts.h"

namespace vaylorn {

namespace {

constexpr size_t lineLength = 5;
/// Behind the template and the first slot, so that a line keeps both its ends.
constexpr size_t gapIndex = 2;
/// After the weapons; the slots of each kind stay together.
constexpr int32_t otherKinds[] = {Categories::Plating, Categories::Bridge, Categories::EngineRoom,
                                  Categories::Scout, Categories::SpecialFitting};

}  // namespace

void EquipmentSlotGrid::Build(int32_t shipId) {
    _picture->SetSprite(_ships->GetPicture(shipId));
    const std::vector<Shared<EquipmentSlot>> slots = _characters->Current()->GetAvailableSlots();
    for (const Shared<EquipmentSlot>& slot : slots) {
        const int32_t kind = slot->SlotKindId;
        if (kind == Categories::LightWeapon || kind == Categories::HeavyWeapon)
            AddSlot(slot, !_slots.empty());
    }
    for (const int32_t kind : otherKinds) {
        const bool toUpperLine = LengthOf(*_lowerTemplate) > LengthOf(*_upperTemplate);
        for (const Shared<EquipmentSlot>& slot : slots) {
            if (slot->SlotKindId == kind) AddSlot(slot, toUpperLine);
        }
    }
    AddPlaceholders(*_upperTemplate);
    AddPlaceholders(*_lowerTemplate);
}

void EquipmentSlotGrid::AddSlot(const Shared<EquipmentSlot>& slot, bool toUpperLine) {
    const Ref<EquipmentSlotView>& line = toUpperLine ? _upperTemplate : _lowerTemplate;
    EquipmentSlotView& view = World::Get().Instantiate(line, line->GetTransform().Parent());
    view.Object().Name = view.KindLabel(slot->SlotKindId);
    view.SetActive(true);
    view.Setup(slot, false);
    _slots.emplace_back(view);
}

size_t EquipmentSlotGrid::LengthOf(const EquipmentSlotView& line) {
    return line.GetTransform().Parent()->ChildCount() - 1;
}

void EquipmentSlotGrid::AddPlaceholders(const EquipmentSlotView& line) {
    while (LengthOf(line) < lineLength) {
        GameObject& gap = World::Get().Create("Gap", line.GetTransform().Parent());
        gap.Add<LayoutElement>();
        gap.GetTransform().SetSiblingIndex(gapIndex);
    }
}

std::vector<Selectables> EquipmentSlotGrid::LinesOf(const EquipmentSlotView& line) {
    Selectables places;
    for (size_t i = 1; i <= LengthOf(line); ++i) {
        const auto slot = line.GetTransform().Parent()->Child(i).Object().Get<EquipmentSlotView>();
        places.push_back(slot ? slot->GetSelectable() : nullptr);
    }
    return UiUtility::InRows(places, lineLength);
}

void EquipmentSlotGrid::HighlightSlots(const Quality& item) {
    for (const Ref<EquipmentSlotView>& view : _slots) view->SetHighlighted(view->Slot()->Accepts(item));
}

void EquipmentSlotGrid::UnhighlightSlots() {
    for (const Ref<EquipmentSlotView>& view : _slots) view->SetHighlighted(false);
}

void EquipmentSlotGrid::BeginPlacing(const Ref<IEquippableItem>& item) {
    CancelPlacing();
    if (!item->CanBeUsedBy(*_characters->Current())) {
        const OutfittingTexts& texts = OutfittingTexts::Get();
        _dialogs->ShowMessage(texts.UnusableTitle, texts.UnusableText);
        return;
    }
    HighlightSlots(*item->ItemQuality());
    const auto find = [this](bool isFree) {
        return std::ranges::find_if(_slots, [isFree](const auto& view) {
            return view->IsHighlighted() && !(isFree && view->Slot()->Item);
        });
    };
    auto first = find(true);
    if (first == _slots.end()) first = find(false);
    if (first == _slots.end()) return;
    _isPlacing = true;
    for (const Ref<EquipmentSlotView>& view : _slots) view->SetPending(item);
    _devices->SelectAndRemember((*first)->Object());
}

void EquipmentSlotGrid::CancelPlacing() {
    _isPlacing = false;
    UnhighlightSlots();
    for (const Ref<EquipmentSlotView>& view : _slots) view->ClearPending();
}

}  // namespace vaylorn
