#pragma once

#include "support/UiTest.h"
#include "ui/CreateView.h"
#include "ui/EntryViewBase.h"
#include "ui/UiUtility.h"
#include "ui/scrolling/GamepadScrollController.h"

namespace vaylorn {

class NoteView final : public EntryViewBase {
public:
    FIELDS_HERE(EntryViewBase, Text)

    Ref<Label> Text;
};

/// A view as there are many: a value that it follows, and a list.
class NotesView final : public ShowHideBehaviour {
public:
    FIELDS_HERE(ShowHideBehaviour, Count, List, Controls)

    Ref<Label> Count;
    Ref<GamepadScrollController> List;
    Ref<CanvasGroup> Controls;

    void Setup(const ReactiveProperty<int32_t>& count, std::function<bool()> scrollGate) {
        Listen(count, [this](int32_t notes) { Count->SetText(std::to_string(notes) + " notes"); });
        List->EnableStickScrolling(std::move(scrollGate), true);
    }
};

class NotesPresenter final : public ScreenPresenterBase {
public:
    explicit NotesPresenter(ScreenId screen = ScreenId::Journal) : ScreenPresenterBase(screen, "Notes") {}

    ReactiveProperty<int32_t> Count{12};
    std::vector<std::string> Read;

protected:
    Parts Build(Transform& parent) override {
        NotesView& view = CreateView<NotesView>(parent);
        view.Setup(Count, [this] { return ShouldAutoSelect(); });
        Selectables notes;
        for (int32_t i = 0; i < Count; ++i) {
            NoteView& note = CreateView<NoteView>(*view.List->Content());
            note.Text->SetText("Note " + std::to_string(i));
            note.Button->Clicked().Subscribe(*this, [this, i] { Read.push_back(std::to_string(i)); });
            notes.push_back(note.Button);
        }
        UiUtility::LinkListVertical(notes);
        return {.View = view,
                .Controls = view.Controls,
                .List = view.List,
                .FirstSelection = notes.empty() ? nullptr : Ref<GameObject>(notes.front()->Object())};
    }
    void ShowPrompts(ButtonPromptBar& prompts) override {
        prompts.Show(PromptKind::Choose, "Read", Count > 0 ? PromptState::Enabled : PromptState::Disabled);
        prompts.Show(PromptKind::Back, "Leave");
    }
};

/// The interface with that screen's prefabs.
class SampleScreenTest : public UiTest {
protected:
    SampleScreenTest() {
        RegisterComponent<NotesView>();
        RegisterComponent<NoteView>();
        WriteAsset("prefabs/ui/NoteView.json", R"({
            "RectTransform": {"Size": [0, 40]}, "NoteView": {"Button": "#", "Text": "#Text"},
            "LayoutElement": {"Preferred": [0, 40]},
            "Image": {"Colour": [0.25, 0.25, 0.3, 1]}, "Button": {"Colours": {"Selected": [2.5, 1.8, 1, 1]}},
            "children": [{"name": "Text", "RectTransform": {"Anchor": "Fill", "Size": [-20, 0]},
                          "Label": {"FontSize": 20}}]})");
        WriteAsset("prefabs/ui/NotesView.json", R"({
            "RectTransform": {"Anchor": "Fill", "Size": [0, 0]},
            "CanvasGroup": {},
            "NotesView": {"Count": "#Count", "List": "#List", "Controls": "#"},
            "children": [
                {"name": "Count", "RectTransform": {"Anchor": "FillTop", "Size": [0, 40]}, "Label": {"FontSize": 20}},
                {"name": "List", "RectTransform": {"Anchor": "Fill", "Size": [0, -80]}, "Mask": {},
                 "GamepadScrollController": {"Content": "#List/Content", "Movement": "Clamped"},
                 "children": [{"name": "Content", "RectTransform": {"Anchor": "FillTop"},
                               "VerticalLayout": {"ExpandsWidth": true}, "ContentSizeFitter": {"Height": "Preferred"}}]}]})");
    }

    NotesPresenter& AddScreen(ScreenId screen = ScreenId::Journal) {
        Screens.push_back(std::make_unique<NotesPresenter>(screen));
        Screens.back()->TakeServices(Services);
        return *Screens.back();
    }
    size_t ViewsIn(const Transform& panel) const { return panel.ChildCount(); }
    Ref<NotesView> View() const { return Main->Root->Object().GetInChildren<NotesView>(); }
    /// Which note is selected, or -1.
    int32_t SelectedNote() const {
        const Ref<GameObject> selected = UiSelection::GetSelected();
        return selected ? static_cast<int32_t>(selected->GetTransform().SiblingIndex()) : -1;
    }

    std::vector<std::unique_ptr<NotesPresenter>> Screens;
};

}  // namespace vaylorn
