#include "ui/port/QuantityStepper.h"

#include "engine/base/Text.h"
#include "engine/time/Time.h"
#include "engine/ui/events/EventStreams.h"

namespace vaylorn {

namespace {

/// While a key or stick is held.
constexpr double adjustPause = 0.15;

}  // namespace

void QuantityStepper::Awake() {
    SoundClicks(_less);
    SoundClicks(_more);
    Listen(_less->Clicked(), [this] { Change(_quantity - 1); });
    Listen(_more->Clicked(), [this] { Change(_quantity + 1); });
    Listen(_field->Changed(), [this](const std::string& text) { OnTyped(text); });
    Listen(_field->Submitted(), [this] { _deal->Select(); });
    // It lies beside the ways from row to row, and goes those of its own.
    Listen(EventsOf(_field->Object()).Selects(), [this] {
        Navigation ways = _deal->Navigation();
        ways.Left = ways.Right = _deal;
        _field->SetNavigation(ways);
    });
}

void QuantityStepper::SetQuantity(int32_t quantity) {
    _quantity = std::clamp(quantity, 0, _limit);
    // The field's hint shows the 0, which would be in the way of what is typed.
    _field->SetTextSilently(_quantity > 0 ? std::to_string(_quantity) : "");
}

void QuantityStepper::SetLimit(int32_t limit) {
    _limit = std::clamp(limit, 0, Unlimited);
    _less->SetInteractable(_limit > 0);
    _field->SetInteractable(_limit > 0);
    _more->SetInteractable(_limit > 0);
    if (_quantity > _limit) SetQuantity(_limit);
}

void QuantityStepper::AdjustQuantity(bool raise) {
    if (EventSystem::Get().IsRepeating() && Time::UnscaledNow() < _pausedUntil) return;
    _pausedUntil = Time::UnscaledNow() + adjustPause;
    Change(_quantity + (raise ? 1 : -1));
}

void QuantityStepper::OnTyped(const std::string& text) {
    const bool isNumber =
        std::ranges::all_of(text, [](char letter) { return letter >= '0' && letter <= '9'; });
    Change(text.empty() ? 0 : isNumber ? ParseInt(text).value_or(_limit) : _quantity);
}

void QuantityStepper::Change(int32_t quantity) {
    const int32_t before = _quantity;
    SetQuantity(quantity);
    if (_quantity != before) _changes.Send();
}

}  // namespace vaylorn
