#include "ui/menus/MessageTickerView.h"

#include "engine/platform/Screen.h"
#include "ui/CreateView.h"

namespace vaylorn {

namespace {

constexpr float referenceHeight = 1080;

float Scale() { return static_cast<float>(Screen::Height()) / referenceHeight; }

}  // namespace

void MessageLineView::Setup(const std::string& title, const std::string& body) {
    const bool hasText = !title.empty() || !body.empty();
    _spacer->SetActive(!hasText);
    _text->Object().SetActive(hasText);
    std::string text;
    if (!title.empty()) {
        text = "<size=" + std::to_string(RoundToInt(_titleSize * 100)) + "%><colour=" + _titleColour.ToHex() +
               ">" + title + "</colour></size>";
        if (!body.empty()) text += "\n";
    }
    _text->SetText(text + body);
}

void MessageTickerView::Play(std::function<void()> finished) {
    Unbind();
    _finished = std::move(finished);
    Listen(_state->IsUsingGamepad, [this](bool hasGamepad) {
        _mouseOnly->SetActive(!hasGamepad);
        _prompts->Object().SetActive(hasGamepad);
    });
    for (const Ref<MessageLineView>& line : _lines) line->Close();
    for (const Ref<MessageLineView>& line : _free) line->Close();
    _lines.clear();
    _free.clear();
    _container->SetAnchoredPosition({});
    _messages = TextPairTable::Build();
    _next = 0;
    _group->SetAlpha(0);
    Enter(Phase::FadingIn);
}

void MessageTickerView::Enter(Phase phase) {
    if (_phase == phase) return;
    _phase = phase;
    _phaseStart = Time::Now();
}

void MessageTickerView::Update() {
    switch (_phase) {
        case Phase::FadingIn:
            if (!FadeTo(1)) return;
            Enter(_messages.empty() ? Phase::Waiting : Phase::Rolling);
            if (!_messages.empty()) PlaceNext(0);
            return;
        case Phase::Rolling:
            return Roll();
        case Phase::Waiting:
            if (Time::Now() - _phaseStart >= _endWait) Enter(Phase::FadingOut);
            return;
        case Phase::FadingOut:
            if (!FadeTo(0)) return;
            Enter(Phase::Over);
            if (const std::function<void()> finished = std::exchange(_finished, nullptr)) finished();
            return;
        case Phase::Over:
            return;
    }
}

bool MessageTickerView::FadeTo(float alpha) {
    const float step = _fadeTime > 0 ? Time::Delta() / _fadeTime : 1;
    _group->SetAlpha(_group->Alpha() + (alpha > 0 ? step : -step));
    return Approximately(_group->Alpha(), alpha);
}

void MessageTickerView::Roll() {
    const float speed = _speed * (_isFast ? _fastFactor : 1) * Scale();
    const Vec3F place = _container->WorldPosition();
    _container->SetWorldPosition({place.X, place.Y + speed * Time::Delta(), place.Z});
    const auto bottom = [](const Ref<MessageLineView>& line) {
        return line->GetRectTransform().WorldCorners()[0].Y;
    };
    if (_next < _messages.size() && bottom(_lines.back()) > 0) PlaceNext(bottom(_lines.back()));
    if (bottom(_lines.front()) < static_cast<float>(Screen::Height())) return;
    _lines.front()->SetActive(false);
    _free.push_back(_lines.front());
    _lines.pop_front();
    if (_lines.empty()) Enter(Phase::Waiting);
}

void MessageTickerView::PlaceNext(float height) {
    if (_free.empty()) _free.emplace_back(CreateView<MessageLineView>(*_container));
    const Ref<MessageLineView> line = _free.back();
    _free.pop_back();
    _lines.push_back(line);
    line->SetActive(true);
    line->Setup(_messages[_next].Title, _messages[_next].Body);
    ++_next;
    const float middle = static_cast<float>(Screen::Width()) / 2;
    line->GetRectTransform().SetWorldPosition({middle, height - _gap * Scale(), 0});
}

}  // namespace vaylorn
