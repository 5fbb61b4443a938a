#include "ui/port/CounterPresenter.h"

#include "content/storage/ResourceLoader.h"
#include "ui/port/PortTexts.h"

namespace vaylorn {

void CounterPresenter::OnWired() { _hub->Register(OwnScreen(), *this); }

void CounterPresenter::Open() {
    _hub->CloseOthers(OwnScreen());
    RefreshIfOpen();
    PortScreenPresenter::Open();
}

ScreenPresenterBase::Parts CounterPresenter::PartsOf(PanelFrameView& frame, const Ref<Selectable>& first) {
    frame.CloseClicks().Subscribe(frame, [this] { OnBack(); });
    return {.View = frame,
            .Controls = frame.Group(),
            .List = frame.Scroll(),
            .FirstSelection = first ? first->Object() : Ref<GameObject>(),
            .Prompts = frame.Prompts()};
}

void CounterPresenter::RegisterActions() {
    PortScreenPresenter::RegisterActions();
    OnAction(ActionId::ThirdChoice, [this] { _tooltips->ToggleTooltip(); });
}

void CounterPresenter::OnFocusChanged(bool hasFocus) {
    if (!hasFocus) _tooltips->SetSelectionMode(false);
}

void CounterPresenter::ShowLastPrompts(ButtonPromptBar& prompts) const {
    prompts.Show(PromptKind::OtherSection, PortTexts::Get().Tooltips, _tooltips->IsForSelection());
    prompts.Show(PromptKind::Back, PortTexts::Get().Close);
}

void CounterPresenter::ShowBackdrop(const std::optional<std::string>& name, std::string_view scene) const {
    const Shared<ContentGroup>& place = Character().CurrentGroup;
    const std::string usual = place ? place->Text2.value_or("") : "";
    const Ref<Sprite> picture =
        ResourceLoader::Load(name && !name->empty() ? *name : usual, SpriteKind::Background);
    if (scene.empty()) return MainView().SetBackground(picture);
    MainView().SetBackgrounds(picture, ResourceLoader::Load(std::string(scene), SpriteKind::Scene));
}

}  // namespace vaylorn
