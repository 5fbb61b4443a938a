#include "ui/upgrades/StoryletBranchesView.h"

#include "content/entities/Branch.h"
#include "content/storage/ResourceLoader.h"
#include "narrative/viewmodels/StoryletViewModels.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/upgrades/FacetChanges.h"
#include "ui/upgrades/IconQualityView.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

/// The stats on one line, all else on the next, and what the first of those is.
std::string TooltipOf(const FacetChanges::Changes& changes) {
    std::vector<std::string> stats, others;
    std::string note;
    for (const QualityEffectViewModel& change : changes) {
        const bool isStat = FacetChanges::IsOfStat(change);
        if (!isStat && others.empty()) note = change.Description;
        (isStat ? stats : others).push_back(FacetChanges::Describe(change));
    }
    const std::string& separator = UpgradeTexts::Get().Separator;
    std::vector<std::string> lines = {Join(stats, separator), Join(others, separator), note};
    std::erase(lines, "");
    return Join(lines, "\n");
}

}  // namespace

void BranchOptionView::Setup(const Branch& option, const Branch& facet, std::function<void()> click) {
    _id = option.Id;
    _click = std::move(click);
    const BranchOptionViewModel shown(option, *_characters->Current(), *_wording);
    _title->SetText(shown.Name);
    _text->SetText(shown.Description);
    const FacetChanges::Changes changes =
        FacetChanges::Combine(_upgrades->ChangesOf(facet), _upgrades->ChangesOf(option), true);
    for (const QualityEffectViewModel& change : changes) CreateView<IconQualityView>(*_icons).Setup(change);
    // The gamepad can't point at the icons.
    Listen(_state->IsUsingGamepad, [this, name = shown.Name, text = TooltipOf(changes)](bool isUsed) {
        if (isUsed) Tooltips().Bind(Object(), name, text);
    });
}

void BranchOptionView::Choose() {
    ShowChosen();
    if (_click) _click();
}

Ref<Selectable> StoryletBranchesView::Setup(const Branch& facet, Chosen chosen, const Ref<Selectable>& below,
                                            std::function<bool()> scrollGate) {
    _chosen = std::move(chosen);
    Listen(_input->PressEvents(ActionId::ThirdChoice), [this, scrollGate] {
        if (scrollGate()) Tooltips().ToggleTooltip();
    });
    _scroll->EnableStickScrolling(std::move(scrollGate));
    ShowFacet(facet);
    Selectables column;
    for (const Shared<Branch>& option : _upgrades->OptionsOf(facet)) {
        BranchOptionView& entry = CreateView<BranchOptionView>(*_list);
        entry.Setup(*option, facet, [this, option] { ChooseBranch(option); });
        _entries.emplace_back(entry);
        column.emplace_back(entry.Button);
    }
    if (column.empty()) return nullptr;
    UiUtility::LinkListVertical(column);
    UiUtility::LinkToNearest({column.back()}, {below}, true, true);
    _devices->SelectAndRemember(column.front()->Object());
    return column.back();
}

void StoryletBranchesView::Unbind() {
    Tooltips().SetSelectionMode(false);
    UiViewBase::Unbind();
}

void StoryletBranchesView::ShowFacet(const Branch& facet) {
    const CharacterEquipmentModel& character = *_characters->Current();
    const BranchOptionViewModel shown(facet, character, *_wording);
    const std::string outcome =
        facet.Outcome2
            ? StoryletViewModel(*facet.Outcome2, character, *_wording, BranchList::None).Description
            : "";
    _title->SetText(shown.Name);
    _description->SetText(shown.Description + "\n\n" + outcome);
    _picture->SetSprite(ResourceLoader::Load(shown.ImageName, SpriteKind::Scene));
}

void StoryletBranchesView::ChooseBranch(const Shared<Branch>& option) {
    for (const Ref<BranchOptionView>& entry : _entries) {
        if (entry->BranchId() != option->Id) entry->ResetLook();
    }
    _chosen(option);
}

}  // namespace vaylorn
