#include "ui/dialogs/PopupDialogService.h"

#include "narrative/text/InterfaceTexts.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/dialogs/ConfirmDialogView.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

namespace {

constexpr float fadeTime = 2;

const std::string& Or(const std::string& label, const std::string& usual) {
    return label.empty() ? usual : label;
}

}  // namespace

bool PopupDialogService::IsOpen() const {
    return std::ranges::any_of(_popups, [](const Ref<IPopupView>& popup) { return bool(popup); });
}

Ref<IPopupView> PopupDialogService::ShowMessage(const std::string& title, const std::string& text,
                                                std::function<void()> onClose) {
    return Open(title, text, {{.Action = std::move(onClose)}});
}

Ref<IPopupView> PopupDialogService::ShowQuestion(const std::string& title, const std::string& text,
                                                 const std::string& actionLabel,
                                                 const std::string& closeLabel, std::function<void()> action,
                                                 bool fades, std::function<void()> fadeAction) {
    const auto act = [this, action = std::move(action), fades, fadeAction = std::move(fadeAction)] {
        if (fades) _mainView.FadeOutAndIn(fadeTime, fadeAction);
        if (action) action();
    };
    return Open(title, text,
                {{.Label = closeLabel, .IsHarmless = true},
                 {.Label = Or(actionLabel, InterfaceTexts::Get().Accept), .Action = act}});
}

Ref<IPopupView> PopupDialogService::ShowChoice(const std::string& title, const std::string& text,
                                               const Choice& second, const Choice& first) {
    return Open(title, text,
                {{.Label = first.Label, .Action = first.Action, .Closes = first.Closes},
                 {.Label = Or(second.Label, InterfaceTexts::Get().Accept),
                  .Action = second.Action,
                  .Closes = second.Closes}});
}

Ref<IPopupView> PopupDialogService::Open(const std::string& title, const std::string& text,
                                         const std::vector<Answer>& answers) {
    ConfirmDialogView& dialog = CreateView<ConfirmDialogView>(_mainView.PopupRoot());
    try {
        dialog.Show(title, text, AddButtons(dialog, answers));
    } catch (...) {
        // It would cover the screen without a way to close it.
        dialog.Close();
        throw;
    }
    std::erase_if(_popups, [](const Ref<IPopupView>& old) { return !old; });
    return _popups.emplace_back(dialog);
}

std::vector<Ref<GameObject>> PopupDialogService::AddButtons(ConfirmDialogView& dialog,
                                                            const std::vector<Answer>& answers) {
    const Ref<IPopupView> popup(dialog);
    std::vector<Ref<GameObject>> buttons;
    Selectables controls;
    for (const Answer& answer : answers) {
        LabelButtonItemView& button = CreateView<LabelButtonItemView>(dialog.ButtonContainer());
        button.SetLabel(Or(answer.Label, InterfaceTexts::Get().Close));
        button.Clicks().Subscribe(dialog, [this, popup, answer] {
            if (answer.Closes) Close(popup);
            if (answer.Action) answer.Action();
        });
        if (answer.IsHarmless || answers.size() == 1) dialog.SetWayOut(button.Button());
        buttons.emplace_back(button.Button().Object());
        controls.emplace_back(button.Button());
    }
    UiUtility::LinkListVertical(controls, true);
    return buttons;
}

void PopupDialogService::Close(const Ref<IPopupView>& popup) {
    std::erase(_popups, popup);
    if (popup) popup->Close();
}

void PopupDialogService::CloseCurrent() {
    while (!_popups.empty() && !_popups.back()) _popups.pop_back();
    if (!_popups.empty()) Close(Ref(_popups.back()));
}

}  // namespace vaylorn
