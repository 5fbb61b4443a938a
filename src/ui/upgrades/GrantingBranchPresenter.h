#pragma once

#include "engine/objects/World.h"
#include "narrative/BranchOutcomeResolver.h"
#include "ui/PresenterBase.h"
#include "ui/tooltips/ITooltipBinder.h"
#include "world/above/IUpgradeScreenService.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

class UpgradeScreenView;

/// Runs the upgrade screen, which stands before a scene of its own for as long as it is open.
class GrantingBranchPresenter final : public PresenterBase, public IUpgradeScreenService {
public:
    FIELDS(PresenterBase)
    using Effects = std::vector<Shared<StoryletEffect>>;

    GrantingBranchPresenter(IGameEventSink& events, IProgressionService& progression,
                            ICharacterProvider& characters, IStoryletRepository& storylets,
                            QualityChangeText& text, BranchOutcomeResolver& outcomes,
                            ITooltipBinder& tooltips, IKnownQualities& known);

    /// Both lists as one, the largest amount first.
    static Changes MergeChangeLists(Changes first, Changes second, bool excludeMarked);
    /// Those that are told. Where something is missing, an error is logged and the rest left out.
    static Effects GatherEffects(const Shared<Branch>& holder, const Shared<Branch>& option,
                                 bool excludeMarked);
    static bool IsStat(const Shared<Quality>& quality);
    Effects GatherFacetEffects(const HeldQualityViewModel& facet);

    void Open() override;
    void Close() override;
    bool IsOpen() const override { return _scene && !_scene->HasFailed; }
    bool IsInputAllowed() const override;
    void ReselectDefault() override { StartGamepadSelection(); }

    std::vector<HeldQualityViewModel> Facets() const override;
    GrantingPair FindGrantingPair(const HeldQualityViewModel& facet) override;
    Shared<Quality> FindMainStat(const HeldQualityViewModel& facet) override;
    Ref<Sprite> GetStatIcon(const Shared<Quality>& quality) const override;

    bool AreStatsForSale() const override;
    bool CanTakeFacet() const override { return _progression.CanRaiseLevel(); }
    bool StatChoiceReady() const override { return _progression.CanAffordAnyUpgrade(); }
    bool HasUpgradeReady() const override { return _progression.HasSomethingToSpend(); }
    std::vector<Shared<Branch>> Items() const override { return _progression.DrawOffers(); }
    std::vector<Shared<Branch>> OptionsOf(const Branch& holder) const override;
    Changes ChangesOf(const Branch& choice) const override;
    std::vector<Changes> BuildComparisons(const Branch& holder) const override;

    void ApplyOption(const Branch& holder, const Branch& option) override;
    void BuyStatStep(const Shared<Quality>& stat) override;

    void RegisterStageAnimator(UpgradeStageAnimator& stage) override;
    Ref<UpgradeStageAnimator> GetStageAnimator() const override;

private:
    void OnSceneLoaded(const Ref<Scene>& scene);
    Routine CloseIfMissing(std::shared_ptr<SceneOperation> scene);
    Shared<Branch> FindGrantingOption(const Branch& holder, const HeldQualityViewModel& facet) const;
    CharacterEquipmentModel& Character() const { return *_characters.Current(); }

    IGameEventSink& _events;
    IProgressionService& _progression;
    ICharacterProvider& _characters;
    IStoryletRepository& _storylets;
    QualityChangeText& _text;
    BranchOutcomeResolver& _outcomes;
    ITooltipBinder& _tooltips;
    IKnownQualities& _known;

    /// From opening to closing.
    std::shared_ptr<SceneOperation> _scene;
    Subscription _sceneLoaded;
    Subscription _sceneTransition;
    Ref<UpgradeScreenView> _view;
    Ref<UpgradeStageAnimator> _stage;
    // How it was when the screen was asked for.
    bool _foundScreenOpen = false;
    Ref<GameObject> _foundSelected;
    /// By the quality that the facet is held by.
    std::unordered_map<int32_t, Shared<Branch>> _holders;
};

}  // namespace vaylorn
