#include "ui/widgets/RequirementsPopup.h"

#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/widgets/ToggleIconEntry.h"

namespace vaylorn {

namespace {

/// The press that closed the popup must not reach the action that takes its place.
Routine GiveBackAction(IInputDeviceManager* devices, std::function<void()> action) {
    co_yield NextFrame();
    devices->BackAction = std::move(action);
}

}  // namespace

void RequirementsPopup::Open(const std::string& title,
                             const std::vector<RequirementLineViewModel>& requirements, Selectable& opener) {
    if (requirements.empty() || _popup) return;
    _popup = CreateView<MessagePopupView>(_mainView->PopupRoot());
    _opener = opener;
    _popup->Show(title, requirements.front().LineText, [this] { Close(); });
    Selectables icons;
    for (const RequirementLineViewModel& requirement : requirements) {
        auto& icon = CreateView<ToggleIconEntry>(_popup->Content());
        icon.SetItem(requirement);
        icon.SetLocked(false);
        _popup->AddEntry(icon.Object(), requirement.LineText);
        icons.push_back(icon.Button);
    }
    UiUtility::LinkListVertical(icons, true);
    _popup->SetDescribesSelection(true);
    _backBefore = _devices->BackAction;
    _devices->BackAction = [this] { Close(); };
    _devices->Select(icons.front()->Object());
    _state->IsPopupListOpen.Set(true);
}

void RequirementsPopup::Close() {
    if (!_popup) return;
    std::exchange(_popup, nullptr)->Close();
    _state->IsPopupListOpen.Set(false);
    RunRoutine(GiveBackAction(_devices, std::exchange(_backBefore, nullptr)));
    _screens->GiveBackSelection(_opener ? _opener->Object() : Ref<GameObject>());
}

}  // namespace vaylorn
