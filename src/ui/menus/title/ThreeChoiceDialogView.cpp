#include "ui/menus/title/ThreeChoiceDialogView.h"

#include "engine/ui/events/EventSystem.h"
#include "ui/CreateView.h"
#include "ui/widgets/CompanionView.h"

namespace vaylorn {

void ThreeChoiceDialogView::Setup(const std::vector<DifficultyTexts>& texts,
                                  const Shared<CharacterEquipmentModel>& character,
                                  std::function<void()> closed, std::function<void()> cancelled) {
    Unbind();
    _character = character;
    _closed = std::move(closed);
    _cancelled = std::move(cancelled);
    const std::array<int32_t, 3> chosen = {character->DifficultyIndex, character->EnemyLevel,
                                           character->PlayerLevel};
    for (size_t row = 0; row < chosen.size(); ++row) SetupRow(row, texts.at(row), chosen[row]);
    Listen(_confirm->Clicked(), [this] { Confirm(); });
    Listen(_cancel->Clicked(), [this] { Cancel(); });
    LinkControls();
    CreateView<CompanionView>(GetTransform())
        .Setup({{PromptKind::Choose, TitleTexts::Get().Choose}, {PromptKind::Back, TitleTexts::Get().Back}});
    EventSystem::Get().SetNavigation(true);
    _devices->BackAction = [dialog = Ref(*this)] {
        if (dialog) dialog->Cancel();
    };
    _devices->SelectAndRemember(_confirm->Object());
    _devices->Reselect();
}

void ThreeChoiceDialogView::SetupRow(size_t row, const DifficultyTexts& texts, int32_t index) {
    const auto describe = [text = _descriptions.at(row), lines = texts.Descriptions](int32_t chosen) {
        text->SetText(lines.at(chosen));
    };
    _rows.at(row)->Setup(texts.Label, texts.Names, index, describe);
    describe(_rows[row]->Index());
}

void ThreeChoiceDialogView::LinkControls() {
    _rows[1]->LinkRow(*_rows[0]);
    _rows[2]->LinkRow(*_rows[1]);
    _devices->LinkVertical(_rows[2]->PreviousButton(), _cancel);
    _devices->LinkVertical(_rows[2]->NextButton(), _confirm);
    _devices->LinkHorizontal(_cancel, _confirm);
}

void ThreeChoiceDialogView::Confirm() {
    _devices->ClearBackAction();
    _character->DifficultyIndex = _rows[0]->Index();
    _character->EnemyLevel = _rows[1]->Index();
    _character->PlayerLevel = _rows[2]->Index();
    Finish();
}

void ThreeChoiceDialogView::Cancel() {
    _devices->ClearBackAction();
    if (!_cancelled) return Finish();
    const std::function<void()> cancelled = _cancelled;
    cancelled();
}

void ThreeChoiceDialogView::Finish() {
    const std::function<void()> closed = std::exchange(_closed, nullptr);
    Close();
    if (closed) closed();
}

}  // namespace vaylorn
