#pragma once

#include "rules/KnownQualities.h"
#include "rules/session/ISessionService.h"
#include "ui/ScreenPresenterBase.h"
#include "ui/ship/QualitySections.h"

namespace vaylorn {

/// Who the captain is: name and talents, habits, and where the voyage has led.
class CharacterSheetScreenPresenter final : public ScreenPresenterBase {
public:
    FIELDS(ScreenPresenterBase)

    CharacterSheetScreenPresenter(ICharacterProvider& characters, IKnownQualities& known,
                                  ISessionService& sessions);

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void RegisterActions() override;
    void OnFocusChanged(bool hasFocus) override;

private:
    ICharacterProvider& _characters;
    IKnownQualities& _known;
    ISessionService& _sessions;
    Service<ITooltipBinder> _tooltips{this};
    QualitySections _sections;
    std::unique_ptr<Texture> _picture;
    Sprite _portrait;
};

}  // namespace vaylorn
