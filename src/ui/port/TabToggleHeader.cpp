#include "ui/port/TabToggleHeader.h"

namespace vaylorn {

namespace {

constexpr float dimmed = 0.5f;

void SetAlpha(const Ref<CanvasGroup>& group, float alpha) {
    if (group) group->SetAlpha(alpha);
}

void PlaceOver(const Ref<RectTransform>& frame, const RectTransform& label, float width) {
    if (!frame) return;
    const std::array<Vec3F, 4> corners = label.WorldCorners();
    frame->SetWorldPosition((corners[0] + corners[2]) / 2);
    frame->SetLength(Axis::X, width);
}

}  // namespace

void TabToggleHeader::SetSection(bool isFirst, bool withSound) {
    _isFirst = isFirst;
    if (withSound && _click) Sounds().PlayThrottledClip(_click, false);
    PlaceFrames();
}

void TabToggleHeader::PlaceFrames() {
    const float width = std::max({0.0f, _firstLabel->Width(), _secondLabel->Width()});
    PlaceOver(_chosenFrame, _isFirst ? *_firstLabel : *_secondLabel, width);
    PlaceOver(_otherFrame, _isFirst ? *_secondLabel : *_firstLabel, width);
}

void TabToggleHeader::SetDimmed(bool isFirstDimmed) {
    SetSection(!isFirstDimmed);
    SetAlpha(_whole, dimmed);
    SetAlpha(isFirstDimmed ? _firstSide : _secondSide, dimmed);
}

void TabToggleHeader::ResetDimming() {
    for (const Ref<CanvasGroup>& group : {_whole, _firstSide, _secondSide}) SetAlpha(group, 1);
}

void TabToggleHeader::ShowPrompt() {
    _prompts->HideAll();
    _prompts->Show(PromptKind, "");
    _prompts->RebuildLayout();
}

}  // namespace vaylorn
