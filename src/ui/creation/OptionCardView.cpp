#include "ui/creation/OptionCardView.h"

#include "engine/base/Text.h"
#include "engine/platform/Screen.h"
#include "narrative/viewmodels/StoryletViewModels.h"

namespace vaylorn {

MarkedText::MarkedText(std::string_view text) {
    const std::vector<std::string> parts = Split(ReplaceAll(ReplaceAll(text, "* ", Mark), "\r", ""), Mark);
    if (!parts.empty()) Head = parts[0];
    if (parts.size() > 1) Tail = std::string(Mark) + parts[1];
}

void OptionCardView::Setup(const BranchOptionViewModel& item, std::string_view label,
                           std::function<void()> onClick, const Ref<Sprite>& icon, bool altTitle,
                           bool neverLocked) {
    Unbind();
    _isSelected = false;
    _id = item.Id;
    Object().Name = item.Name;
    _title->Object().SetActive(!altTitle);
    _altTitle->Object().SetActive(altTitle);
    altTitle ? _altTitle->SetText(item.Name) : _title->SetText(ToUpper(item.Name));
    const MarkedText text(label);
    _head->SetText(text.Head);
    _tail->SetText(text.Tail);
    SetIcon(icon);
    SetLocked(!neverLocked && item.IsLocked);
    HideHighlight();
    SoundClicks(_button);
    Listen(_button->Clicked(), std::move(onClick));
}

void OptionCardView::SetLocked(bool isLocked) {
    _button->SetInteractable(!isLocked);
    _isLocked = isLocked;
}

void OptionCardView::SetHighlight(float alpha) {
    _isSelected = false;
    Colour colour = _highlight->Colour();
    colour.A = alpha;
    _highlight->SetColour(colour);
}

void OptionCardView::PlayChosen() {
    _isSelected = false;
    _animator->Play("Chosen", Animator::AnyLayer, 0);
}

void OptionCardView::UpdateOnScreen() {
    const std::array<Vec3F, 4> corners = GetRectTransform().WorldCorners();
    _isOnScreen = corners.front().X > 0 && corners.back().X < Screen::Size().X;
}

}  // namespace vaylorn
