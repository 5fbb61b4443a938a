#include "ui/upgrades/GrantingBranchPresenter.h"

#include "chart/libraries/FixedIdTables.h"
#include "content/entities/Branch.h"
#include "content/storage/ResourceLoader.h"
#include "engine/ui/events/UiSelection.h"
#include "game/SceneFlow.h"
#include "ui/CreateView.h"
#include "ui/upgrades/FacetChanges.h"
#include "ui/upgrades/UpgradeScreenView.h"

namespace vaylorn {

namespace {

constexpr int32_t promotionStorylet = FixedIdTables::UpgradeStoryletIds[0];

bool Grants(const Branch& option, const HeldQualityViewModel& facet) {
    if (!option.Outcome2 || !option.Outcome2->Effects) return false;
    return std::ranges::any_of(option.Outcome2->Effects, [&](const Shared<StoryletEffect>& effect) {
        return effect->SetTo == facet.Level && effect->Quality && effect->Quality->Id == facet.QualityId;
    });
}

}  // namespace

GrantingBranchPresenter::GrantingBranchPresenter(IGameEventSink& events, IProgressionService& progression,
                                                 ICharacterProvider& characters,
                                                 IStoryletRepository& storylets, QualityChangeText& text,
                                                 BranchOutcomeResolver& outcomes, ITooltipBinder& tooltips,
                                                 IKnownQualities& known)
    : _events(events),
      _progression(progression),
      _characters(characters),
      _storylets(storylets),
      _text(text),
      _outcomes(outcomes),
      _tooltips(tooltips),
      _known(known) {}

// Opening and closing.

void GrantingBranchPresenter::Open() {
    if (IsOpen()) return;
    (GameState().IsVesselDocked ? Character().RankSeenInPort : Character().RankSeenAtSea) =
        Character().GetEffectiveLevel(_known.Rank());
    _foundScreenOpen = GameState().IsScreenOpen;
    _foundSelected = UiSelection::GetSelected();
    _scene = World::Get().LoadScene(SceneNames::Upgrade);
    _sceneLoaded = World::Get().SceneLoaded().Subscribe([this](const Ref<Scene>& scene) {
        if (scene->Name == SceneNames::Upgrade) OnSceneLoaded(scene);
    });
    _sceneTransition = GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Close();
    });
    // The click or key that asked for it, and what follows until the scene is there, are no orders to the
    // ship.
    GameState().IsScreenOpen.Set(true);
    GameState().IsUpgradeScreenOpen.Set(true);
    RunRoutine(CloseIfMissing(_scene), this, "loading the upgrade screen");
}

Routine GrantingBranchPresenter::CloseIfMissing(std::shared_ptr<SceneOperation> scene) {
    while (!scene->IsDone) co_yield NextFrame();
    if (scene->HasFailed && scene == _scene) Close();
}

void GrantingBranchPresenter::OnSceneLoaded(const Ref<Scene>& scene) {
    _sceneLoaded.Dispose();
    // It was closed on its way.
    if (!IsOpen()) {
        World::Get().UnloadScene(scene);
        return;
    }
    _view = CreateView<UpgradeScreenView>(MainView().ScreenRoot());
    if (_tooltips.IsTooltipShown()) _tooltips.DismissTooltip();
    _view->Open(_foundScreenOpen, _foundSelected);
}

void GrantingBranchPresenter::Close() {
    if (!std::exchange(_scene, nullptr)) return;
    _sceneTransition.Dispose();
    EndGamepadSelection();
    if (const Ref<UpgradeScreenView> view = std::exchange(_view, nullptr)) {
        view->Close();
    } else {
        GameState().IsUpgradeScreenOpen.Set(false);
        if (!_foundScreenOpen) GameState().EndScreen();
    }
    World::Get().UnloadScene(SceneNames::Upgrade);
}

bool GrantingBranchPresenter::IsInputAllowed() const {
    return !GameState().IsDeveloperMenuOpen && !GameState().IsBugReportOpen;
}

void GrantingBranchPresenter::RegisterStageAnimator(UpgradeStageAnimator& stage) { _stage = stage; }

Ref<UpgradeStageAnimator> GrantingBranchPresenter::GetStageAnimator() const { return _stage; }

// What the captain has.

std::vector<HeldQualityViewModel> GrantingBranchPresenter::Facets() const {
    return _characters.BuildFacetViewModels();
}

IUpgradeScreenService::GrantingPair GrantingBranchPresenter::FindGrantingPair(
    const HeldQualityViewModel& facet) {
    if (const auto known = _holders.find(facet.QualityId); known != _holders.end()) {
        const Shared<Branch> option = FindGrantingOption(*known->second, facet);
        return option ? GrantingPair{known->second, option} : GrantingPair{};
    }
    for (const int32_t source : FixedIdTables::UpgradeStoryletIds) {
        for (const Shared<Branch>& holder : _storylets.BranchesOf(source)) {
            if (const Shared<Branch> option = FindGrantingOption(*holder, facet)) {
                _holders[facet.QualityId] = holder;
                return {holder, option};
            }
        }
    }
    return {};
}

Shared<Branch> GrantingBranchPresenter::FindGrantingOption(const Branch& holder,
                                                           const HeldQualityViewModel& facet) const {
    // Among all options: what one asked for when it was taken need not hold any more.
    if (!holder.Outcome2 || !holder.Outcome2->Branches) return nullptr;
    for (const Shared<Branch>& option : holder.Outcome2->Branches) {
        if (Grants(*option, facet)) return option;
    }
    return nullptr;
}

GrantingBranchPresenter::Effects GrantingBranchPresenter::GatherEffects(const Shared<Branch>& holder,
                                                                        const Shared<Branch>& option,
                                                                        bool excludeMarked) {
    Effects effects;
    for (const Shared<Branch>& choice : {holder, option}) {
        if (!choice || !choice->Outcome2) {
            Log::Error("a facet lacks an outcome: " + (holder ? holder->Name.value_or("") : "none"));
            break;
        }
        if (!choice->Outcome2->Effects) continue;
        for (const Shared<StoryletEffect>& effect : choice->Outcome2->Effects) {
            const Quality& quality = *effect->Quality;
            if (FacetChanges::IsListed(quality.Category, quality.Text6.value_or(""), excludeMarked))
                effects.push_back(effect);
        }
    }
    return effects;
}

GrantingBranchPresenter::Effects GrantingBranchPresenter::GatherFacetEffects(
    const HeldQualityViewModel& facet) {
    const auto [holder, option] = FindGrantingPair(facet);
    return GatherEffects(holder, option, true);
}

Shared<Quality> GrantingBranchPresenter::FindMainStat(const HeldQualityViewModel& facet) {
    Shared<StoryletEffect> largest;
    for (const Shared<StoryletEffect>& effect : GatherFacetEffects(facet)) {
        if (IsStat(effect->Quality) && (!largest || effect->Amount >= largest->Amount)) largest = effect;
    }
    return largest ? largest->Quality : nullptr;
}

bool GrantingBranchPresenter::IsStat(const Shared<Quality>& quality) {
    return quality && IKnownQualities::IsAttributeQuality(quality->Id);
}

Ref<Sprite> GrantingBranchPresenter::GetStatIcon(const Shared<Quality>& quality) const {
    const bool hasIcon = IsStat(quality) || (quality && quality == _known.Money());
    return hasIcon ? ResourceLoader::Load(quality->Text4.value_or(""), SpriteKind::Icon) : nullptr;
}

// What can be had.

bool GrantingBranchPresenter::AreStatsForSale() const {
    return Character().GetEffectiveLevel(_known.Seniority()) >= IProgressionService::HighestLevel;
}

std::vector<Shared<Branch>> GrantingBranchPresenter::OptionsOf(const Branch& holder) const {
    const List<Shared<Branch>> options =
        _storylets.AvailableBranchesAfter(holder.OwnerStorylet->Id, holder.Id, Character());
    return {options.begin(), options.end()};
}

IUpgradeScreenService::Changes GrantingBranchPresenter::ChangesOf(const Branch& choice) const {
    if (!choice.Outcome2) return {};
    return StoryletViewModel(*choice.Outcome2, Character(), _text, BranchList::None).Effects;
}

IUpgradeScreenService::Changes GrantingBranchPresenter::MergeChangeLists(Changes first, Changes second,
                                                                         bool excludeMarked) {
    Changes merged = FacetChanges::Combine(std::move(first), std::move(second), excludeMarked);
    std::ranges::stable_sort(merged, std::greater(), &QualityEffectViewModel::Amount);
    return merged;
}

std::vector<IUpgradeScreenService::Changes> GrantingBranchPresenter::BuildComparisons(
    const Branch& holder) const {
    const Changes own = ChangesOf(holder);
    std::vector<Changes> comparisons;
    for (const Shared<Branch>& option : OptionsOf(holder)) {
        comparisons.push_back(MergeChangeLists(own, ChangesOf(*option), true));
    }
    return comparisons;
}

void GrantingBranchPresenter::ApplyOption(const Branch& holder, const Branch& option) {
    if (!CanTakeFacet()) return;
    if (!_outcomes.FindOutcome(promotionStorylet, holder.Id, option.Id, true)) {
        return Log::Error("no promotion leads to " + option.Name.value_or("that option"));
    }
    Character().ChangeQuality(_known.RanksTakenUp(), 1);
    _characters.SyncLevel();
    _outcomes.ApplyOutcomes(promotionStorylet, holder.Id, option.Id);
}

void GrantingBranchPresenter::BuyStatStep(const Shared<Quality>& stat) {
    if (!IsStat(stat)) {
        return Log::Error((stat ? stat->Name.value_or("something") : "nothing") + " is no stat to buy");
    }
    if (!_progression.CanBuyUpgrade(stat)) return;
    _progression.BuyUpgrade(stat);
    _events.OnUpgradePointsChanged(_progression.GetUnspentUpgradePoints());
}

}  // namespace vaylorn
