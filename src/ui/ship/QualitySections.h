#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "ui/UiUtility.h"
#include "ui/ship/ToggleRowView.h"

namespace vaylorn {

/// What the character has, in sections that open and close. Which are open is remembered by their titles.
class QualitySections {
public:
    using Entries = ICharacterProvider::ViewModels;
    using Groups = std::map<std::string, Entries>;

    /// By the heading that they stand under, in small letters.
    static Groups GroupByHeading(const Entries& entries);

    explicit QualitySections(std::function<bool()> canToggle) : _canToggle(std::move(canToggle)) {}

    /// For a new view.
    void Begin(Transform& parent, ScrollView& scroll);
    /// Entries of level 0 are left out, their heading is not. `splitsLabel`: see `QualityLabelRowView`.
    void Add(const std::string& title, const Entries& entries, bool splitsLabel);
    void AddGroup(const Entries& group);
    const Selectables& Headers() const { return _headers; }

private:
    void Toggle(LinkedToggleRowView& section);

    std::function<bool()> _canToggle;
    std::map<std::string, bool> _isOpen;
    Ref<Transform> _parent;
    Ref<ScrollView> _scroll;
    Selectables _headers;
};

}  // namespace vaylorn
