#include "ui/ship/QualitySections.h"

#include "content/CategoryCodes.h"
#include "engine/ui/layout/Layout.h"
#include "ui/CreateView.h"
#include "ui/ship/ItemIconCellView.h"
#include "ui/ship/QualityDetailRows.h"
#include "ui/ship/ShipTexts.h"

namespace vaylorn {

QualitySections::Groups QualitySections::GroupByHeading(const Entries& entries) {
    Groups groups;
    for (const HeldQualityViewModel& entry : entries) groups[ToLower(entry.Heading)].push_back(entry);
    return groups;
}

void QualitySections::Begin(Transform& parent, ScrollView& scroll) {
    _parent = parent;
    _scroll = scroll;
    _headers.clear();
}

void QualitySections::AddGroup(const Entries& group) {
    const std::string& heading = group.front().Heading;
    Add(heading.empty() ? ShipTexts::Get().OtherThings : heading, group, false);
}

void QualitySections::Add(const std::string& title, const Entries& entries, bool splitsLabel) {
    LinkedToggleRowView& section = CreateView<LinkedToggleRowView>(*_parent);
    section.Setup(title, _isOpen[title]);
    bool isEmpty = true;
    for (const HeldQualityViewModel& entry : entries) {
        if (entry.Level <= 0) continue;
        isEmpty = false;
        const bool isCounted = !splitsLabel && entry.QualityCategory != Categories::Habit;
        CreateView<ItemIconCellView>(section.EntryParent()).Setup(entry, isCounted);
        CreateView<QualityLabelRowView>(section.DetailParent()).Setup(entry, splitsLabel);
    }
    if (!isEmpty) section.Clicks().Subscribe(section, [this, &section] { Toggle(section); });
    _headers.emplace_back(section.Button);
}

void QualitySections::Toggle(LinkedToggleRowView& section) {
    if (!_canToggle()) return;
    section.Toggle();
    _isOpen[section.Label()] = section.IsOn();
    if (!section.IsOn()) return;
    Layout::Update();
    UiUtility::ScrollIntoView(*_scroll, section.GetRectTransform());
}

}  // namespace vaylorn
