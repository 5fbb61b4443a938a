#pragma once

#include "ui/ScreenPresenterBase.h"
#include "ui/ship/QualitySections.h"

namespace vaylorn {

/// The papers that the captain carries. The screen that opens it comes back when it is left.
class GroupedListScreenPresenter final : public ScreenPresenterBase {
public:
    FIELDS(ScreenPresenterBase)

    explicit GroupedListScreenPresenter(ICharacterProvider& characters);
    void SetReturnTarget(IScreenPresenter* screen) { _returnTarget = screen; }

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void RegisterActions() override;
    void OnBack() override;

private:
    ICharacterProvider& _characters;
    QualitySections _sections;
    IScreenPresenter* _returnTarget = nullptr;
};

}  // namespace vaylorn
