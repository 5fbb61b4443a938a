#pragma once

namespace vaylorn {

/// The menu of a location.
class IPopup {
public:
    virtual ~IPopup() = default;
    virtual bool IsMenuShown() const = 0;
    /// Shows a hidden menu and hides a shown one; the flag only ends its call for attention.
    virtual void SetMenuShown(bool endAttention) = 0;
    /// The same, with its panels.
    virtual void RefreshPanels() = 0;
};

}  // namespace vaylorn
