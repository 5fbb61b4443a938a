#include "ui/ship/CharacterSheetScreenPresenter.h"

#include "content/CategoryCodes.h"
#include "engine/base/Text.h"
#include "ui/CreateView.h"
#include "ui/ship/QualityRowsView.h"
#include "ui/ship/ScrollingPanelView.h"
#include "ui/ship/ShipTexts.h"

namespace vaylorn {

CharacterSheetScreenPresenter::CharacterSheetScreenPresenter(ICharacterProvider& characters,
                                                             IKnownQualities& known,
                                                             ISessionService& sessions)
    : ScreenPresenterBase(ScreenId::CharacterSheet, ShipTexts::Get().Sheet),
      _characters(characters),
      _known(known),
      _sessions(sessions),
      _sections([this] { return IsInputUnblocked(); }) {}

ScreenPresenterBase::Parts CharacterSheetScreenPresenter::Build(Transform& parent) {
    ScrollingPanelView& frame = CreateView<ScrollingPanelView>(parent);
    QualityRowsView& sheet = CreateView<QualityRowsView>(frame.ContentParent());
    const auto holding = [this](const Shared<Quality>& talent) {
        return _characters.GetQualityViewModel(talent);
    };
    const std::array talents = {holding(_known.Gunnery()), holding(_known.Cunning()),
                                holding(_known.Learning()), holding(_known.Nerve())};
    _picture = _sessions.LoadSessionImage(_characters.Current()->SessionKey);
    _portrait.Texture = *_picture;
    sheet.Setup(_characters.Current()->Name.value_or(""), _portrait,
                {talents[0], talents[1], talents[2], talents[3]});
    sheet.Scroll().EnableStickScrolling([this] { return ShouldAutoSelect(); }, true);

    _sections.Begin(sheet.SectionParent(), sheet.Scroll());
    for (const auto& [key, group] :
         QualitySections::GroupByHeading(_characters.GetHoldingsInCategories({Categories::Habit}))) {
        _sections.AddGroup(group);
    }
    QualitySections::Entries travels = _characters.GetHoldingsInCategories({Categories::Region});
    // A region's level counts nothing: it stands for its words.
    for (HeldQualityViewModel& region : travels)
        region.LevelName = region.QualityName + ": " + Capitalized(region.MilestoneText);
    if (!travels.empty()) _sections.Add(ShipTexts::Get().Milestones, travels, true);

    std::vector<Selectables> rows = {{sheet.Measure(0), sheet.Measure(1)},
                                     {sheet.Measure(2), sheet.Measure(3)}};
    for (const Ref<Selectable>& header : _sections.Headers()) rows.push_back({header});
    UiUtility::LinkRows(rows);
    return {.View = frame,
            .Controls = sheet.Group(),
            .List = sheet.Scroll(),
            .FirstSelection = rows.size() > 2 ? rows[2].front()->Object() : rows[0].front()->Object()};
}

void CharacterSheetScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    prompts.Show(PromptKind::Choose, ShipTexts::Get().Toggle);
    prompts.Show(PromptKind::OtherSection, ShipTexts::Get().Tooltip, _tooltips->IsForSelection());
    prompts.Show(PromptKind::Back, ShipTexts::Get().Close);
}

void CharacterSheetScreenPresenter::RegisterActions() {
    Screens().Register(ScreenId::CharacterSheet, ActionId::ThirdChoice, *this, [this] {
        if (IsInputUnblocked()) _tooltips->ToggleTooltip();
    });
}

void CharacterSheetScreenPresenter::OnFocusChanged(bool hasFocus) {
    if (!hasFocus) _tooltips->SetSelectionMode(false);
}

}  // namespace vaylorn
