#include "ui/upgrades/StoryletListsView.h"

#include "content/entities/Branch.h"
#include "content/storage/ResourceLoader.h"
#include "engine/base/Random.h"
#include "engine/time/Time.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/upgrades/FacetChanges.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

FacetChanges::Changes StatsAmong(FacetChanges::Changes changes) {
    std::erase_if(changes, std::not_fn(FacetChanges::IsOfStat));
    return changes;
}

/// Hidden when the list is too short.
void ShowIconOf(Image& icon, const FacetChanges::Changes& changes, size_t index) {
    icon.Object().SetActive(index < changes.size());
    if (index < changes.size()) icon.SetSprite(FacetChanges::IconOf(changes[index]));
}

}  // namespace

void StoryletEntryView::Setup(const Branch& facet, float delay, float fade, std::function<void()> click) {
    _id = facet.Id;
    _click = std::move(click);
    _name->SetText(_wording->ProcessText(facet.Name, &*_characters->Current()));
    _picture->SetSprite(ResourceLoader::Load(facet.Text1.value_or(""), SpriteKind::Scene));
    const FacetChanges::Changes stats = StatsAmong(_upgrades->ChangesOf(facet));
    _statIcon->SetSprite(stats.empty() ? ResourceLoader::Load("", SpriteKind::Icon)
                                       : FacetChanges::IconOf(stats[0]));
    FacetChanges::Changes ofOptions;
    for (const Shared<Branch>& option : _upgrades->OptionsOf(facet)) {
        std::ranges::copy(StatsAmong(_upgrades->ChangesOf(*option)), std::back_inserter(ofOptions));
    }
    for (size_t i = 0; i < _optionIcons.size(); ++i) ShowIconOf(*_optionIcons[i], ofOptions, i);
    StartRoutine(Appear(delay, fade));
}

Routine StoryletEntryView::Appear(float delay, float fade) {
    const float start = _group->Alpha();
    for (float elapsed = -delay; elapsed < fade; elapsed += Time::UnscaledDelta()) {
        if (elapsed > 0) _group->SetAlpha(std::lerp(start, 1.0f, elapsed / fade));
        co_yield NextFrame();
    }
    _group->SetAlpha(1);
}

void StoryletEntryView::Choose() {
    ShowChosen();
    if (_click) _click();
}

void RequirementLinesView::Show(const IUpgradeScreenService::Changes& changes) {
    const std::string& separator = UpgradeTexts::Get().Separator;
    const FacetChanges::Changes stats = StatsAmong(changes);
    std::vector<std::string> first;
    for (const QualityEffectViewModel& change : changes) {
        if (!FacetChanges::IsOfStat(change)) first.push_back(FacetChanges::Describe(change));
    }
    if (!stats.empty()) first.push_back(FacetChanges::Describe(stats[0]));
    _firstText->SetText(Join(first, separator));
    ShowIconOf(*_firstIcon, stats, 0);
    ShowIconOf(*_secondIcon, stats, 1);
    _secondText->Object().SetActive(stats.size() > 1);
    if (stats.size() > 1) _secondText->SetText(separator + FacetChanges::Describe(stats[1]));
}

Ref<Selectable> StoryletListsView::Setup(Chosen chosen, const Ref<Selectable>& below) {
    _chosen = std::move(chosen);
    // The same promotion always comes in the same way.
    GameRandom random(static_cast<uint64_t>(_characters->Current()->GetEffectiveLevel(_known->Rank())));
    Selectables row;
    for (const Shared<Branch>& facet : _upgrades->Items()) {
        StoryletEntryView& entry = CreateView<StoryletEntryView>(*_strip);
        entry.Setup(*facet, random.Range(_minimumDelay, _maximumDelay), _fadeTime,
                    [this, facet] { ChooseItem(facet); });
        _entries.emplace_back(entry);
        row.emplace_back(entry.Button);
    }
    _heading->SetText(row.empty() ? UpgradeTexts::Get().NoOffers : UpgradeTexts::Get().Offers);
    if (row.empty()) return nullptr;
    _hint->SetText(UpgradeTexts::Get().OffersHint);
    UiUtility::LinkListVertical(row, true);
    UiUtility::LinkToNearest(row, {below}, true, true);
    _devices->SelectAndRemember(row.front()->Object());
    return row.back();
}

void StoryletListsView::ChooseItem(const Shared<Branch>& facet) {
    _hint->Object().SetActive(false);
    _detail->SetActive(true);
    const CharacterEquipmentModel& character = *_characters->Current();
    _title->SetText(_wording->ProcessText(facet->Name, &character));
    _text->SetText(_wording->ProcessText(facet->Text2, &character));
    const std::vector<FacetChanges::Changes> sets = _upgrades->BuildComparisons(*facet);
    _firstLines->Show(sets.empty() ? FacetChanges::Changes() : sets[0]);
    _or->SetText(UpgradeTexts::Get().Or);
    _or->Object().SetActive(sets.size() > 1);
    _secondLines->Object().SetActive(sets.size() > 1);
    if (sets.size() > 1) _secondLines->Show(sets[1]);
    for (const Ref<StoryletEntryView>& entry : _entries) {
        if (entry->StoryletId() != facet->Id) entry->ResetLook();
    }
    _chosen(facet);
}

}  // namespace vaylorn
