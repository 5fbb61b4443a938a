#pragma once

#include "engine/ui/graphics/Label.h"
#include "state/IGameState.h"
#include "ui/CreateView.h"
#include "ui/widgets/IconTextItemView.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// A message with entries and options. The gamepad gets the first option, and its selection back afterwards.
class ChoicePopupView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _entries, _buttons)

    /// Entries and options are made before.
    void Setup(const std::string& title, const std::string& text,
               const std::vector<Ref<GameObject>>& options);
    void Refocus();
    void Close() override;

    template <class Entry>
    Entry& AddEntry() {
        return CreateView<Entry>(_entries->GetTransform());
    }
    template <class Option>
    Option& AddOption() {
        return CreateView<Option>(_buttons->GetTransform());
    }

private:
    Ref<Label> _title;
    Ref<Label> _text;
    Ref<GameObject> _entries;
    Ref<GameObject> _buttons;

    Service<IGameState> _state{this};
    Service<IScreenStack> _screens{this};
    std::vector<Ref<GameObject>> _options;
    Ref<GameObject> _previousSelection;
};

}  // namespace vaylorn
