#include "ui/developer/DeveloperMenuView.h"

#include "engine/objects/World.h"
#include "narrative/text/Sentence.h"
#include "ui/FillLabels.h"
#include "ui/developer/DeveloperTexts.h"

namespace vaylorn {

void DeveloperMenuView::Awake() {
    const DeveloperTexts& texts = DeveloperTexts::Get();
    FillLabels(GetTransform(), texts.Labels);
    QualityPanel->Setup(texts.QualityButtons);
    QualityPanel->ShowAndClear(texts.NothingSelected);
    AmountPanel->Setup(texts.AmountButtons);
}

void DeveloperMenuView::SetStats(int32_t hull, int32_t fuel, int32_t supplies) const {
    _stats->SetText(Sentence(DeveloperTexts::Get().Stats, {hull, fuel, supplies}));
}

void DeveloperMenuView::SetLevel(int32_t level) const {
    _level->SetText(Sentence(DeveloperTexts::Get().Level, {level}));
}

void DeveloperMenuView::ShowCurrentValue(int32_t money) const {
    _currentValue->SetText(Sentence(DeveloperTexts::Get().Purse, {money}));
}

void DeveloperMenuView::AddEntry(Transform& list, const std::string& name, std::string_view label,
                                 std::function<void()> clicked) const {
    LabelButtonItemView& entry = World::Get().Instantiate(_entry, list);
    entry.SetLabel(label);
    entry.Object().Name = name;
    entry.SetInteractable(clicked != nullptr);
    if (clicked) entry.Clicks().AddListener(std::move(clicked));
}

}  // namespace vaylorn
