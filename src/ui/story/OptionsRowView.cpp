#include "ui/story/OptionsRowView.h"

#include "engine/time/Tween.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/LineViewModels.h"
#include "presentation/audio/SoundSettings.h"
#include "presentation/runtime/HierarchyCleanup.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/UiUtility.h"
#include "ui/story/RequirementChipView.h"
#include "ui/story/StoryTexts.h"
#include "ui/widgets/ToggleIconEntry.h"

namespace vaylorn {

namespace {

constexpr float fadeTime = 0.3f;
constexpr float collapseDelay = 0.1f;

/// Parts of the list's way that are no way.
constexpr float samePlace = 0.001f;

std::string Coloured(std::string_view start, const std::string& text) {
    return std::string(start) + text + "</colour>";
}

/// Of the odds: from certain to hardly any.
constexpr std::string_view oddsColours[] = {"<colour=#A2E86EFF>", "<colour=#A2E86EFF>", "<colour=#FFA345FF>",
                                            "<colour=#FF5E5DFF>"};

}  // namespace

void OptionsRowView::Setup(const BranchOptionViewModel& branch, ScrollView& list,
                           std::function<void()> chosen) {
    Unbind();
    _branch = branch;
    _list = list;
    _chosen = std::move(chosen);
    Listen(Button->Clicked(), [this] { OnClick(); });
    _title->SetText(branch.Name);
    UiHelpers::ShowOrHide(*_description, branch.Description);
    SetLocked(branch.IsLocked);
    ShowDemands();
    ShowOdds();
    ShowOptions();
}

void OptionsRowView::ShowDemands() {
    const DescriptionTexts& colours = InterfaceTexts::Get().Descriptions;
    std::string text;
    bool isExplained = false;
    for (const RequirementLineViewModel& demand : _branch->Requirements) {
        if (demand.LineText.empty()) continue;
        if (!text.empty()) text += "\n";
        const bool isPriceTooHigh = demand.IsUnmet && demand.IsUsedUp && !demand.IsInOwnWords;
        text += Coloured(demand.IsUnmet ? colours.Unmet : colours.Met,
                         isPriceTooHigh
                             ? Sentence(StoryTexts::Get().Lacking, {demand.LineText, demand.QualityName})
                             : demand.LineText);
        isExplained |= demand.IsUnmet;
    }
    if (_branch->IsLocked && !isExplained) {
        if (!text.empty()) text += "\n";
        text += Coloured(colours.Unmet, StoryTexts::Get().Locked);
    }
    UiHelpers::ShowOrHide(*_demands, text);
}

void OptionsRowView::ShowOdds() {
    // Odds of several challenges can't be told by one sign.
    _hasOdds = _branch->Checks.size() == 1;
    _chips->SetActive(_hasOdds);
    Update();
    if (!_hasOdds) return;
    const RequirementCheckViewModel& check = _branch->Checks.front();
    HierarchyCleanup::DestroyChildren(_chips->GetTransform());
    CreateView<RequirementChipView>(_chips->GetTransform()).Setup(check);
    _odds->SetText(
        Coloured(oddsColours[std::clamp(check.ChanceTier, 0, 3)],
                 Sentence(StoryTexts::Get().Odds, {check.QualityName, check.ChanceText, check.Chance})));
}

void OptionsRowView::Update() {
    if (_chosen) _odds->Object().SetActive(_hasOdds && _devices->HasSelection());
}

void OptionsRowView::ShowOptions() {
    HierarchyCleanup::DestroyChildren(_options->GetTransform());
    _options->SetActive(HasOptions());
    for (const RequirementLineViewModel& demand : _branch->Requirements) {
        auto& icon = CreateView<ToggleIconEntry>(_options->GetTransform());
        icon.SetItemWithTooltip(demand);
        // It stands on the row's button, and is no button of its own.
        icon.Button->SetEnabled(false);
    }
}

void OptionsRowView::OnClick() {
    if (!_chosen) return;
    // Nobody chooses what can't be read yet.
    if (std::ranges::any_of(Object().GetAllInChildren<Label>(), [this](const auto& label) {
            const std::optional<float> place = UiUtility::PositionToShow(*_list, label->Rect());
            // A text that is larger than the view is never all in it.
            return place && std::abs(*place - _list->VerticalPosition()) > samePlace;
        })) {
        return UiUtility::ScrollIntoView(*_list, GetRectTransform());
    }
    Sounds().PlayClip(_sound);
    const std::function<void()> chosen = _chosen;
    chosen();
}

void OptionsRowView::OpenOptionsPopup() {
    if (HasOptions()) _popup.Open(_branch->Name, _branch->Requirements, *Button);
}

void OptionsRowView::CloseOptionsPopup() { _popup.Close(); }

void OptionsRowView::Disable() {
    _chosen = nullptr;
    Navigation navigation = Button->Navigation();
    navigation.Mode = NavigationMode::None;
    Button->SetNavigation(navigation);
    // Only what was locked from the start looks it.
    StateColours colours = Button->Colours();
    if (!IsLocked()) colours.DisabledAlpha = 1;
    Button->SetColours(colours);
    Button->SetInteractable(false);
}

void OptionsRowView::ShowOutcome(const ChallengeLines& lines) {
    _motion->Play("Chosen", 0);
    if (lines.empty()) return PlayResult("Neutral", Sounds().CueTable().UI.OutcomeNeutral);
    const DescriptionTexts& colours = InterfaceTexts::Get().Descriptions;
    std::string text;
    bool isPassed = true, wasTested = false;
    for (const Shared<TextLineViewModel>& line : lines) {
        const auto* const challenge = dynamic_cast<const PairLine*>(line.TryGet());
        wasTested |= challenge != nullptr;
        const bool isGood = !challenge || challenge->IsPassed;
        isPassed &= isGood;
        if (!text.empty()) text += "\n";
        text += Coloured(isGood ? colours.Met : colours.Unmet, line->Text);
    }
    UiHelpers::ShowOrHide(*_odds, text);
    const InterfaceSounds& sounds = Sounds().CueTable().UI;
    if (!wasTested) return PlayResult("Neutral", sounds.OutcomeNeutral);
    isPassed ? PlayResult("Passed", sounds.OutcomeSuccess) : PlayResult("Failed", sounds.OutcomeFailure);
}

void OptionsRowView::PlayResult(std::string_view motion, const Ref<AudioClip>& sound) {
    _motion->Play(motion, 1);
    Sounds().PlayClip(sound);
}

void OptionsRowView::Leave(double seconds) {
    Disable();
    const float height = GetRectTransform().Height();
    const float collapseTime = static_cast<float>(seconds) - fadeTime - collapseDelay;
    _size->SetMinimum(Axis::Y, 0);
    _size->SetPreferred(Axis::Y, height);
    Tween::To<float>([this] { return _group->Alpha(); }, [this](float alpha) { _group->SetAlpha(alpha); }, 0,
                     fadeTime)
        .Append(Tween::Wait(collapseDelay))
        .Append(Tween::To<float>([height] { return height; },
                                 [this](float now) { _size->SetPreferred(Axis::Y, now); }, 0, collapseTime,
                                 Easing::InOutCubic))
        .Append(Tween::Do([this] { Close(); }))
        .Play(*this, ClockKind::Real);
}

void OptionsRowView::Unbind() {
    CloseOptionsPopup();
    EntryViewBase::Unbind();
}

}  // namespace vaylorn
