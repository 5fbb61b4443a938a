#include "demos/widgets/ColoredLabelView.h"

#include "content/storage/ResourceLoader.h"

namespace vaylorn {

void ColoredLabelView::Setup(const HeldQualityViewModel& entry, bool isHighlighted) {
    _entry = entry;
    _icon->SetSprite(ResourceLoader::Load(entry.LevelIcon, SpriteKind::Icon));
    _plate->SetColour(isHighlighted ? _highlighted : _usual);
    _sign->SetActive(isHighlighted);
}

void ColoredLabelView::SetClickAction(std::function<void()> action, const std::string& suffix) {
    Clicks().RemoveListeners();
    Clicks().AddListener(std::move(action));
    Tooltips().Bind(Object(), _entry->QualityName, Texts().Describe(*_entry) + suffix);
}

}  // namespace vaylorn
