#include "ui/hud/hints/DialogPanelView.h"

#include "engine/input/Gamepads.h"
#include "engine/ui/layout/Layout.h"
#include "ui/hud/hints/HintPlaces.h"

namespace vaylorn {

void DialogPanelView::Awake() {
    _scroller->SetDataSource(*this);
    _prompts->HideAll();
    _prompts->Show(PromptKind::TutorialStep, "");
    _prompts->RebuildLayout();
    Listen(_state->IsRadialMenuOpen, [this](bool isOpen) { OnQuickMenu(isOpen); });
    Listen(_tutorials->Fired(), [this](const Shared<Tutorial>& hint) { ShowLatest(*hint); });
    // Whoever takes up the gamepad has the hint that the mouse was shown.
    Listen(_state->IsUsingGamepad, [this](bool isUsed) {
        const Shared<Tutorial> hint = isUsed ? _tutorials->GetHintThatIsUp() : nullptr;
        if (hint) ShowLatest(*hint);
    });
    Listen(_tutorials->ShownChanged(), [this] { Hide(); });
    Hide();
}

void DialogPanelView::ShowLatest(const Tutorial& hint) {
    _preview->Setup(hint);
    if (!_state->IsUsingGamepad || _settings->AreHintsHidden()) return;
    SetActive(true);
    _preview->SetActive(true);
    _list->SetActive(false);
    Layout::Update();
    FitPreview();
}

void DialogPanelView::FitPreview() {
    // No hint is cut off: below it there is as much room as above.
    const RectTransform& preview = _preview->GetRectTransform();
    CollapsedHeight = preview.Height() - 2 * preview.AnchoredPosition().Y;
    SetHeight(CollapsedHeight);
}

void DialogPanelView::ShowFullList() {
    SetActive(true);
    _preview->SetActive(false);
    _list->SetActive(true);
    if (std::exchange(_isExpanded, true)) return;
    SetHeight(ExpandedHeight);
    PopulateRows();
}

void DialogPanelView::Hide() {
    _preview->SetActive(false);
    SetActive(false);
}

void DialogPanelView::OnQuickMenu(bool isOpen) {
    _isExpanded = false;
    if (!isOpen || !_preview->IsActive()) return;
    _tutorials->PutAway();
    ShowFullList();
    SetHeight(CollapsedHeight);
    _growth = 0;
}

void DialogPanelView::PopulateRows() {
    _rows.clear();
    for (const Shared<Tutorial>& hint : _tutorials->GetShownTutorials()) _rows.push_back({hint});
    std::ranges::reverse(_rows);
    _isMeasuring = true;
    _scroller->ReloadAllInView();
    _isMeasuring = false;
    _scroller->Reload();
}

float DialogPanelView::GetItemSize(RecyclingScroller&, int32_t itemIndex) {
    return _rows.at(static_cast<size_t>(itemIndex)).Size;
}

RecyclingCellView& DialogPanelView::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    DialogRow& row = _rows.at(static_cast<size_t>(itemIndex));
    DialogLineView& line = scroller.ObtainCellView(_line);
    line.Setup(*row.Hint, &row == &_rows.back());
    if (_isMeasuring) row.Size = line.MeasureHeight();
    return line;
}

void DialogPanelView::SetHeight(float height) {
    _growth.reset();
    GetRectTransform().SetSize({Width, height});
}

void DialogPanelView::KeepOffPanels() {
    // They are hidden behind the quick menu.
    const bool isAlone = _state->IsRadialMenuOpen;
    _group->SetShown(isAlone || HasRoomForHints(*_state));
    MoveHintTo(GetRectTransform(), _state->IsOverlayPanelOpen && !isAlone ? _besideRightPanel : 1);
}

void DialogPanelView::Update() {
    KeepOffPanels();
    // The size of its text may have been changed.
    if (_preview->IsActive()) FitPreview();
    if (!_state->IsUsingGamepad || !_state->IsRadialMenuOpen || _state->IsBugReportOpen) return;
    _growth ? Grow() : Scroll();
}

void DialogPanelView::Grow() {
    const float passed = Time::UnscaledDelta() / std::max(AnimationDuration, 0.01f);
    const float growth = Clamp01(*_growth + passed);
    SetHeight(
        Lerp(CollapsedHeight, ExpandedHeight, AnimationCurve.Evaluate(growth * AnimationCurve.EndTime())));
    if (growth < 1) _growth = growth;
}

void DialogPanelView::Scroll() {
    const float stick = Gamepads::LeftStick().Y;
    if (std::abs(stick) < StickDeadZone || !_scroller->IsActiveAndEnabled()) return;
    const float position = _scroller->ScrollPosition() - stick * StickScrollSpeed * Time::UnscaledDelta();
    _scroller->SetScrollPosition(std::min(position, _scroller->ScrollSize()));
}

}  // namespace vaylorn
