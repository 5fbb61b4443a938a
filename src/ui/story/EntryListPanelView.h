#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "narrative/viewmodels/LineViewModels.h"
#include "presentation/above/IMusicDirector.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// Shown while a story that it belongs to is told of.
struct GroupMarker : Described {
    FIELDS(Described, Group, Object)

    /// The quality under which the story's steps stand.
    int32_t Group = 0;
    Ref<GameObject> Object;
};

/// The last page of a tale: how it ended, and all that came of it.
class EntryListPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _description, _entries, _closeButton, _scroll, _markers)

    using Lines = std::vector<Shared<TextLineViewModel>>;

    void Show(const std::string& title, const std::string& description, const Lines& lines);
    /// The game takes input again.
    void Unbind() override;

private:
    bool CanScroll() const;
    void ShowMarker(int32_t group) const;

    Ref<Label> _title;
    Ref<Label> _description;
    Ref<Transform> _entries;
    Ref<Button> _closeButton;
    Ref<GamepadScrollController> _scroll;
    std::vector<GroupMarker> _markers;

    Service<IGameState> _state{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IScreenStack> _screens{this};
    Service<IMusicDirector> _music{this};
    bool _isShown = false;
};

}  // namespace vaylorn
