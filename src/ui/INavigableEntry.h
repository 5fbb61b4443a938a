#pragma once

#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// An entry of a list that scrolling can select.
class INavigableEntry {
public:
    virtual ~INavigableEntry() = default;
    /// Stands for the whole entry.
    virtual Ref<RectTransform> Owner() const = 0;
    /// May be empty.
    virtual Ref<Selectable> GetSelectable() const = 0;
};

}  // namespace vaylorn
