#pragma once

#include "ui/EntryViewBase.h"
#include "ui/widgets/ItemPicture.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

class HeldQualityViewModel;

/// Base of things in a screen that can also be dragged: a copy of the icon follows the pointer then, until it
/// is dropped or the screen has lost the focus.
class DraggableItemView : public EntryViewBase, public IDragHandler {
public:
    FIELDS(EntryViewBase, _picture)

    void Unbind() override;
    void Update() override;
    void OnDisable() override { EndDrag(); }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    explicit DraggableItemView(ScreenId screen) : _screen(screen) {}

    /// Without a count none is shown.
    void Show(const HeldQualityViewModel& entry, const std::string& description,
              std::optional<int32_t> count);
    /// Its screen, when the other one has the focus.
    void FocusScreen() const;

    virtual bool CanBeDragged() const = 0;
    virtual void OnDragBegun() {}
    /// However it ends; before it is dropped.
    virtual void OnDragEnded() {}
    /// With all that lies under the pointer, the topmost first.
    virtual void OnDropped(const std::vector<Ref<GameObject>>& targets) = 0;

private:
    void EndDrag();

    Ref<ItemPicture> _picture;

    ScreenId _screen;
    Service<IScreenStack> _screens{this};
    Ref<Image> _dragged;
};

}  // namespace vaylorn
