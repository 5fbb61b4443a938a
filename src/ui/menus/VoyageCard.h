#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/IGameState.h"
#include "game/IRegionDataLookup.h"
#include "presentation/input/IInputDeviceManager.h"
#include "rules/KnownQualities.h"
#include "ui/screens/IMainUiView.h"
#include "world/ICharacterProvider.h"

namespace vaylorn {

/// Who is being played, where, on which day and how the ship fares.
class VoyageCard final : public Component {
public:
    FIELDS(Component, _name, _place, _figures, _toTitle)

    void Construct(ICharacterProvider& characters, IKnownQualities& known, IRegionDataLookup& regions,
                   IGameState& state, IInputDeviceManager& devices, IMainUiView& mainView);

    void Start() override;

private:
    void Show(const CharacterEquipmentModel& character);
    void ReturnToTitle();

    Ref<Label> _name;
    Ref<Label> _place;
    Ref<Label> _figures;
    Ref<Button> _toTitle;

    ICharacterProvider* _characters = nullptr;
    IKnownQualities* _known = nullptr;
    IRegionDataLookup* _regions = nullptr;
    IGameState* _state = nullptr;
    IInputDeviceManager* _devices = nullptr;
    IMainUiView* _mainView = nullptr;
    bool _isLeaving = false;
};

}  // namespace vaylorn
