#include "ui/ship/outfitting/StatLineView.h"

#include "engine/time/Time.h"
#include "engine/ui/events/UiSelection.h"
#include "narrative/text/Sentence.h"
#include "ui/UiHelpers.h"
#include "ui/ship/outfitting/OutfittingTexts.h"

namespace vaylorn {

namespace {

constexpr double lowRatio = 0.7;
constexpr double highRatio = 1.3;

}  // namespace

void StatLineView::Setup(const std::string& title, const std::string& subtitle,
                         std::function<bool()> scrollGate) {
    const OutfittingTexts& texts = OutfittingTexts::Get();
    SetTexts(title, subtitle);
    _prospectHeading->SetText(texts.Deliveries);
    _itemHeading->SetText(texts.Stowed);
    _papers->SetLabel(texts.Papers);
    _discard->SetLabel(texts.Discard);
    _scroll->EnableStickScrolling(std::move(scrollGate), true);
    Tooltips().BindTitle(_purse, texts.MoneyNote);
    Listen(_state->IsUsingGamepad, [this, &texts](bool isOn) {
        _hint->SetText(isOn ? texts.GamepadHint : texts.PointerHint);
        _buttons->SetActive(!isOn);
    });
    if (_state->IsDiscardScreenOpen) _coveredFrame = Time::Frame();
}

void StatLineView::SetTexts(const std::string& title, const std::string& subtitle) {
    _title->SetText(title);
    UiHelpers::ShowOrHide(*_subtitle, subtitle);
}

void StatLineView::ShowFigure(ShipFigure& figure, const std::string& caption, const std::string& note) {
    figure.Caption->SetText(caption);
    Tooltips().Bind(figure.Object(), caption, note);
}

void StatLineView::ShowGauge(ShipFigure& gauge, const std::string& count, int32_t current, int32_t maximum) {
    gauge.Value->SetText(Sentence(OutfittingTexts::Get().OutOf, {count, maximum}));
    gauge.Fill->SetFillAmount(maximum > 0 ? static_cast<float>(current) / static_cast<float>(maximum) : 0);
}

void StatLineView::SetHold(int32_t current, int32_t maximum) {
    const OutfittingTexts& texts = OutfittingTexts::Get();
    _hold->Object().SetActive(maximum != 0);
    ShowFigure(*_hold, texts.Hold, texts.HoldNote);
    ShowGauge(*_hold, current > maximum ? Sentence(texts.TooMuch, {current}) : std::to_string(current),
              current, maximum);
}

void StatLineView::SetHull(int32_t current, int32_t maximum) {
    ShowFigure(*_hull, OutfittingTexts::Get().Hull, OutfittingTexts::Get().HullNote);
    ShowGauge(*_hull, std::to_string(current), current, maximum);
}

void StatLineView::SetStats(const std::array<Stat, 4>& stats) {
    const OutfittingTexts& texts = OutfittingTexts::Get();
    for (size_t i = 0; i < _stats.size(); ++i) {
        const Stat &first = stats.at(2 * i), &second = stats.at(2 * i + 1);
        ShowFigure(*_stats[i], Sentence(texts.Pair, {first.Name, second.Name}),
                   Sentence(texts.PairNote, {first.Name, first.Level, second.Name, second.Level}));
        _stats[i]->Value->SetText(Sentence(texts.Pair, {first.Level, second.Level}));
    }
}

void StatLineView::SetFuelFactor(float value) {
    const OutfittingTexts& texts = OutfittingTexts::Get();
    const float ratio = std::ceil(value * 100) / 100;
    const std::string figure = ToText(ratio, 2);
    const std::string& verdict = ratio < lowRatio    ? texts.LowRatio
                                 : ratio > highRatio ? texts.HighRatio
                                                     : texts.NormalRatio;
    ShowFigure(*_fuelFactor, texts.Economy, Sentence(texts.RatioNote, {figure, verdict}));
    _fuelFactor->Value->SetText(Sentence(texts.Ratio, {figure}));
}

std::vector<Selectables> StatLineView::TopSelectables() const {
    Selectables gauges = {_hull->Control};
    if (_hold->Object().IsActiveSelf()) gauges.insert(gauges.begin(), _hold->Control);
    return {gauges, {_stats.at(0)->Control, _stats.at(1)->Control, _fuelFactor->Control}};
}

void StatLineView::SetSelectionCallback(std::function<void(GameObject&)> callback) {
    _selected = std::move(callback);
    CheckSelection();
}

void StatLineView::CheckSelection() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (std::exchange(_lastSelected, selected) == selected || !selected || !_selected) return;
    if (selected->GetTransform().IsBelow(GetTransform())) _selected(*selected);
}

bool StatLineView::IsStale() const { return _coveredFrame < Time::Frame() - 1; }

void StatLineView::Update() {
    CheckSelection();
    if (_state->IsDiscardScreenOpen) _coveredFrame = Time::Frame();
}

}  // namespace vaylorn
