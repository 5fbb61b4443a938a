#include "presentation/relays/TextLinkOpener.h"

#include "engine/base/Log.h"
#include "engine/input/Mouse.h"
#include "engine/platform/Application.h"

namespace vaylorn {

void TextLinkOpener::ColourAllLinks() const {
    for (int32_t link = 0; link < std::ssize(_label->Links()); ++link) SetLinkColour(link, LinkColour);
}

void TextLinkOpener::SetLinkColour(int32_t link, Colour colour) const {
    const TextLink& letters = _label->Links().at(static_cast<size_t>(link));
    for (size_t i = letters.FirstCharacter; i < letters.FirstCharacter + letters.Length; ++i) {
        if (_label->Characters()[i].IsVisible) _label->SetCharacterColour(i, colour);
    }
}

void TextLinkOpener::Update() {
    if (_label->Text() != _colouredText) {
        _colouredText = _label->Text();
        _hovered = noLink;
        ColourAllLinks();
    }
    const Vec2F pointer = Mouse::Position();
    const int32_t link = _label->Rect().ContainsScreenPoint(pointer) ? _label->LinkAt(pointer) : noLink;
    const int32_t before = std::exchange(_hovered, link);
    if (link == before || !HighlightsOnHover) return;
    if (before != noLink) SetLinkColour(before, LinkColour);
    if (link != noLink) SetLinkColour(link, HoverColour);
}

void TextLinkOpener::OnPointerClick(const PointerEvent& event) {
    const int32_t link = _label->LinkAt(event.Position);
    if (link == noLink) return;
    const std::string& address = _label->Links().at(static_cast<size_t>(link)).Id;
    if (!Application::OpenUrl(address)) Log::Info("no web page could be opened for the link " + address);
}

}  // namespace vaylorn
