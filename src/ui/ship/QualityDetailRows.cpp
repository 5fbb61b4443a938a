#include "ui/ship/QualityDetailRows.h"

#include "content/CategoryCodes.h"
#include "content/storage/ResourceLoader.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

namespace {

void ShowLevel(Label& label, const HeldQualityViewModel& entry) {
    label.SetText(std::to_string(entry.Level));
    label.Object().SetActive(CategoryCodes::HasNumberedLevels(entry.QualityCategory) &&
                             entry.QualityCategory != Categories::Region);
}

}  // namespace

void QualityLevelRowView::Setup(const HeldQualityViewModel& entry) {
    _picture->Show(entry.LevelIcon, entry.QualityKind, entry.QualityCategory);
    if (entry.QualityCategory == Categories::FixedCargo) _picture->ShowUsualFrame();
    _title->SetText(entry.QualityName);
    ShowLevel(*_level, entry);
    Tooltips().Bind(TooltipTarget, entry.LevelName, entry.Description);
}

void QualityLabelRowView::Setup(const HeldQualityViewModel& entry, bool splitsLabel) {
    _icon->SetSprite(ResourceLoader::Load(entry.LevelIcon, SpriteKind::Icon));
    if (splitsLabel) {
        const std::vector<std::string> parts = Split(entry.LevelName, ":");
        const std::string_view words = parts.size() > 1 ? Trim(parts[1]) : "";
        _label->SetText(Trim(parts.front()));
        _description->SetText(words.empty() ? "" : Sentence(InterfaceTexts::Get().LevelWords, {words}));
    } else {
        _label->SetText(entry.LevelName);
        _description->SetText(entry.Description);
    }
    ShowLevel(*_level, entry);
    Tooltips().Bind(TooltipTarget, entry.LevelName, entry.Description);
}

}  // namespace vaylorn
