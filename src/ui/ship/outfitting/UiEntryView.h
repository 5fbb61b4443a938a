#pragma once

#include "ui/widgets/DraggableItemView.h"

namespace vaylorn {

class EquipmentItem;

/// A thing on the outfitting screen. What is equipment can be placed: by a click first, or by dragging it to
/// a slot.
class UiEntryView final : public DraggableItemView {
public:
    FIELDS(DraggableItemView)
    UiEntryView() : DraggableItemView(ScreenId::Outfitting) {}

    void Setup(const HeldQualityViewModel& entry, const std::string& description, bool hidesCount);

    /// Empty for what is no equipment.
    Ref<EquipmentItem> Item;

    /// Clicked, with its screen in the focus.
    Stream<Unit> Picks() const { return _picks.AsStream(); }
    Stream<Unit> DragStarts() const { return _dragStarts.AsStream(); }
    /// Also when the drag is cut short.
    Stream<Unit> DragEnds() const { return _dragEnds.AsStream(); }
    /// With all that lies under the pointer.
    Stream<std::vector<Ref<GameObject>>> Drops() const { return _drops.AsStream(); }

protected:
    bool CanBeDragged() const override { return bool(Item); }
    void OnDragBegun() override { _dragStarts.Send(); }
    void OnDragEnded() override { _dragEnds.Send(); }
    void OnDropped(const std::vector<Ref<GameObject>>& targets) override { _drops.Send(targets); }

private:
    Subject<> _picks;
    Subject<> _dragStarts;
    Subject<> _dragEnds;
    Subject<std::vector<Ref<GameObject>>> _drops;
};

}  // namespace vaylorn
