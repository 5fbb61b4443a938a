#include "ui/menus/QualityListPopupPresenter.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/InterfaceTexts.h"
#include "ui/menus/ChoicePopupView.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

void QualityListPopupPresenter::Show(const std::string& title, const std::string& text,
                                     std::function<void(const Ids&)> onConfirm, const Ids& qualities) {
    ChoicePopupView& popup = CreateView<ChoicePopupView>(_mainView.PopupRoot());
    for (const int32_t id : qualities) {
        const Shared<Quality> quality = _qualities.Get(id);
        popup.AddEntry<IconTextItemView>().Setup(
            ResourceLoader::Load(quality->Text4.value_or(""), SpriteKind::Icon), quality->Name.value_or(""));
    }
    LabelButtonItemView& confirm = popup.AddOption<LabelButtonItemView>();
    confirm.SetLabel(InterfaceTexts::Get().Accept);
    confirm.Clicks().Subscribe(confirm, [this] { Confirm(); });
    Navigation navigation = confirm.Button().Navigation();
    navigation.Mode = NavigationMode::None;
    confirm.Button().SetNavigation(navigation);
    popup.Setup(title, text, {confirm.Button().Object()});

    _popup = popup;
    _onConfirm = std::move(onConfirm);
    _shown = qualities;
    _state.IsDialogOpen = true;
    _wasSelectionHeld = std::exchange(_state.IsBackHeld, true);
}

void QualityListPopupPresenter::Confirm() {
    // The action may open the next popup, whose flags must stay.
    RestoreFlags();
    if (_popup) _popup->Close();
    if (const auto onConfirm = std::exchange(_onConfirm, nullptr)) onConfirm(_shown);
}

void QualityListPopupPresenter::RestoreFlags() {
    _state.IsDialogOpen = false;
    _state.IsBackHeld = _wasSelectionHeld;
}

}  // namespace vaylorn
