#include "ui/menus/VoyageCard.h"

#include "game/SceneFlow.h"
#include "narrative/text/Sentence.h"
#include "ui/menus/TitleTexts.h"

namespace vaylorn {

namespace {

constexpr float fade = 1;

}  // namespace

void VoyageCard::Construct(ICharacterProvider& characters, IKnownQualities& known, IRegionDataLookup& regions,
                           IGameState& state, IInputDeviceManager& devices, IMainUiView& mainView) {
    _characters = &characters;
    _known = &known;
    _regions = &regions;
    _state = &state;
    _devices = &devices;
    _mainView = &mainView;
}

void VoyageCard::Start() {
    _state->Resume();
    _mainView->FadeIn(fade, {});
    _toTitle->Clicked().Subscribe(*this, [this] { ReturnToTitle(); });
    _devices->SelectAndRemember(_toTitle->Object());
    _devices->Reselect();
    if (const Shared<CharacterEquipmentModel> character = _characters->Current()) Show(*character);
}

void VoyageCard::Show(const CharacterEquipmentModel& character) {
    const TitleTexts& texts = TitleTexts::Get();
    const std::string name = character.Name.value_or("");
    _name->SetText(name.empty() ? texts.Nameless : name);
    const ChartRingData& charts = *character.ChartSet;
    const std::string region = _regions->GetRegionLabel(charts.CurrentRegionKey);
    _place->SetText(charts.CurrentPlaceName.empty() ? region : charts.CurrentPlaceName + ", " + region);
    const auto level = [&](const Shared<Quality>& quality) { return character.GetEffectiveLevel(quality); };
    _figures->SetText(Sentence(texts.Figures, {level(_known->Quality132055()), level(_known->Quality131237()),
                                               level(_known->Quality132352()), level(_known->Quality131235()),
                                               level(_known->Quality132353()), level(_known->Quality132088()),
                                               level(_known->Quality140391())}));
}

void VoyageCard::ReturnToTitle() {
    if (std::exchange(_isLeaving, true)) return;
    _mainView->FadeOut(fade, [] { EnterScene(SceneNames::Title); });
}

}  // namespace vaylorn
