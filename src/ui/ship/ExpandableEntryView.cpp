#include "ui/ship/ExpandableEntryView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void ExpandableEntryView::Setup(const HeldQualityViewModel& entry, bool isExpanded,
                                const SessionStateModel* character) {
    const JournalTexts& texts = InterfaceTexts::Get().Journal;
    _icon->SetSprite(ResourceLoader::Load(entry.LevelIcon, SpriteKind::Icon));
    _name->SetText(entry.IsFinished ? Sentence(texts.Finished, {entry.QualityName}) : entry.QualityName);
    const std::string details = Sentence(texts.Details, {entry.Description, entry.MilestoneText});
    _details->SetText(_words->ProcessText(std::string(Trim(details)), character));
    SetExpanded(isExpanded);
}

void ExpandableEntryView::SetExpanded(bool isExpanded) {
    _isExpanded = isExpanded;
    _details->Object().SetActive(isExpanded);
    _items->SetActive(isExpanded);
    _motion->SetBool("Open", isExpanded);
}

}  // namespace vaylorn
