#pragma once

#include "ui/UiViewBase.h"

namespace vaylorn {

/// An item of a list that shows only what its prefab holds, such as a rule between two groups.
class PlainItemView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _part)

    /// What its maker may want to change.
    const Ref<Component>& Part() const { return _part; }

private:
    Ref<Component> _part;
};

}  // namespace vaylorn
