#pragma once

#include "presentation/input/IInputDeviceService.h"
#include "ui/story/OptionsRowView.h"
#include "ui/story/StoryPartView.h"

namespace vaylorn {

/// A page of the story: its text, and the choices below it.
class MenuEntriesPanelView final : public StoryPartView {
public:
    FIELDS(StoryPartView, _title, _entryParent)

    using Entries = std::vector<Ref<OptionsRowView>>;

    /// The gate decides whether the third choice explains the selected entry.
    void Setup(const std::string& title, const std::string& text, std::function<bool()> canConfirm);
    Transform& EntryParent() const { return *_entryParent; }
    void SetEntries(Entries entries) { _entries = std::move(entries); }
    const Entries& Choices() const { return _entries; }
    /// Empty when none is.
    Ref<OptionsRowView> SelectedEntry() const;
    /// Whether anything of its text can be seen there.
    bool IsTextIn(const ScrollView& list) const;
    void ConfirmSelected();

private:
    Ref<Label> _title;
    Ref<Transform> _entryParent;

    Service<IInputDeviceService> _input{this};
    Entries _entries;
};

}  // namespace vaylorn
