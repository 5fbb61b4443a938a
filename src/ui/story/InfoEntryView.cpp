#include "ui/story/InfoEntryView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/viewmodels/LineViewModels.h"

namespace vaylorn {

void InfoEntryView::Setup(const QualityViewModel& change) {
    _qualityId = change.MilestoneQualityId;
    Show(change.QualityName, change.Text, change.LevelIcon);
    Tooltips().Bind(_icon->Object(), "", change.ProgressText);
}

void InfoEntryView::Setup(const Quality& quality) {
    _qualityId = quality.Id;
    Show(quality.Name.value_or(""), "", quality.Text4.value_or(""));
}

void InfoEntryView::Show(std::string_view title, std::string_view description, const std::string& icon) {
    _title->SetText(title);
    _description->SetText(description);
    _description->Object().SetActive(!description.empty());
    _icon->SetSprite(ResourceLoader::Load(icon, SpriteKind::Icon));
}

}  // namespace vaylorn
