#pragma once

#include "engine/objects/GameObject.h"
#include "world/above/IDialogService.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {

class ConfirmDialogView;

/// A button does nothing in the frame in which its dialog opened: the press that opened it must not answer
/// it.
class PopupDialogService final : public IDialogService {
public:
    explicit PopupDialogService(IMainUiView& mainView) : _mainView(mainView) {}

    bool IsOpen() const override;
    Ref<IPopupView> ShowMessage(const std::string& title, const std::string& text,
                                std::function<void()> onClose) override;
    Ref<IPopupView> ShowQuestion(const std::string& title, const std::string& text,
                                 const std::string& actionLabel, const std::string& closeLabel,
                                 std::function<void()> action, bool fades,
                                 std::function<void()> fadeAction) override;
    Ref<IPopupView> ShowChoice(const std::string& title, const std::string& text, const Choice& second,
                               const Choice& first) override;
    void Close(const Ref<IPopupView>& popup) override;
    void CloseCurrent() override;

private:
    struct Answer {
        std::string Label = {};
        std::function<void()> Action = {};
        bool Closes = true;
        /// The back action gives it, too.
        bool IsHarmless = false;
    };
    Ref<IPopupView> Open(const std::string& title, const std::string& text,
                         const std::vector<Answer>& answers);
    std::vector<Ref<GameObject>> AddButtons(ConfirmDialogView& dialog, const std::vector<Answer>& answers);

    IMainUiView& _mainView;
    /// The last one is in front.
    std::vector<Ref<IPopupView>> _popups;
};

}  // namespace vaylorn
