#include "ui/widgets/DraggableItemView.h"

#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void DraggableItemView::Show(const HeldQualityViewModel& entry, const std::string& description,
                             std::optional<int32_t> count) {
    _picture->Show(entry.LevelIcon, entry.QualityKind, entry.QualityCategory);
    Tooltips().BindEntry(Object(), entry.QualityName, description, entry.QualityCategory);
    const bool isFixed = entry.QualityCategory == ItemPicture::FixedCargo;
    _picture->SetFaint(isFixed);
    if (!count) return _picture->HideCount();
    const std::string text = std::to_string(*count);
    _picture->SetCountText(isFixed ? Sentence(InterfaceTexts::Get().FixedCount, {text}) : text);
}

void DraggableItemView::FocusScreen() const { _screens->ToggleFocusFrom(IsMainScreen(_screen)); }

void DraggableItemView::OnBeginDrag(const PointerEvent& event) {
    const Ref<Canvas> canvas = _picture->Icon().GetCanvas();
    if (event.Button != PointerButton::Left || !CanBeDragged() || !canvas) return;
    EndDrag();
    FocusScreen();
    const Vec2F size = _picture->Icon().Rect().Rect().Size();
    _dragged =
        World::Get().Instantiate(Ref<Image>(_picture->Icon()), Ref<Transform>(canvas->Root().GetTransform()));
    _dragged->Rect().SetAnchors(Anchor::Center);
    _dragged->Rect().SetSize(size);
    _dragged->SetRayTarget(false);
    OnDrag(event);
    OnDragBegun();
}

void DraggableItemView::OnDrag(const PointerEvent& event) {
    if (_dragged) _dragged->Rect().SetWorldPosition({event.Position.X, event.Position.Y, 0});
}

void DraggableItemView::OnEndDrag(const PointerEvent& event) {
    if (!_dragged) return;
    EndDrag();
    if (!event.IsLost) OnDropped(EventSystem::Get().CastRay(event.Position));
}

void DraggableItemView::Update() {
    if (_dragged && _screens->GetFocusedScreenId() != _screen) EndDrag();
}

void DraggableItemView::EndDrag() {
    if (!_dragged) return;
    World::Get().Destroy(std::exchange(_dragged, nullptr)->Object());
    OnDragEnded();
}

void DraggableItemView::Unbind() {
    EndDrag();
    EntryViewBase::Unbind();
}

}  // namespace vaylorn
