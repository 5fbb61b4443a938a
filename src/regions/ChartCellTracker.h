#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "engine/base/Random.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "rules/KnownQualities.h"
#include "ui/above/IChartCellTracker.h"
#include "ui/above/IRegionContentLoader.h"
#include "world/TickSource.h"
#include "world/above/IChartDiscoveryService.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/things/messages/IMessageService.h"
#include "world/things/messages/WorldTextPopup.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

class ChartCellTracker final : public Tracked, public IChartCellTracker {
public:
    ChartCellTracker(ICharacterProvider& characters, IRegionDataLookup& regions, IGameState& state,
                     ISoundCueService& sounds, IVesselProvider& vessels, IChartDiscoveryService& content,
                     IRegionContentLoader& loader, ITickSource& ticks, IGameConfiguration& configuration,
                     IMessageService& messages, IRandomSource& random, IKnownQualities& known,
                     IStatusHudPresenter& hud)
        : _characters(characters),
          _regions(regions),
          _state(state),
          _sounds(sounds),
          _vessels(vessels),
          _content(content),
          _loader(loader),
          _ticks(ticks),
          _configuration(configuration),
          _messages(messages),
          _random(random),
          _known(known),
          _hud(hud) {}

    void Initialize(bool skip) override;
    void Activate() override;
    void Dispose() override;
    void EnterCell(ChartCell& cell) override;

    /// Looks where the vessel is.
    void Tick();

private:
    void DealCells();
    /// Shows the cells around the vessel and hides all others; all of them while there is no vessel.
    void UpdateVisibleCells(const Ref<Transform>& vessel);
    void PlayCurrentCellTrack();
    void ShowCellMessage(const SceneData& place);
    ChartRingData& Charts() const { return *_characters.Current()->ChartSet; }

    ICharacterProvider& _characters;
    IRegionDataLookup& _regions;
    IGameState& _state;
    ISoundCueService& _sounds;
    IVesselProvider& _vessels;
    IChartDiscoveryService& _content;
    IRegionContentLoader& _loader;
    ITickSource& _ticks;
    IGameConfiguration& _configuration;
    IMessageService& _messages;
    IRandomSource& _random;
    IKnownQualities& _known;
    IStatusHudPresenter& _hud;

    Subscriptions _subscriptions;
    Subscription _transition;
    /// Of the cell that was entered last, while it can be read.
    Ref<WorldTextPopup> _message;
    bool _isUpdating = false;
};

}  // namespace vaylorn
