#include "ui/tooltips/ChartOverlayView.h"

#include "engine/input/Controls.h"
#include "engine/platform/Screen.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

namespace {

/// Kept free at the edges of the screen, in pixels.
constexpr float margin = 20;

void SetText(const Ref<Label>& label, std::string_view text) {
    if (!label) return;
    label->SetText(text);
    label->Object().SetActive(!text.empty());
}

std::string_view WithoutLastBreaks(std::string_view text) {
    return text.substr(0, text.find_last_not_of("\r\n") + 1);
}

void SetPicture(const Ref<Image>& image, const Ref<Sprite>& picture) {
    if (!image) return;
    image->SetSprite(picture);
    image->Object().SetActive(bool(picture));
}

/// In pixels, y down from the top of the screen.
RectF ScreenRect(Transform& transform) {
    const RectTransform* const rect = RectTransform::From(&transform);
    if (!rect) return {transform.WorldPosition().X, transform.WorldPosition().Y, 0, 0};
    const auto [bottomLeft, topLeft, topRight, bottomRight] = rect->WorldCorners();
    return {topLeft.X, Screen::Size().Y - topLeft.Y, topRight.X - topLeft.X, topLeft.Y - bottomLeft.Y};
}

/// To the right where there is room; where neither side has any, to the wider one.
float PlaceBeside(const RectF& anchor, float width, float offset) {
    const float needed = width + margin + offset;
    const float roomRight = Screen::Size().X - (anchor.X + anchor.Width);
    const bool isRight = roomRight >= needed || (anchor.X < needed && anchor.X <= roomRight);
    return isRight ? anchor.X + anchor.Width + offset : anchor.X - width - offset;
}

float PlaceDown(float wanted, float height) {
    const float screen = Screen::Size().Y;
    if (screen > height && height >= screen - 2 * margin) return std::max(0.0f, screen - height * 0.5f);
    return std::max(std::min(wanted, screen - height - margin), margin);
}

}  // namespace

void ChartOverlayView::ShowWithSprite(const std::string& title, const std::string& body,
                                      Ref<Sprite> picture) {
    Show(title, body, {.Picture = std::move(picture)});
}

void ChartOverlayView::ShowLive(const std::string& title, std::function<std::string()> body) {
    const std::string text = body ? body() : "";
    Show(title, text, {.LiveBody = std::move(body)});
}

void ChartOverlayView::ShowWithQualityIcon(const std::string& title, const std::string& body, int32_t id) {
    Show(title, body, {.QualityId = id});
}

void ChartOverlayView::RefreshTexts() {
    const auto textOf = [](const Ref<Label>& label) { return label ? label->Text() : ""; };
    Show(
        textOf(_title), textOf(_body),
        {.Picture = _picture ? _picture->Sprite() : nullptr, .LiveBody = _liveBody, .QualityId = _qualityId});
}

void ChartOverlayView::Show(const std::string& title, const std::string& body, Extras extras) {
    _liveBody = std::move(extras.LiveBody);
    _qualityId = extras.QualityId;
    SetText(_title, title);
    SetText(_body, WithoutLastBreaks(body));
    SetPicture(_picture, extras.Picture);
    const auto icon = _icons.find(extras.QualityId);
    SetPicture(_icon, icon == _icons.end() ? nullptr : icon->second);
    if (_head) _head->SetActive(!title.empty() || icon != _icons.end());
    SetShown(true);
    Reposition();
}

void ChartOverlayView::Hide() {
    SetShown(false);
    _target = nullptr;
}

void ChartOverlayView::SetShown(bool isShown) {
    _isShown = isShown;
    if (_motion) _motion->SetBool("Shown", isShown);
}

void ChartOverlayView::FollowDevice() {
    const bool hasMouse = !_state->IsUsingGamepad && Controls::LastUsedDevice() == DeviceKind::Mouse;
    if (std::exchange(_hasMouse, hasMouse) != hasMouse && hasMouse) _mouseTaken.Send();
}

void ChartOverlayView::Update() {
    FollowDevice();
    if (!_isShown) return;
    if (_liveBody) SetText(_body, WithoutLastBreaks(_liveBody()));
    if (_target == nullptr) {
        // One that was destroyed is still known by its identity.
        if (_target.Identity()) Hide();
        return;
    }
    if (!(UiSelection::GetSelected() == _target)) return Hide();
    if (!(_target->GetTransform().WorldPosition() == _lastTargetPosition)) Reposition();
}

void ChartOverlayView::Reposition() {
    Vec2F offset;
    const RectF anchor = FindAnchor(offset);
    FitWidth();
    RectTransform& panel = static_cast<RectTransform&>(GetTransform());
    const RectF size = ScreenRect(panel);
    const float x = PlaceBeside(anchor, size.Width, offset.X);
    const float y = PlaceDown(anchor.Y + offset.Y, size.Height);
    panel.SetPivot({0, 1});
    panel.SetWorldPosition({x, Screen::Size().Y - y, 0});
}

void ChartOverlayView::FitWidth() {
    if (_column) _column->SetPreferred(Axis::X, -1);
    Layout::Update();
    if (!_column || RectTransform::From(&_column->GetTransform())->Width() <= _widest) return;
    _column->SetPreferred(Axis::X, _widest);
    Layout::Update();
}

bool ChartOverlayView::GoesBySelection() const {
    const bool isByKeys = Controls::LastUsedDevice() == DeviceKind::Keyboard && UiSelection::GetSelected();
    return _state->IsUsingGamepad || isByKeys;
}

RectF ChartOverlayView::FindAnchor(Vec2F& offset) {
    _target = nullptr;
    if (GoesBySelection()) {
        _target = UiSelection::GetSelected();
        if (!_target)
            return {static_cast<float>(Screen::Width() / 2), static_cast<float>(Screen::Height() / 2), 0, 0};
        _lastTargetPosition = _target->GetTransform().WorldPosition();
        return ScreenRect(_target->GetTransform());
    }
    // What was clicked last may still be selected: the mouse means what it points at.
    const Vec2F pointer = EventSystem::Get().Input().Pointer;
    const std::vector<Ref<GameObject>> hits = EventSystem::Get().CastRay(pointer);
    if (!hits.empty()) return ScreenRect(hits.front()->GetTransform());
    offset = _pointerOffset;
    return {pointer.X, Screen::Size().Y - pointer.Y, 0, 0};
}

}  // namespace vaylorn
