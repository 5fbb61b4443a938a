#pragma once

#include "presentation/audio/ISoundCueService.h"
#include "rules/KnownQualities.h"
#include "ui/ScreenPresenterBase.h"
#include "ui/port/IPresenterHub.h"
#include "ui/port/ItemGrantHelper.h"
#include "ui/ship/GroupedListScreenPresenter.h"
#include "ui/ship/ISecondaryMenu.h"
#include "ui/ship/outfitting/EquipmentSlotGrid.h"
#include "ui/ship/outfitting/StatLineView.h"
#include "ui/ship/outfitting/UiEntryView.h"
#include "world/above/IDiscardScreen.h"
#include "world/captain/GameEventHub.h"
#include "world/trade/IProspectBargainService.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

/// The outfitting screen: the ship's figures and slots, the deliveries that were taken on, and what lies in
/// the hold. In port, equipment goes from the hold into the slots here, and back.
class ListDetailPresenter final : public ScreenPresenterBase, public ISecondaryMenu, public ISpareItemSource {
public:
    FIELDS(ScreenPresenterBase)

    ListDetailPresenter(ICharacterProvider& characters, IKnownQualities& known, IEquipmentService& equipment,
                        IQualityChangeSource& changes, IItemGrantHelper& store,
                        IProspectBargainService& prospects, IPresenterHub& hub);

    void ToggleAndActivate() override { OpenOrClose(); }
    IEquipmentService::Items GetItems() const override;

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void RegisterActions() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnBack() override;
    void OnClosed() override { _whileBuilt.Dispose(); }

private:
    void ShowFigures();
    void BuildSlots();
    Selectables BuildProspects();
    Selectables BuildItems();
    UiEntryView& AddEntry(const HeldQualityViewModel& held, bool isEquipment);
    void ConnectEquipment(UiEntryView& entry);
    void WireNavigation(const Selectables& prospects, const Selectables& items);
    void UpdateSelectionPrompt(GameObject& selected);

    void Equip(const Ref<IEquippableItem>& item, const Shared<EquipmentSlot>& slot);
    void Unequip(const Shared<EquipmentSlot>& slot);
    /// Tells why it was refused, or shows what has changed.
    void Conclude(const OutcomeValue& outcome, const SoundCue& sound);
    void AskToGiveUp(const Shared<Venture>& prospect, const std::string& title);
    void OpenDiscard();
    void SwitchToPapers();
    CharacterEquipmentModel& Character() const { return *_characters.Current(); }

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IEquipmentService& _equipment;
    IQualityChangeSource& _changes;
    IItemGrantHelper& _store;
    IProspectBargainService& _prospects;
    IPresenterHub& _hub;
    Service<GroupedListScreenPresenter> _papers{this};
    Service<IDiscardScreen> _discard{this};
    Service<ISoundCueService> _sounds{this};
    Service<ITooltipBinder> _tooltips{this};
    Service<IEntryTextProvider> _texts{this};

    Ref<StatLineView> _view;
    Ref<EquipmentSlotGrid> _grid;
    // Of what is selected, for the gamepad's main button.
    bool _isDelivery = false;
    bool _canChoose = false;
    Subscriptions _whileBuilt;
};

}  // namespace vaylorn
