#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "regions/IVesselPlacer.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "ui/above/IOutcomeHooks.h"
#include "ui/creation/ISceneLoadingController.h"
#include "ui/creation/IStoryletBranchesPresenter.h"
#include "world/above/IMainUiView.h"
#include "world/captain/IAchievementService.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

class RegionTravelController final : public Tracked, public IOutcomeHooks, public IVesselPlacer {
public:
    RegionTravelController(ICharacterProvider& characters, IVesselProvider& vessels,
                           IRegionDataLookup& regions, IMainUiView& mainView, IKnownQualities& known,
                           IGameState& state, ISoundCueService& sounds, IGameConfiguration& configuration,
                           IStoryletBranchesPresenter& creation, ISceneLoadingController& successors,
                           IAchievementService& achievements)
        : _characters(characters),
          _vessels(vessels),
          _regions(regions),
          _mainView(mainView),
          _known(known),
          _state(state),
          _sounds(sounds),
          _configuration(configuration),
          _creation(creation),
          _successors(successors),
          _achievements(achievements) {}

    void SetCommand(const std::string& command) override;
    void ClearPendingActions() override;
    const Action& PrimaryAction() const override { return _primary; }
    const std::string& PrimaryActionLabel() const override { return _primaryLabel; }
    const Action& SecondaryAction() const override { return _secondary; }
    const Action& ThirdAction() const override { return _third; }

    void PlaceVesselAtRegionDistance(float distance) override;
    void ReturnVesselToRegionEdge() override;

private:
    // The prologue ends, and the world is entered.
    void BeginWorldEntry();
    void EnterWorld();
    void PlaceVesselAfterWorldEntry();

    // The ship is lost.
    void ResolveCharacterLoss();
    void StartTutorialCharacter();

    /// The character goes on in a world that is entered anew.
    void BeginFollowOnScene();

    Ref<RegionData> CurrentRegion() const;
    bool IsFree(Vec2F place, const Transform& vessel) const;

    ICharacterProvider& _characters;
    IVesselProvider& _vessels;
    IRegionDataLookup& _regions;
    IMainUiView& _mainView;
    IKnownQualities& _known;
    IGameState& _state;
    ISoundCueService& _sounds;
    IGameConfiguration& _configuration;
    IStoryletBranchesPresenter& _creation;
    ISceneLoadingController& _successors;
    IAchievementService& _achievements;

    Action _primary;
    std::string _primaryLabel;
    Action _secondary;
    /// No outcome has one.
    Action _third;
};

}  // namespace vaylorn
