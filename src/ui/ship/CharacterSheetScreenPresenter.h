#pragma once

#include "rules/KnownQualities.h"
#include "ui/ScreenPresenterBase.h"
#include "ui/ship/QualitySections.h"

namespace vaylorn {

/// Who the captain is: name and talents, habits, and where the voyage has led.
class CharacterSheetScreenPresenter final : public ScreenPresenterBase {
public:
    FIELDS(ScreenPresenterBase)

    CharacterSheetScreenPresenter(ICharacterProvider& characters, IKnownQualities& known);

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;

private:
    ICharacterProvider& _characters;
    IKnownQualities& _known;
    QualitySections _sections;
};

}  // namespace vaylorn
