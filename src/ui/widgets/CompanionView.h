#pragma once

#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Goes with a screen that stands alone, outside the panels: the gamepad's prompts, while it is used. Of
/// those that lie on one another only the last one's are seen.
class CompanionView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _bar)

    using Prompts = std::vector<std::pair<PromptKind, std::string>>;

    void Setup(const Prompts& prompts) {
        Unbind();
        Listen(_state->IsUsingGamepad, [this, prompts](bool isUsed) {
            _bar->HideAll();
            if (!isUsed) return;
            for (const auto& [kind, text] : prompts) _bar->Show(kind, text, _states[kind]);
            _bar->RebuildLayout();
        });
    }
    /// Also for when the gamepad is taken up later.
    void SetState(PromptKind kind, PromptState state) {
        _states[kind] = state;
        _bar->SetState(kind, state);
    }

    void OnEnable() override { Shown().push_back(this); }
    void OnDisable() override { std::erase(Shown(), this); }
    void LateUpdate() override { _bar->SetAlpha(Shown().back() == this ? 1 : 0); }

private:
    static std::vector<const CompanionView*>& Shown() {
        static std::vector<const CompanionView*> shown;
        return shown;
    }

    Ref<ButtonPromptBar> _bar;
    Service<IGameState> _state{this};
    std::map<PromptKind, PromptState> _states;
};

}  // namespace vaylorn
