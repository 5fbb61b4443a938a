#pragma once

#include "rules/session/CharacterEquipmentModel.h"
#include "ui/menus/title/TitleTexts.h"
#include "ui/widgets/LinkedOptionCyclerView.h"

namespace vaylorn {

/// Asks how hard the game shall be, in three respects, and writes the answers into the character.
class ThreeChoiceDialogView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _rows, _descriptions, _confirm, _cancel)

    /// Without `cancelled` the dialog closes when it is cancelled, and `closed` runs then too; with it, the
    /// caller closes the dialog.
    void Setup(const std::vector<DifficultyTexts>& texts, const Shared<CharacterEquipmentModel>& character,
               std::function<void()> closed, std::function<void()> cancelled);
    void Confirm();
    void Cancel();

private:
    void SetupRow(size_t row, const DifficultyTexts& texts, int32_t index);
    void LinkControls();
    void Finish();

    /// For the difficulty of the voyage, of the enemies and of the player's own shots.
    std::vector<Ref<LinkedOptionCyclerView>> _rows;
    std::vector<Ref<Label>> _descriptions;
    Ref<Button> _confirm;
    Ref<Button> _cancel;

    Service<IInputDeviceManager> _devices{this};
    Shared<CharacterEquipmentModel> _character;
    std::function<void()> _closed;
    std::function<void()> _cancelled;
};

}  // namespace vaylorn
