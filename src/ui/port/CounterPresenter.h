#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/port/IPresenterHub.h"
#include "ui/port/PortScreenPresenter.h"
#include "ui/widgets/PanelFrameView.h"

namespace vaylorn {

/// Base of the screens on which goods change hands: market, shipyard, store and exchange.
class CounterPresenter : public PortScreenPresenter {
public:
    FIELDS(PortScreenPresenter)

    /// In place of whatever stands in the main panel. An open one is built anew.
    void Open() override;

protected:
    using PortScreenPresenter::PortScreenPresenter;

    /// Lets the frame's button close the screen.
    Parts PartsOf(PanelFrameView& frame, const Ref<Selectable>& first);
    void RegisterActions() override;
    void OnFocusChanged(bool hasFocus) override;
    /// What all of them end their prompts with.
    void ShowLastPrompts(ButtonPromptBar& prompts) const;
    /// The picture of that name, or else that of the place. A scene can lie behind the other panel.
    void ShowBackdrop(const std::optional<std::string>& name = std::nullopt,
                      std::string_view scene = {}) const;

    IPresenterHub& Hub() const { return *_hub; }
    ICharacterProvider& Characters() const { return *_characters; }
    CharacterEquipmentModel& Character() const { return *_characters->Current(); }
    IKnownQualities& Known() const { return *_known; }
    int32_t Level(const Shared<Quality>& quality) const { return Character().GetEffectiveLevel(quality); }

private:
    void OnWired() override;

    Service<IPresenterHub> _hub{this};
    Service<ICharacterProvider> _characters{this};
    Service<IKnownQualities> _known{this};
    Service<ITooltipBinder> _tooltips{this};
};

}  // namespace vaylorn
