#include "ui/creation/StringIdView.h"

#include "engine/objects/World.h"

namespace vaylorn {

CanvasGroup& StringIdView::AddCaption(std::string_view text, bool isHeading) {
    CanvasGroup& caption = World::Get().Instantiate(isHeading ? _heading : _line, _captions);
    caption.Get<Label>()->SetText(text);
    caption.SetAlpha(0);
    return caption;
}

}  // namespace vaylorn
