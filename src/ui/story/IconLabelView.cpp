#include "ui/story/IconLabelView.h"

#include "content/storage/ResourceLoader.h"
#include "ui/UiHelpers.h"

namespace vaylorn {

void IconLabelView::Setup(const IconLabelContent& content) {
    _id = content.Id;
    _icon->SetSprite(ResourceLoader::LoadWithDefault(content.Icon));
    UiHelpers::FitPicture(*_icon, Axis::Y);
    _name->SetText(content.Name);
    _description->SetText(content.Description);
    SetLocked(content.IsLocked);
    // Nothing is chosen unseen.
    Listen(Selects(), [this] { Highlight(); });
    Listen(EventsOf(Button->Object()).PointerEnters(), [this] { Highlight(); });
}

}  // namespace vaylorn
