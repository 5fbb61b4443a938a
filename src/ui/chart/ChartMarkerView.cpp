#include "ui/chart/ChartMarkerView.h"

#include "content/entities/EnumerableExtensions.h"
#include "engine/platform/Screen.h"
#include "ui/CreateView.h"
#include "ui/chart/ChartPresenter.h"
#include "ui/chart/ChartTexts.h"
#include "ui/tooltips/ChartOverlayView.h"
#include "world/trade/TradeRules.h"

namespace vaylorn {

namespace {

/// Of a label that grows with the chart.
constexpr int32_t zoomLabelStyle = 1;
constexpr float zoomLabelFadeTime = 1;
constexpr float faintRoads = 0.4f;
/// Between the pointer and the tooltip, in pixels.
constexpr float tooltipGap = 26;

std::string InForm(const std::string& form, const std::string& text) { return ReplaceAll(form, "{}", text); }

}  // namespace

void ChartMarkerView::Setup(Shared<ChartCellRef> discovery, const ChartMarker& entry, ChartView& view,
                            ChartPresenter& presenter, bool isRevealed, bool usesDiscoveryIcon) {
    _discovery = std::move(discovery);
    _entry = entry;
    _view = view;
    _presenter = presenter;
    _isRevealed = isRevealed;
    _usesDiscoveryIcon = usesDiscoveryIcon;
    Object().Name = entry.Name;
    _labelObject->SetActive(entry.Kind == ChartMarkerKind::Label);
    _labelText->Object().SetActive(entry.LabelStyle != zoomLabelStyle);
    _zoomLabelText->Object().SetActive(entry.LabelStyle == zoomLabelStyle);
    _labelText->Text = _zoomLabelText->Text = entry.LabelText;
    Refresh();
}

bool ChartMarkerView::HasTooltip() const {
    const int32_t state = _entry.StateCode;
    return state == MarkState::Port || state == MarkState::Roads || state == MarkState::PortVariant;
}

void ChartMarkerView::Refresh() {
    const int32_t state = _entry.StateCode;
    const bool hasIcon =
        _entry.Kind != ChartMarkerKind::Label && state != MarkState::NoIcon && state != MarkState::NeverShown;
    _iconObject->SetActive(hasIcon);
    if (!hasIcon) return;
    const bool isPort = _entry.Kind == ChartMarkerKind::Port;
    const bool isShown = _discovery->Flag || (!_usesDiscoveryIcon && (isPort || _isRevealed));
    _iconRenderer->Sprite = SpriteOf(isShown              ? state
                                     : _usesDiscoveryIcon ? MarkState::Rumoured
                                                          : MarkState::Unknown);
    // Roads lie so near their harbour that the two names would run into each other.
    _nameText->Text = _discovery->Flag && state != MarkState::Roads ? _entry.Name : "";
    if (_hintObject) _hintObject->SetActive(isShown && isPort && !_characters->Current()->HasSeenChartHint);
}

Ref<Sprite> ChartMarkerView::SpriteOf(int32_t stateCode) const {
    const auto found = _stateSprites.find(stateCode);
    if (found != _stateSprites.end() && found->second) return found->second;
    Log::WarnOnce("the chart has no sign for the state " + std::to_string(stateCode));
    return stateCode == MarkState::Unknown ? nullptr : SpriteOf(MarkState::Unknown);
}

void ChartMarkerView::MarkDiscovered() { _isRevealed = _discovery->Flag = true; }

bool ChartMarkerView::ContainsPoint(Vec2F point) const {
    const Transform& own = GetTransform();
    const Vec2F half = Vec2F{_hitBox.X * own.Scale.X, _hitBox.Y * own.Scale.Y} / 2;
    return RectF::FromCorners(-half, half).Contains(point - own.WorldPosition().XY());
}

void ChartMarkerView::Select() {
    ShowTooltip();
    _presenter->DeselectOthers(*this);
    if (_entry.Kind != ChartMarkerKind::Port) return;
    if (!std::exchange(_characters->Current()->HasSeenChartHint, true)) _state->IsChartHintSeen.Set(true);
}

void ChartMarkerView::ShowTooltip() {
    if (!HasTooltip()) return;
    if (!_tooltip) _tooltip = CreateView<ChartOverlayView>(_presenter->GetChartRoot());
    _tooltip->ShowText("", ComposeTooltip());
    MoveTooltip();
}

void ChartMarkerView::HideTooltip() {
    if (_tooltip) _tooltip->Hide();
}

std::string ChartMarkerView::ComposeTooltip() const {
    const ChartTexts& texts = ChartTexts::Get();
    if (!_discovery->Flag) return texts.Undiscovered;
    std::vector<std::string> lines;
    if (!_entry.Name.empty()) lines.push_back(InForm(_nameForm, _entry.Name));
    if (!_entry.Description.empty()) lines.push_back(InForm(_descriptionForm, _entry.Description));
    if (const std::vector<std::string> services = Services(); !services.empty())
        lines.push_back(Sentence(texts.Sells, services));
    const Shared<StoryContext> linked = _entry.EntityId == 0 ? nullptr : _contexts->Get(_entry.EntityId);
    // That a harbour belongs to itself is no news.
    if (linked && linked->Name && *linked->Name != _entry.Name)
        lines.push_back(Sentence(texts.BelongsTo, {*linked->Name}));
    return Join(lines, "\n");
}

std::vector<std::string> ChartMarkerView::Services() const {
    if (_entry.StateCode != MarkState::Port) return {};
    const Shared<StoryContext> port = _contexts->Get(_entry.ContentId);
    if (!port || !port->Market) return {};
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    const ITradeRules::Stalls stalls = _trade->GetStalls(_entry.ContentId);
    const auto isOffered = [&](const Shared<Quality>& goods) {
        return std::ranges::any_of(stalls, [&](const Shared<MarketStall>& stall) {
            return EnumerableExtensions::AllMatchOrEmpty(stall->Requirements, &*character) &&
                   std::ranges::any_of(stall->Offers,
                                       [&](const auto& offer) { return offer->Quality == goods; });
        });
    };
    const ChartTexts& texts = ChartTexts::Get();
    std::vector<std::string> services;
    if (isOffered(_known->Fuel())) services.push_back(texts.Fuel);
    if (isOffered(_known->Supplies())) services.push_back(texts.Supplies);
    if (isOffered(_known->Soundings())) services.push_back(texts.Soundings);
    return services;
}

std::string ChartMarkerView::Sentence(const std::string& heading,
                                      const std::vector<std::string>& items) const {
    const ChartTexts& texts = ChartTexts::Get();
    std::string sentence = InForm(_sectionForm, heading);
    for (size_t i = 0; i < items.size(); ++i) {
        const size_t left = items.size() - 1 - i;
        sentence += InForm(_itemForm, items[i]);
        sentence += InForm(_sectionForm, left > 1 ? texts.Comma : left == 1 ? texts.And : texts.End);
    }
    return sentence;
}

void ChartMarkerView::Update() {
    if (!_view) return;
    if (_tooltip && _tooltip->IsShown()) MoveTooltip();
    const float zoom = _view->Zoom();
    if (_entry.LabelStyle != zoomLabelStyle) GetTransform().Scale = {zoom, zoom, zoom};
    const bool isNear = _configuration->ChartLabelZoom > zoom;
    FadeZoomLabel(isNear);
    // From afar the roads lie on the name of their harbour.
    _iconRenderer->Tint.A = isNear || _entry.StateCode != MarkState::Roads ? 1 : faintRoads;
}

/// To the right of the pointer and above it, clear of the mark's name, as far as the screen has room there.
void ChartMarkerView::MoveTooltip() const {
    RectTransform& panel = *RectTransform::From(&_tooltip->GetTransform());
    const auto corners = panel.WorldCorners();
    const Vec2F size = (corners[2] - corners[0]).XY();
    const Vec2F pointer = _view->Pointer();
    const bool hasRoom = pointer.X + tooltipGap + size.X <= Screen::Size().X;
    const float left = hasRoom ? pointer.X + tooltipGap : std::max(pointer.X - tooltipGap - size.X, 0.0f);
    panel.SetWorldPosition({left, std::min(pointer.Y + size.Y, Screen::Size().Y)});
}

void ChartMarkerView::FadeZoomLabel(bool isShown) {
    if (std::exchange(_isZoomLabelShown, isShown) == isShown) return;
    _fade.Kill();
    _fade = Tween::To<float>([this] { return _zoomLabelText->Tint.A; },
                             [this](float alpha) { _zoomLabelText->Tint.A = alpha; }, isShown ? 1 : 0,
                             zoomLabelFadeTime)
                .Play(*this, ClockKind::Real);
}

void ChartMarkerView::OnDestroy() {
    if (_tooltip) World::Get().Destroy(_tooltip->Object());
}

}  // namespace vaylorn
