#pragma once

#include "engine/ui/events/Handlers.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Colours the links in the label beside it, and opens the web page of the one that is clicked. The label has
/// to be a target of the pointer.
class TextLinkOpener final : public Component, public IClickHandler {
public:
    FIELDS(Component, HighlightsOnHover, LinkColour, HoverColour)

    bool HighlightsOnHover = true;
    Colour LinkColour = {0.42f, 0.67f, 1, 1};
    Colour HoverColour = {0.66f, 0.81f, 1, 1};

    void ColourAllLinks() const;
    void SetLinkColour(int32_t link, Colour colour) const;

    void Awake() override { _label = Get<Label>(); }
    void Update() override;
    void OnPointerClick(const PointerEvent& event) override;

private:
    static constexpr int32_t noLink = -1;

    Ref<Label> _label;
    /// A label forgets its colours with its text, and lines of a list get one text after the other.
    std::string _colouredText;
    int32_t _hovered = noLink;
};

}  // namespace vaylorn
