#include "ui/ship/GroupedListScreenPresenter.h"

#include "content/CategoryCodes.h"
#include "ui/CreateView.h"
#include "ui/ship/ScrollTargetView.h"
#include "ui/ship/ScrollingPanelView.h"
#include "ui/ship/ShipTexts.h"
#include "ui/ship/outfitting/OutfittingTexts.h"
#include "ui/widgets/TextViews.h"

namespace vaylorn {

namespace {

bool StandsAbove(const std::string& key) {
    return std::ranges::any_of(ShipTexts::Get().FirstPasses,
                               [&](const std::string& heading) { return ToLower(heading) == key; });
}

}  // namespace

GroupedListScreenPresenter::GroupedListScreenPresenter(ICharacterProvider& characters)
    : ScreenPresenterBase(ScreenId::GroupedList, ShipTexts::Get().Passes),
      _characters(characters),
      _sections([this] { return IsInputUnblocked(); }) {}

ScreenPresenterBase::Parts GroupedListScreenPresenter::Build(Transform& parent) {
    ScrollingPanelView& frame = CreateView<ScrollingPanelView>(parent);
    ScrollTargetView& list = CreateView<ScrollTargetView>(frame.ContentParent());
    list.BindScrollGate([this] { return ShouldAutoSelect(); });
    Button& backToShip = frame.ShowAction(OutfittingTexts::Get().BackToShip);
    for (Button* const back : {&backToShip, &MainView().CloseButton()}) {
        back->Clicked().Subscribe(frame, [this] { OnBack(); });
    }
    _sections.Begin(list.Content(), list.Scroll());
    const QualitySections::Groups groups =
        QualitySections::GroupByHeading(_characters.GetHoldingsInCategories({Categories::Papers}));
    for (const bool isAbove : {true, false}) {
        for (const auto& [key, group] : groups) {
            if (StandsAbove(key) == isAbove) _sections.AddGroup(group);
        }
    }
    Selectables column = _sections.Headers();
    column.emplace_back(backToShip);
    UiUtility::LinkListVertical(column);
    const bool hasSections = !_sections.Headers().empty();
    if (!hasSections) CreateView<NoteTextView>(list.Content()).SetText(ShipTexts::Get().NoPapers);
    return {.View = frame,
            .Controls = list.Group(),
            .List = list.Scroll(),
            .FirstSelection = column.front()->Object()};
}

void GroupedListScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    if (!_sections.Headers().empty()) prompts.Show(PromptKind::Choose, ShipTexts::Get().Toggle);
    prompts.Show(PromptKind::Back, ShipTexts::Get().Close);
}

void GroupedListScreenPresenter::RegisterActions() {
    Screens().Register(ScreenId::GroupedList, ActionId::Interact, *this, [this] { OnBack(); });
}

void GroupedListScreenPresenter::OnBack() {
    if (!IsInputUnblocked()) return;
    Close();
    if (IScreenPresenter* const target = std::exchange(_returnTarget, nullptr)) target->Open();
}

}  // namespace vaylorn
