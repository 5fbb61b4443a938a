#pragma once

#include "ui/INavigableEntry.h"
#include "ui/widgets/PanelFrameView.h"

namespace vaylorn {

/// A list of offers, under what the player has to spend. With the gamepad it glides along with the selection.
class ListSummaryView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Frame)

    Ref<PanelFrameView> Frame;

    void SetHeader(const std::string& title, const std::string& subtitle, int32_t funds);
    void SetCount(int32_t funds);
    void SetItems(const std::vector<Ref<INavigableEntry>>& items) { _items = items; }

    void Update() override;

private:
    Service<IGameState> _state{this};
    std::vector<Ref<INavigableEntry>> _items;
};

}  // namespace vaylorn
