#pragma once

namespace vaylorn {

/// The menu of a location.
class IPopup {
public:
    virtual ~IPopup() = default;
    virtual bool IsMenuShown() const = 0;
    /// The flag only ends its call for attention.
    virtual void ToggleMenu(bool endAttention) = 0;
    /// The same, and back hides it again.
    virtual void ToggleMenuByKey() = 0;
};

}  // namespace vaylorn
