#include "ui/widgets/QualityRowView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void QualityRowView::Setup(const HeldQualityViewModel& entry) {
    _icon->SetSprite(ResourceLoader::Load(entry.LevelIcon, SpriteKind::Icon));
    if (_level) _level->SetText(entry.LevelText);
    if (_name) _name->SetText(entry.QualityName);
    Tooltips().Bind(TooltipTarget, entry.QualityName, entry.Description);
}

}  // namespace vaylorn
