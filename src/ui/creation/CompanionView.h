#pragma once

#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Goes with a screen that stands alone, outside the panels: the gamepad's prompts, while it is used.
class CompanionView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _bar)

    using Prompts = std::vector<std::pair<PromptKind, std::string>>;

    void Setup(const Prompts& prompts) {
        Unbind();
        Listen(_state->IsUsingGamepad, [this, prompts](bool isUsed) {
            _bar->HideAll();
            if (!isUsed) return;
            for (const auto& [kind, text] : prompts) _bar->Show(kind, text);
            _bar->RebuildLayout();
        });
    }

private:
    Ref<ButtonPromptBar> _bar;
    Service<IGameState> _state{this};
};

}  // namespace vaylorn
