#pragma once

#include "content/storage/Repositories.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {

class ChoicePopupView;
class IGameState;

/// Lists qualities over everything else until the player confirms; nothing else gets input before.
class QualityListPopupPresenter final : public Tracked {
public:
    using Ids = std::vector<int32_t>;

    QualityListPopupPresenter(IMainUiView& mainView, IGameState& state, IQualityRepository& qualities)
        : _mainView(mainView), _state(state), _qualities(qualities) {}

    void Show(const std::string& title, const std::string& text, std::function<void(const Ids&)> onConfirm,
              const Ids& qualities);
    /// Gives the others their input back while the popup stays.
    void RestoreFlags();

private:
    void Confirm();

    IMainUiView& _mainView;
    IGameState& _state;
    IQualityRepository& _qualities;

    Ref<ChoicePopupView> _popup;
    std::function<void(const Ids&)> _onConfirm;
    Ids _shown;
    bool _wasSelectionHeld = false;
};

}  // namespace vaylorn
