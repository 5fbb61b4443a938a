#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "engine/wiring/Service.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "presentation/input/IInputDeviceService.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/above/IChartPresenter.h"
#include "world/above/IHudButtonBarPresenter.h"
#include "world/above/IScreenStack.h"
#include "world/captain/GameEventHub.h"
#include "world/hints/ITutorialTriggers.h"
#include "world/things/messages/IMessageService.h"
#include "world/things/scouts/ScoutAnimation.h"
#include "world/things/scouts/Scouts.h"
#include "world/vessel/IVesselCueSink.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/VesselHeatSupplyTicker.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

/// Sends out the scout that the vessel carries. What it finds around the vessel gets its marks on the chart.
class SectorSpawner final : public Wired {
public:
    SectorSpawner(ICharacterProvider& characters, IChartPresenter& chart, IGameConfiguration& configuration,
                  IScreenStack& screens, IEquipmentService& equipment, IGameState& state,
                  IVesselProvider& vessels, IMessageService& messages, IInputDeviceService& input,
                  IRandomSource& random, IRegionDataLookup& regions)
        : _characters(characters),
          _chart(chart),
          _configuration(configuration),
          _screens(screens),
          _equipment(equipment),
          _state(state),
          _vessels(vessels),
          _messages(messages),
          _input(input),
          _random(random),
          _regions(regions) {}

    /// At each start of the world; runs until the next transition.
    void Initialize();
    void Dispose();

    bool IsScoutOut() const { return bool(_return); }

private:
    void TryLaunchScout();
    bool CanLaunch() const;
    /// The scout has been taught to.
    bool FeedsItself() const;
    Ref<Scout> GetEquippedScout() const;
    void ShowScoutAtVessel(const Scout& scout);
    void Report(const Scout& scout);
    std::vector<ChartMarker> FindMarkers(float radius, int32_t count) const;
    bool IsNews(const ChartEntryInfo& entry, const ChartMarker& marker) const;
    std::vector<Ref<InteractableBase>> ClaimThings(float radius, int32_t count) const;
    /// The mark of a thing goes with the world; that of the place that it stands for stays.
    static void KeepOnChart(const InteractableBase& thing);
    void Tell(const std::vector<MessageEntry>& table, bool hasFound);
    void Recall();
    void ShowMessage(const std::string& text);

    ICharacterProvider& _characters;
    IChartPresenter& _chart;
    IGameConfiguration& _configuration;
    IScreenStack& _screens;
    IEquipmentService& _equipment;
    IGameState& _state;
    IVesselProvider& _vessels;
    IMessageService& _messages;
    IInputDeviceService& _input;
    IRandomSource& _random;
    IRegionDataLookup& _regions;
    Service<IQualityChangeSource> _changes{this};
    Service<VesselHeatSupplyTicker> _supplies{this};
    Service<IKnownQualities> _known{this};
    Service<ScoutLibrary> _scouts{this};
    Service<IVesselCueSink> _cues{this};
    Service<ISoundCueService> _sounds{this};
    Service<ITutorialTriggers> _tutorials{this};
    Service<IHudButtonBarPresenter> _buttons{this};

    Subscriptions _subscriptions;
    /// Pending while the scout is out.
    Subscription _return;
    Ref<ScoutAnimation> _scout;
    /// The last refusal, as long as it is to be read.
    Ref<WorldTextPopup> _refusal;
};

}  // namespace vaylorn
