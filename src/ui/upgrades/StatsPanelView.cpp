#include "ui/upgrades/StatsPanelView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "ui/upgrades/StatChoicePanelView.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

void LevelProgressView::Start() {
    _complete->SetText(UpgradeTexts::Get().Complete);
    Listen(_changes->Experience(), [this] { Refresh(); });
    Listen(_changes->QualityChanges(), [this](const Shared<CharacterQuality>& entry) {
        if (entry->Quality == _known->Seniority()) Refresh();
    });
    Refresh();
}

void LevelProgressView::Refresh() {
    if (_progression->IsAtLevelCap()) return;
    const int32_t span = _progression->GetAppliedLevelSpan();
    const int32_t base = _progression->GetAppliedLevelThreshold().value_or(0);
    const int32_t gained = std::max(0, _progression->GetTotalExperience() - base);
    _fill->SetFillAmount(span > 0 ? static_cast<float>(gained) / static_cast<float>(span) : 1);
    _complete->Object().SetActive(gained >= span);
    _text->SetText(Sentence(UpgradeTexts::Get().Progress, {ToGroupedText(gained), ToGroupedText(span)}));
}

void PointsCounterView::Start() {
    Listen(_changes->UpgradePoints(), [this](int32_t points) { SetPoints(points); });
    SetPoints(_progression->GetUnspentUpgradePoints());
}

void PointsCounterView::SetPoints(int32_t points) {
    _text->SetText(Sentence(UpgradeTexts::Get().Points, {ToGroupedText(points)}));
}

void StatsPanelView::Follow(const ReactiveProperty<UpgradeScreenMode>& mode) {
    _heading->SetText(UpgradeTexts::Get().Skills);
    _name->SetText(_characters->Current()->Name.value_or(""));
    ShowStats();
    Listen(_changes->QualityChanges(), [this](const Shared<CharacterQuality>& entry) {
        if (IKnownQualities::IsAttributeQuality(entry->Quality->Id)) ShowStats();
        if (entry->Quality == _known->Seniority()) Refresh();
    });
    Listen(mode, [this](UpgradeScreenMode shown) {
        _mode = shown;
        _name->Object().SetActive(shown == UpgradeScreenMode::Main);
        _outsideOptions->SetActive(shown != UpgradeScreenMode::Options);
        Refresh();
    });
}

void StatsPanelView::ShowStats() {
    const auto stats = ShownStats(*_known);
    for (size_t i = 0; i < stats.size(); ++i) {
        const Quality& stat = *stats[i];
        _stats.at(i)->Setup(ResourceLoader::Load(stat.Text4.value_or(""), SpriteKind::Icon),
                            stat.Name.value_or(""));
        _values.at(i)->SetText(std::to_string(_characters->Current()->GetEffectiveLevel(stats[i])));
    }
}

void StatsPanelView::Refresh() {
    if (_mode == UpgradeScreenMode::Options) return;
    const int32_t level = _characters->Current()->GetEffectiveLevel(_known->Seniority());
    _belowLevel->SetActive(level < IProgressionService::HighestLevel);
    _atLevel->SetActive(level >= IProgressionService::HighestLevel);
}

}  // namespace vaylorn
