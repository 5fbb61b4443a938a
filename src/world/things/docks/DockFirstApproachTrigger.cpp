#include "world/things/docks/DockFirstApproachTrigger.h"

#include "presentation/audio/SoundSettings.h"
#include "presentation/runtime/StaggeredActivator.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

void DockFirstApproachTrigger::Start() {
    const auto demand = [this](bool isThere, const char* what) {
        if (!isThere) Log::Write({LogKind::Error, what, Describe()});
    };
    demand(bool(Dock),
           "You must attach the PortBehaviour script for the dock this Terror reduction will apply to.");
    demand(bool(MessageTable), "You must attach an Ambient Message asset to this script.");
}

void DockFirstApproachTrigger::OnTriggerEnter(Collider& other) {
    if (!Dock || !MessageTable || !IsVessel(other)) return;
    CharacterEquipmentModel& character = *_characters->Current();
    const auto visited = character.VisitedDocks.find(Dock->LocationKey);
    if (visited != character.VisitedDocks.end()) {
        if (visited->second == 0) Reward(character);
        return;
    }
    // A region that runs on its own has no voyage in which its docks could be known.
    if (_state->IsStandaloneScene) return Reward(character);
    Log::Info("The character does not know of the dock " + Dock->LocationKey + ", \"" + Dock->DisplayName +
              "\"");
}

void DockFirstApproachTrigger::Reward(CharacterEquipmentModel& character) {
    _instruments->NamedCue("FirstApproach");
    StartRoutine(ShowMessage());
    character.ChangeQuality(_known->Terror(), -_configuration->DockTerrorReduction);
    character.VisitedDocks[Dock->LocationKey] = 1;
    _sounds->PlayCue(_sounds->CueTable().General.FirstApproach);
    _tutorials->NoteFirstApproach();
    CountDock(character);
    _achievements->ProgressDockStats();
}

void DockFirstApproachTrigger::CountDock(CharacterEquipmentModel& character) const {
    const Shared<RegionChart> chart = character.ChartSet->FindChart();
    if (!chart) return;
    switch (chart->Kind) {
        case RegionKind::HomeWaters:
            character.ChangeQuality(_known->QuaysVisited(), 1);
            break;
        case RegionKind::Slack:
            character.ChangeQuality(_known->StationsVisited(), 1);
            break;
        case RegionKind::Shallows:
            character.ChangeQuality(_known->WrecksVisited(), 1);
            break;
        case RegionKind::FarWaters:
            character.ChangeQuality(_known->FarQuaysVisited(), 1);
            break;
        default:
            break;
    }
}

Routine DockFirstApproachTrigger::ShowMessage() {
    co_yield NextFrame();
    co_yield Until{[] { return StaggeredActivator::ActivationDone; }};
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character) co_return;
    _messages->Show(GameUtilities::PickEntryByKey(MessageTable->Messages, *_random, *character).Lines);
}

}  // namespace vaylorn
