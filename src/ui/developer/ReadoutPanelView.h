#pragma once

#include "ui/developer/EntryFields.h"

namespace vaylorn {

/// Something by its name and its number.
struct NumberedName {
    std::string Name;
    int32_t Number = 0;
};

/// Tells developers what lies in a cell of the chart.
class ReadoutPanelView final : public NumberEntryView {
public:
    FIELDS(NumberEntryView, _entry, _firstCount, _secondCount, _list)

    void ShowEntry(int32_t x, int32_t y, const std::optional<NumberedName>& entry);
    void ShowCounts(int32_t first, int32_t second);
    /// The last one comes first.
    void ShowList(const std::vector<NumberedName>& items);

private:
    Ref<Label> _entry;
    Ref<Label> _firstCount;
    Ref<Label> _secondCount;
    Ref<Label> _list;
};

}  // namespace vaylorn
