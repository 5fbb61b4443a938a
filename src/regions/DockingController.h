#pragma once

#include "chart/IGameConfiguration.h"
#include "content/storage/Repositories.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "ui/port/ILocationMenuPresenter.h"
#include "world/above/IDialogService.h"
#include "world/above/IDockService.h"
#include "world/above/IEventScreen.h"
#include "world/trade/IProspectBargainService.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

class DockingController final : public IDockService {
public:
    DockingController(ICharacterProvider& characters, IVesselProvider& vessels, IGameState& state,
                      IGameConfiguration& configuration, IStoryContextRepository& contexts,
                      IContentGroupRepository& groups, ILocationMenuPresenter& menu, IEventScreen& story,
                      IProspectBargainService& offers, IDialogService& dialogs)
        : _characters(characters),
          _vessels(vessels),
          _state(state),
          _configuration(configuration),
          _contexts(contexts),
          _groups(groups),
          _menu(menu),
          _story(story),
          _offers(offers),
          _dialogs(dialogs) {}

    void MoveToDock(const Ref<DockPoint>& dock, bool isHomePort) override;
    void PutAtDock(const Ref<DockPoint>& dock, bool isHomePort) override;
    void Undock(const Ref<DockPoint>& dock) override;
    bool IsExchangePending() const override { return _state.IsExchangePending; }
    void ReleaseWorldHold() override { _state.IsExchangePending = false; }
    VesselAttachState GetAttachState() const override { return _vessels.GetVesselAttachState(); }
    void LetVesselInteract() override { _vessels.Interact(); }

private:
    /// The vessel lies at the dock: the port opens.
    void Dock(const DockPoint& dock, bool isHomePort);
    LocationMenuData MenuOf(const DockPoint& dock) const;
    IPlayerVessel::DockedCallback OpenPort();
    void EnterPlace(int32_t contextId, int32_t groupId) const;

    ICharacterProvider& _characters;
    IVesselProvider& _vessels;
    IGameState& _state;
    IGameConfiguration& _configuration;
    IStoryContextRepository& _contexts;
    IContentGroupRepository& _groups;
    ILocationMenuPresenter& _menu;
    IEventScreen& _story;
    IProspectBargainService& _offers;
    IDialogService& _dialogs;
};

}  // namespace vaylorn
