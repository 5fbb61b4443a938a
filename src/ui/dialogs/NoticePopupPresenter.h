#pragma once

#include "state/IGameState.h"
#include "ui/dialogs/PromptPairView.h"
#include "ui/widgets/QualityRowView.h"
#include "world/above/IMainUiView.h"
#include "world/above/INoticePopup.h"

namespace vaylorn {

class NoticePopupPresenter final : public INoticePopup {
public:
    NoticePopupPresenter(IMainUiView& mainView, IGameState& state) : _mainView(mainView), _state(state) {}

    void Initialize() override;
    void Show(const std::string& text, int32_t action,
              const std::vector<HeldQualityViewModel>& needed) override;
    void SetPrompts(const std::vector<ActionPrompt>& prompts) override;
    void Reveal() override { SetOpen(true); }
    void Hide() override { SetOpen(false); }
    bool IsShowing() const override { return _isOpen; }
    void SetUnmet(bool isUnmet) override { View().SetUnmet(isUnmet); }
    void ClearEntries() override;

private:
    PromptPairView& View();
    void SetOpen(bool isOpen);
    void UpdateVisibility();

    IMainUiView& _mainView;
    IGameState& _state;
    Ref<PromptPairView> _view;
    std::vector<Ref<QualityRowView>> _entries;
    Subscriptions _flags;
    bool _isOpen = false;
};

}  // namespace vaylorn
